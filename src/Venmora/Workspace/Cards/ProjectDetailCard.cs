using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>A row in the list of everybody's projects.</summary>
public sealed class ProjectDetailCard : Component
{
    public const float Height = 64;

    public required PanelHandler Panels { get; init; }
    public required ProjectSummaryDTO Project { get; init; }

    string OwnerType => Project.ProjectOwnerType == 0 ? Texts.Of("Yetkili", "Staff") : Texts.Of("Müşteri", "Customer");
    string Made => Project.CreateDate == default ? "" : Dates.Short(Project.CreateDate);

    string? Phone => Contacts.PhoneInGroups(Project.CustomerPhone);

    /// <summary>People type a number with or without spaces.</summary>
    public IEnumerable<string?> SearchedTexts =>
        [Project.ProjectName, Project.ProjectOwner, OwnerType, Project.CustomerName, Phone, Phone?.Replace(" ", ""), Project.CustomerMail, Made];

    public SceneObject Make()
    {
        var button = new Button { Kind = ButtonKind.Row, Radius = 8 };
        button.Clicked += () => Panels.ShowProject(Project);
        return new SceneObject("ProjectDetailCard", button, this, new WhenSeen(Fill), new Row { Padding = (16, 0), Spacing = 16 }) { Rect = { Height = Height } };
    }

    void Fill()
    {
        static SceneObject Pair(string name, float grow, SceneObject first, SceneObject second)
        {
            var pair = Ui.Column(name, 0, first, second).Sized(grow: grow);
            pair.Rect.Width = 10;
            return pair;
        }
        static SceneObject Words(string name, string? text, TextStyle? style = null, Colour? colour = null) => Ui.Label(name, text ?? "", style ?? TextStyle.Compact, colour ?? Palette.Ink2);

        Object.With(
            Pair("Project", 3, Words("ProjectName", Project.ProjectName, TextStyle.Body.Strong, Palette.Ink), Words("ProjectCustomerName", Project.CustomerName)),
            Pair("Customer", 3, Words("ProjectCustomerPhone", Phone), Words("ProjectCustomerMail", Project.CustomerMail)),
            Pair("Owner", 2, Words("ProjectOwner", Project.ProjectOwner), Words("ProjectOwnerType", OwnerType, colour: Palette.Ink3)),
            Words("ProjectCreateDate", Made).Sized(width: 110),
            Ui.IconButton("ProjectDetailButton", "chevron-right", "", () => Panels.Need<ProjectOperationScript>().OpenProjectDelay(Project)).Says("Tasarımı aç", "Open the design"));
    }
}
