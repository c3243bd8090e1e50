/*
 * Shows a project's name, its customer's details and a way back above the project's page. Make
 * builds the objects once and gives out the component that holds their texts; Show then refills
 * these for each project and decides which rows and which way back are visible. Show has to run
 * before the head says anything, since the labels start empty.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The head of a project's page: its name, and how its customer can be reached.</summary>
public sealed class ProjectHead : Component
{
    readonly Text name,
        customer,
        mail,
        phone;
    /// <summary>
    /// Show makes exactly one of the two visible, depending on the list that the project was chosen
    /// from.
    /// </summary>
    readonly SceneObject toOwn,
        toAll;

    ProjectHead(Text name, Text customer, Text mail, Text phone, SceneObject saveAs, SceneObject toOwn, SceneObject toAll)
    {
        (this.name, this.customer, this.mail, this.phone) = (name, customer, mail, phone);
        (SaveAs, this.toOwn, this.toAll) = (saveAs, toOwn, toAll);
    }

    /// <summary>
    /// Show leaves its visibility alone.
    /// </summary>
    public SceneObject SaveAs { get; }

    public static SceneObject Make(PanelHandler panels, out ProjectHead head)
    {
        // The text has to stay a direct child of its row: Show hides the text's parent to take the
        // icon away with it.
        static SceneObject Detail(string icon, string name, out Text text, Colour colour) =>
            Ui.Row(name + "Row", 8, Ui.Icon(icon, 18, Palette.Ink3), Ui.Label(name, "", TextStyle.Body, colour).Keep(out text));

        var customer = Detail("user", "SelectedCustomerName", out var customerText, Palette.Ink);
        // The object called SelectedProjectAddress shows the customer's phone, and
        // SelectedProjectOwner below shows the mail; Show fills them so.
        var phone = Detail("phone", "SelectedProjectAddress", out var phoneText, Palette.Ink2);
        var mail = Detail("mail", "SelectedProjectOwner", out var mailText, Palette.Ink2);
        var title = Ui.Label("SelectedProjectName", "", TextStyle.Headline).Keep(out Text titleText);
        var saveAs = Ui.Button("SaveAs", "", icon: "copy", clicked: panels.SaveProjectAs).Says("Farklı kaydet", "Save as");
        // The two differ in more than their words: toOwn calls BackToProjects, while toAll calls
        // LeaveProject, as Escape does.
        var (toOwn, toAll) = (BackToList(panels), Way(panels.LeaveProject, "Tüm projeler", "All projects"));
        head = new ProjectHead(titleText, customerText, mailText, phoneText, saveAs, toOwn, toAll);
        return new SceneObject("ProjectHead", head, new Column { Spacing = 4 }, new ClosesOnEscape { Close = panels.LeaveProject }).With(
            toOwn,
            toAll,
            Ui.Row("Title", 12, title.Sized(grow: 1), saveAs),
            new SceneObject("Customer", new Flow { Spacing = 24, LineSpacing = 6 }).With(customer, phone, mail)
        );
    }

    /// <summary>The way back to the user's projects, above a page's name.</summary>
    public static SceneObject BackToList(PanelHandler panels) => Way(panels.BackToProjects, "Projelerim", "My projects");

    static SceneObject Way(Action leave, string turkish, string english)
    {
        // The button's side padding of 8 is taken back by the -8 of the row around it, so both
        // have to change together.
        var back = new SceneObject("Back", new Button { Kind = ButtonKind.Quiet }, new Row { Padding = (8, 0), Spacing = 8 })
        {
            Rect = { Height = Ui.Small },
        }.With(Ui.Icon("back", 18), Ui.Label("Text", "", TextStyle.Compact, Palette.Ink2).Says(turkish, english));
        back.Need<Button>().Clicked += leave;
        // The arrow stands in line with the name below it.
        return new SceneObject("Way", new Row { Padding = new Insets(-8, 0, 0, 0) }) { Children = { back } };
    }

    /// <param name="fromAll">It was chosen among everybody's projects.</param>
    public void Show(ProjectVM project, bool fromAll)
    {
        (toOwn.Shown, toAll.Shown) = (!fromAll, fromAll);
        name.Content = project.ProjectName ?? "";
        // A customer knows who he is.
        var own = Repository.Current.User;
        // A row is visible only if the user is not the customer and the value is not empty. With a
        // name and a phone but no mail, two rows show and the third is hidden. The texts are
        // written in either case, so nothing of the project shown before remains in them.
        foreach (
            var (text, value) in ((Text, string?)[])
                [(customer, project.CustomerName), (phone, Contacts.PhoneInGroups(project.CustomerPhone)), (mail, project.CustomerMail)]
        )
        {
            text.Content = value ?? "";
            text.Object.Parent!.Shown = !own && !string.IsNullOrEmpty(value);
        }
    }
}
