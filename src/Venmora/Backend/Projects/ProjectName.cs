using Venmora.Shell;

namespace Venmora.Backend;

/// <summary>How a project is called. Nobody can ask for a card on which nothing stands.</summary>
public static class ProjectName
{
    public static string Shown(string? name, string? code) =>
        !string.IsNullOrWhiteSpace(name) ? name
        : code is { Length: > 0 } ? code
        : Texts.Of("Adsız proje", "Unnamed project");

    public static string Shown(ProjectDTO project) =>
        project.UnsavedOffers is not null && string.IsNullOrEmpty(project.ProjectName)
            ? Texts.Of("Teklif", "Offer")
            : Shown(project.ProjectName, project.ProjectCode);
}
