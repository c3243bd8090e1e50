/*
 * Builds the card of one project and answers for its removal. Make gives only the frame; Fill runs
 * when the card is seen, lays out the picture and three lines of words, and then brings in the
 * preview. Local steers nearly every step: how the project opens, where its preview comes from,
 * what the user is asked before removal and which list the card leaves. For a removal, AskRemoval
 * supplies the question, RemoveCopy or RemovalRequests the work, and Removed tidies up the list
 * afterwards.
 */
using System.Globalization;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The card of a project, of the server or of this device.</summary>
public sealed class ProjectCard : PictureCard
{
    /// <summary>The picture's height as a part of the card's width, and the height of the words below it.</summary>
    public const float PictureShare = 0.55f,
        WordsHeight = 84;

    public required ProjectDTO Project { get; init; }

    /// <summary>It stands where work goes on, so it says when somebody worked on it last, not when it was made.</summary>
    public bool TellsLastChange { get; init; }

    /// <summary>It stands among the server's projects, and this device has something newer.</summary>
    public bool WaitsHere { get; init; }

    /// <summary>Where pictures of the server's projects are asked for.</summary>
    public required ProjectPreviews Previews { get; init; }

    public override BaseDTO Record => Project;
    public override string Title => ProjectName.Shown(Project);

    /// <summary>What a search goes through.</summary>
    public IEnumerable<string?> SearchedTexts => [Project.ProjectName, Customer, Project.StoreName, Mail];

    /// <summary>
    /// CustomerMail wins over Email unless it is null; an empty one still wins. A project of this
    /// device gives null, which leaves the label empty.
    /// </summary>
    string? Mail => Local ? null : AccountName.Shown(Project.CustomerMail ?? Project.Email);
    /// <summary>
    /// The description stands in only for a name that is null, not for an empty one.
    /// </summary>
    string? Customer => Project.CustomerName ?? Project.ProjectDescription;

    /// <summary>Stands in the list until the projects arrive.</summary>
    internal static SceneObject Waiting() =>
        new SceneObject(
            "Waiting",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Outline = Palette.Line,
                Clips = true,
            },
            new Column()
        )
        {
            // The picture grows into whatever WordsHeight leaves, as in Fill, so the placeholder
            // is divided like the card that takes its place.
            Children =
            {
                new SceneObject("Picture", new Placeholder { Radius = 0 }) { Rect = { Grow = 1 } },
                new SceneObject("Words", new Column { Padding = 14, Spacing = 10 })
                {
                    Rect = { Height = WordsHeight },
                    Children =
                    {
                        new SceneObject("Name", new Placeholder()) { Rect = { Height = 14, MaxWidth = 130 } },
                        new SceneObject("Customer", new Placeholder()) { Rect = { Height = 10, MaxWidth = 90 } },
                    },
                },
            },
        };

    public SceneObject Make() => Frame("ProjectCard", Project.Id);

    /// <summary>
    /// A click on the card only shows the project. Opening it is left to the button that Fill hands
    /// to AddControls.
    /// </summary>
    protected override void Choose() => Panels.ShowProject(Project, Local);

    void Open()
    {
        if (Local)
            Panels.OpenLocalProject(Project);
        else
            Panels.Need<ProjectOperationScript>().OpenProjectDelay(Project);
    }

    protected override void Fill()
    {
        // Only null matters here: UnsavedOffers that are present but empty still make this an
        // offer.
        var isOffer = Project.UnsavedOffers is not null;
        var picture = RoomPicture.Make(out var preview);
        picture.Rect.Grow = 1;
        if (WaitsHere)
            picture.Children.Add(SaveMark.Waiting());
        // The button is the opener, which PictureCard hides while the card is selected.
        AddControls(
            picture,
            isOffer
                ? Ui.Button("OpenProject", "", clicked: Open).Says("Teklifi aç", "Open the offer")
                : Ui.Button("OpenProject", "", clicked: Open).Says("Tasarımı aç", "Open the design")
        );

        // Made empty and kept in a variable, because Show writes the number of rooms into it,
        // perhaps long after the layout is done.
        var rooms = Words("Rooms", "", TextStyle.Compact, Palette.Ink3);
        // The date beside the customer is the first that applies: the last change if
        // TellsLastChange is set and Changed is known, nothing for a project of this device,
        // otherwise the day it was made. A server project with TellsLastChange but no Changed
        // therefore still says when it was created.
        Object.With(
            picture,
            new SceneObject("Words", new Column { Padding = (14, 11) })
            {
                Rect = { Height = WordsHeight },
                Children =
                {
                    Line(
                        Words("ProjectNameValue", Title, TextStyle.Heading, Palette.Ink),
                        Words("ProjectOwnerValue", Project.StoreName, TextStyle.Small, Palette.Ink3)
                    ),
                    Line(
                        Words("ProjectCustomerValue", Customer, TextStyle.Body, Palette.Ink2),
                        Words(
                            "ProjectDateValue",
                            TellsLastChange && Project.Changed is { } changed
                                    ? Texts.Of($"Değişti: {Dates.Within(changed)}", $"Changed {Dates.Within(changed)}")
                                : Local ? ""
                                : Made is { Length: > 0 } made ? Texts.Of($"Oluşturuldu: {made}", $"Created {made}")
                                : "",
                            TextStyle.Compact,
                            Palette.Ink2
                        )
                    ),
                    Line(Words("MailValue", Mail, TextStyle.Compact, Palette.Ink3), rooms),
                },
            }
        );
        // An offer gets a fixed picture and no number of rooms. A project of this device is read
        // at once. For one of the server, Ask may call Show at once with the last known preview
        // and again when a newer one arrives, or not at all if loading fails.
        if (isOffer)
            preview.Show("offer");
        else if (Local)
            Show(ProjectPreview.Of(Project));
        else
            Previews.Ask(Object, Project, Show);

        // May run more than once for a card, so it only overwrites the picture and the text and
        // adds nothing.
        void Show(ProjectPreview found)
        {
            // For a server project, a picture waiting on this device goes before the server's own;
            // the plan is handed over in either case.
            preview.Show((Local ? null : Repository.Current.WaitingPictureOf(Project)) ?? found.ImageUrl, found.Plan);
            rooms.Need<Text>().Content = Texts.Of($"{found.Rooms} oda", found.Rooms == 1 ? "1 room" : $"{found.Rooms} rooms");
        }
    }

    public override (string, string) AskRemoval(IReadOnlyList<RecordCard> cards)
    {
        // One card is asked about by its title, several by their number: three cards give “Delete
        // 3 projects?”. The warning below goes by this card's own Local, whichever cards are in
        // the list.
        var several = Texts.Of($"{cards.Count} proje silinsin mi?", $"Delete {cards.Count} projects?");
        var whatGoes = Texts.Of(
            "Odaları ve tasarımlarıyla birlikte kalıcı olarak silinir. Bu işlem geri alınamaz.",
            "It goes for good with its rooms and designs. This cannot be undone."
        );
        return (cards.Count == 1 ? AskForOne(Title) : several, Local ? CopyGoes : whatGoes);
    }

    public override bool RemoveCopy() => Repository.Current.RemoveLocalProject(Project);

    /// <summary>
    /// A single request does it all. It is made as soon as the method is called, not when the
    /// result is gone through.
    /// </summary>
    public override IEnumerable<HttpRequest> RemovalRequests() =>
        [QVSConnectionPool.Client.Do(QVS_URL.DeleteCustomerProject, $"{Project.Id}")];

    /// <summary>
    /// Null makes AddControls offer the checkbox and the remove button. A reason brings the info
    /// button instead, and no checkbox, since HasPrice stays false here.
    /// </summary>
    public override string? KeptBecause => Local ? null : RoomRemoval.KeptBecause(Project.CreatorId);

    public override void Removed()
    {
        var login = Panels.Need<LoginScript>();
        // Remove also tells whether the card stood in that list. If it did, updating the content
        // is enough; a card shown elsewhere is not in it, so Panels is told that the projects have
        // changed.
        if ((Local ? login.LocalProjectList : login.ProjectList).Remove(Object))
            login.UpdateContent();
        else
            Panels.ProjectsHaveChanged();
    }

    /// <summary>
    /// The first part grows and so pushes the last one to the right edge.
    /// </summary>
    static SceneObject Line(SceneObject first, SceneObject last) => Ui.Row("Line", 8, first.Sized(grow: 1), last);

    /// <summary>
    /// The mark for the user's own projects overrides the colour asked for, so it reddens all the
    /// words of the card, the number of rooms included.
    /// </summary>
    SceneObject Words(string name, string? text, TextStyle style, Colour colour) =>
        Ui.Label(name, text ?? "", style, IsMarkedAsOwn ? Palette.Danger : colour);

    /// <summary>Those who look after a whole store find their own projects among the others by their colour.</summary>
    bool IsMarkedAsOwn =>
        !Local
        && Project.CreatorId == QVSConnectionPool.UserID
        && QVSConnectionPool.Roles.Exists(role => role.Contains("Store Admin", StringComparison.Ordinal));

    /// <summary>
    /// A date that cannot be read in the device's culture is shown as it was written; null stays
    /// null, and Fill then shows no date.
    /// </summary>
    string? Made =>
        DateTime.TryParse(Project.CreateDate, CultureInfo.CurrentCulture, out var made) ? Dates.Within(made) : Project.CreateDate;
}
