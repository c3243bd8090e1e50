using System.Globalization;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Makes the records of the project lists from the backend's summaries.</summary>
public static class ProjectDetailCardMapper
{
    /// <summary>A row of the project list. Absent when the summary's id is no number.</summary>
    public static ProjectDTO? MapToProjectDetailDTO(ProjectSummary summary) =>
        !TryReadId(summary, out var id)
            ? null
            : new()
            {
                Id = id,
                ProjectCode = summary.ProjectCode,
                ProjectName = ProjectName.Shown(summary.ProjectName, summary.ProjectCode),
                ProjectDescription = summary.ProjectDescription,
                CustomerId = summary.CustomerId,
                CustomerAddressId = summary.CustomerAddressId ?? 0,
                CustomerName = summary.CustomerName,
                CustomerPhone = summary.CustomerPhone,
                CustomerMail = summary.CustomerMail,
                ProjectOwner = summary.ProjectOwner,
                ProjectOwnerType = summary.ProjectOwnerType.ToString(CultureInfo.InvariantCulture),
                StoreName = summary.ProjectOwner,
                CreatorId = summary.CreatorId,
                CreateDate = summary.CreateDate == default ? "" : Dates.Here(summary.CreateDate).ToString(CultureInfo.CurrentCulture),
                Changed = summary.ModifyDate == default ? null : Dates.Here(summary.ModifyDate),
            };

    /// <summary>A project for the list of everybody's projects. Without a summary nothing is known of its customer.</summary>
    public static ProjectSummaryDTO MapToProjectDetailDTO(Project project, ProjectSummary? summary) =>
        new()
        {
            Id = project.Id,
            ProjectCode = project.ProjectCode,
            ProjectName = ProjectName.Shown(project.ProjectName, project.ProjectCode),
            ProjectDescription = project.ProjectDescription,
            ProjectStatusId = project.ProjectStatusId,
            CustomerId = project.CustomerId,
            CustomerAddressId = project.CustomerAddressId,
            CustomerName = summary?.CustomerName,
            CustomerPhone = summary?.CustomerPhone,
            CustomerMail = summary?.CustomerMail,
            ProjectOwner = summary?.ProjectOwner ?? ProjectCardMapper.SellerOf(project),
            ProjectOwnerType = summary?.ProjectOwnerType ?? 0,
            CreateDate = summary?.CreateDate ?? default,
            CreatorId = summary?.CreatorId,
            CustomerRooms = ProjectCardMapper.RoomsOf(project),
        };

    /// <summary>The row of a project in that list.</summary>
    public static SceneObject MapToProjectDetailCard(ProjectSummaryDTO project, PanelHandler panels) =>
        new ProjectDetailCard { Project = project, Panels = panels }.Make();

    /// <summary>Summaries by the id of their project; of several the first one counts.</summary>
    public static Dictionary<int, ProjectSummary> ById(IEnumerable<ProjectSummary> summaries)
    {
        var found = new Dictionary<int, ProjectSummary>();
        foreach (var summary in summaries)
            if (TryReadId(summary, out var id))
                found.TryAdd(id, summary);
        return found;
    }

    static bool TryReadId(ProjectSummary summary, out int id) =>
        int.TryParse(summary.Id, NumberStyles.Integer, CultureInfo.InvariantCulture, out id);
}
