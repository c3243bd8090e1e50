using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The home's latest projects, under its ways to begin. The home gives it the page's width and scrolls it.</summary>
static class RecentProjects
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var empty = Ui.Empty("Empty", "folder", "", "", Ui.Button("New", "", ButtonKind.Secondary, "plus", parts.Panels.OpenNewProject).Says("Yeni proje", "New project"));
        empty.Child("Title")!.Says("Henüz proje yok", "No projects yet");
        empty.Child("Line")!.Says("Müşteriniz için ilk projeyi oluşturun.", "Create the first one for your customer.");
        return Ui.Column("RecentProjects", 12, Ui.Label("Title", "", TextStyle.Title).Says("Son projeler", "Latest projects"), Ui.Card("Card", empty));
    }
}
