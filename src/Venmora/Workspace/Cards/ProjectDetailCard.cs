/*
 * Makes one row of the project list. Make returns the clickable frame at a fixed height, and Fill
 * adds the cells once the row is seen. A click on the row shows the project, while the arrow at
 * its end opens the design. The date moves between a column of its own and the owner's cell as the
 * row's width crosses LeastForDate.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>A row in the list of everybody's projects.</summary>
public sealed class ProjectDetailCard : Component
{
    public const float Height = 64;

    /// <summary>In less the date stands below the owner.</summary>
    const float LeastForDate = 720;

    public required PanelHandler Panels { get; init; }
    public required ProjectSummaryDTO Project { get; init; }

    /// <summary>
    /// Zero is staff; every other value counts as a customer.
    /// </summary>
    string OwnerType => Project.ProjectOwnerType == 0 ? Texts.Of("Yetkili", "Staff") : Texts.Of("Müşteri", "Customer");
    /// <summary>
    /// A date that was never set gives an empty text, not the first day of the calendar.
    /// </summary>
    string Made => Project.CreateDate == default ? "" : Dates.Short(Project.CreateDate);

    string? Phone => Contacts.PhoneInGroups(Project.CustomerPhone);

    /// <summary>People type a number with or without spaces.</summary>
    public IEnumerable<string?> SearchedTexts =>
        [
            Project.ProjectName,
            Project.ProjectOwner,
            OwnerType,
            Project.CustomerName,
            Phone,
            Phone?.Replace(" ", ""),
            Project.CustomerMail,
            Made,
        ];

    public SceneObject Make()
    {
        var button = new Button { Kind = ButtonKind.Row, Radius = 8 };
        button.Clicked += () => Panels.ShowProject(Project);
        return new SceneObject("ProjectDetailCard", button, this, new WhenSeen(Fill), new Row { Padding = (16, 0), Spacing = 16 })
        {
            Rect = { Height = Height },
        };
    }

    void Fill()
    {
        static SceneObject Pair(string name, float grow, SceneObject first, SceneObject second)
        {
            var pair = Ui.Column(name, 0, first, second).Sized(grow: grow);
            // A small fixed width in place of the text's own leaves the sharing to grow, 3 to 3 to
            // 2, so the columns line up from row to row however long the texts are.
            pair.Rect.Width = 10;
            return pair;
        }
        static SceneObject Words(string name, string? text, TextStyle? style = null, Colour? colour = null) =>
            Ui.Label(name, text ?? "", style ?? TextStyle.Compact, colour ?? Palette.Ink2);

        // This label and the owner's cell are kept in variables because the arranging below moves
        // the one into the other.
        var made = Words("ProjectCreateDate", Made);
        var owner = Pair(
            "Owner",
            2,
            Words("ProjectOwner", Project.ProjectOwner),
            Words("ProjectOwnerType", OwnerType, colour: Palette.Ink3)
        );
        Object.With(
            Pair(
                "Project",
                3,
                Words("ProjectName", Project.ProjectName, TextStyle.Body.Strong, Palette.Ink),
                Words("ProjectCustomerName", Project.CustomerName)
            ),
            Pair("Customer", 3, Words("ProjectCustomerPhone", Phone), Words("ProjectCustomerMail", Project.CustomerMail)),
            owner,
            made.Sized(width: 110),
            Ui.IconButton("ProjectDetailButton", "chevron-right", "", () => Panels.Need<ProjectOperationScript>().OpenProjectDelay(Project))
                .Says("Tasarımı aç", "Open the design")
        );
        Object.Add(
            new AdjustScreen
            {
                BySize = true,
                Arrange = _ =>
                {
                    var below = Object.Rect.Size.X < LeastForDate;
                    // Nothing to do when the date is already where it belongs. At a width of 700
                    // the first run moves it below the owner, and the next one stops here.
                    if (below == (made.Parent == owner))
                        return;
                    // Below the owner the date takes its natural width; as a column it needs the
                    // fixed 110 again.
                    made.Rect.Width = below ? null : 110;
                    (below ? owner : Object).Children.Add(made);
                    // Add puts the date last, behind the arrow, so it is moved back to its place
                    // right after the owner.
                    if (!below)
                        made.Index = owner.Index + 1;
                },
            }
        );
    }
}
