/*
 * Turns a project and its optional summary into a row's record, and such records into cards. The
 * two card methods differ in their source: one asks the current repository whether the project
 * waits on this device, the other marks the card as local and asks nothing. SellerOf and RoomsOf
 * also serve ProjectDetailCardMapper, so a change to them reaches both lists.
 */
using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

/// <summary>Makes the rows of the user's own projects from a project with its rooms.</summary>
public static class ProjectCardMapper
{
    /// <summary>Without a summary the project's code stands in for the customer.</summary>
    public static ProjectDTO MapToProjectDTO(Project project, ProjectSummary? summary) =>
        new()
        {
            Id = project.Id,
            ProjectCode = project.ProjectCode,
            ProjectName = project.ProjectName,
            ProjectDescription = project.ProjectDescription,
            ProjectStatusId = project.ProjectStatusId,
            CustomerId = project.CustomerId,
            CustomerAddressId = project.CustomerAddressId,
            CustomerName = summary is null ? project.ProjectCode : summary.CustomerName,
            StoreName = summary?.ProjectOwner ?? SellerOf(project),
            CustomerAddress = summary is null ? null : new() { Email = summary.CustomerMail, Phone = summary.CustomerPhone },
            CustomerRooms = RoomsOf(project),
        };

    public static SceneObject MapToProjectCard(ProjectDTO project, PanelHandler panels, ProjectPreviews previews) =>
        new ProjectCard
        {
            Project = project,
            Panels = panels,
            Previews = previews,
            WaitsHere = Repository.Current.WaitsHere(project),
        }.Make();

    /// <summary>The card of a project on this device.</summary>
    public static SceneObject MapToLocalProjectCard(ProjectDTO project, PanelHandler panels, ProjectPreviews previews) =>
        new ProjectCard
        {
            Project = project,
            Local = true,
            Panels = panels,
            Previews = previews,
        }.Make();

    /// <summary>
    /// Null only without an employee, so callers can fall back with ??. A missing last name leaves
    /// no trailing space, and an employee with neither name gives "", not null.
    /// </summary>
    internal static string? SellerOf(Project project) =>
        project.Employee is { } seller ? $"{seller.FirstName} {seller.LastName}".Trim() : null;

    /// <summary>
    /// A project without rooms gives an empty list, not null. The room records are new, but their
    /// designs and walls are the same objects as the project's.
    /// </summary>
    internal static List<CustomerRoomDTO> RoomsOf(Project project) =>
        [.. (project.CustomerRooms ?? []).Select(CustomerRoomMapper.MapToCustomerRoom)];
}
