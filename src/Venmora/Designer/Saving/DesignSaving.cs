/*
 * Saves the design when the user asks or unasked, and tells how it went. Save and SaveUnasked
 * check the session and the room, note in told, leaves, closes and whenSaved what is to follow,
 * and start SaveRoom without waiting for it. The session reports back through SavedChanged; Follow
 * then reads those fields and saves once more, runs the follow-up, asks for what is lacking or
 * shows a toast. The session is taken in OnCreated and may be absent, and then no save starts.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Shell;
using Venmora.SignInKit;

namespace Venmora.Designer;

/// <summary>"Kaydet", what its menu offers, and the mark beside the design's name.</summary>
public sealed class DesignSaving : Component, IUpdate
{
    readonly Workbench bench;
    readonly OfferSystem offers;
    readonly UserLoginRegisterScript guests;
    readonly FileBrowser folder;
    readonly NewProjectDialog newProject;
    readonly Button more;
    /// <summary>
    /// Kept from OnCreated on, so that OnDestroyed takes its handlers off the same session that got
    /// them. Null when there was none.
    /// </summary>
    Repository? session;
    /// <summary>
    /// The question about copying the project, kept so that a second one does not open over it.
    /// </summary>
    SceneObject? special;
    Action? whenSaved;
    /// <summary>
    /// False only while a save that the user asked for still owes its outcome. It starts true, so
    /// Follow says nothing about states that nobody here asked for.
    /// </summary>
    bool told = true;

    /// <summary>The user leaves after the save under way; and only the designer, not the program.</summary>
    bool leaves,
        closes;

    public DesignSaving(Workbench bench, OfferSystem offers, UserLoginRegisterScript guests, FileBrowser folder)
    {
        this.bench = bench;
        this.offers = offers;
        this.guests = guests;
        this.folder = folder;
        // The offers get the same dialog, so there is one for both.
        newProject = offers.NewProject = new NewProjectDialog(offers);
        var main = Ui.Button("NormalSave", "", ButtonKind.Primary, "save", () => Save()).Says("Kaydet", "Save");
        var arrow = new SceneObject(
            "SaveOptions",
            new Button { Kind = ButtonKind.Primary, Radius = 8 },
            new Row { Justify = Align.Centre },
            new Tooltip()
        )
        {
            Rect = { Width = 32, Height = Ui.Control },
            Children = { Ui.Icon("chevron-down", 16) },
        }
            .Says("Diğer kaydetme yolları", "Other ways to save")
            .Keep(out more);
        more.Clicked += OpenSaveOptionPanel;
        Tool = new SceneObject("SaveRoom", new Row { Spacing = 1 }) { Children = { main, arrow } };
        Unsaved = new UnsavedChanges(bench);
        Unsaved.Followed += Show;
        bench.History.Tried += Show;
        bench.Plan.Changed += Show;
    }

    public SceneObject Tool { get; }

    /// <summary>Shows the design to everybody, as a room to start from.</summary>
    public Action? Publish { get; set; }

    internal SaveMark Mark { get; } = new();

    internal UnsavedChanges Unsaved { get; }

    /// <summary>
    /// Unsaved.PlanIsAhead is not part of this; the mark and SaveUnasked check it beside it.
    /// </summary>
    public bool Changed => Unsaved.Any;

    protected override void OnCreated()
    {
        session = Repository.CurrentOrNone;
        if (session is null)
            return;
        // The state is cleared before Follow listens, so nothing left from an earlier design is
        // reported here.
        session.Saved = default;
        session.SavedChanged += Follow;
        session.SavedBeside += TellBeside;
        SalesAccount.Known += Show;
        Show();
    }

    protected override void OnDestroyed()
    {
        if (session is null)
            return;
        session.SavedChanged -= Follow;
        session.SavedBeside -= TellBeside;
        // SalesAccount outlives the designer, and its event would go on holding this component and
        // calling Show.
        SalesAccount.Known -= Show;
    }

    /// <summary>The design stands in the room as it was stored.</summary>
    public void Begin(SaveState stored)
    {
        // Both the changes and the stored state have to be set before Show, which draws the mark
        // from the two together. There must be a session by now.
        Unsaved.Begin();
        session!.Saved = stored;
        Show();
    }

    void Show()
    {
        // Guests are never shown unsaved changes. Without a session the mark gets the default
        // state.
        Mark.Show(session?.Saved ?? default, (Changed || Unsaved.PlanIsAhead) && !SalesAccount.IsGuest);
        // There is one way only for customers, and for guests.
        more.Object.Shown = session is not null && SalesAccount.IsStaff;
    }

    void IUpdate.Update()
    {
        var input = Object.World!.Input;
        // An open offer is saved itself.
        if (input.Control && input.Pressed(Key.S) && !Object.World.Interface.IsCovered && !offers.offerPanelGO.ShownInTree)
            Save();
    }

    /// <summary>Saves at once. The user goes on meanwhile.</summary>
    /// <param name="close">The designer closes when a copy stands.</param>
    /// <param name="then">Follows when a copy stands.</param>
    public void Save(bool close = false, Action? then = null)
    {
        // Whoever leaves empty paper has drawn nothing in place of the old room.
        if ((close || then is not null) && bench.Plan.Walls.Count == 0)
            bench.Plan.ReturnToOldRoom();
        // While a project is loading this does nothing and says nothing. HasRoom comes last
        // because it acts on the plan, and before the questions below, so nobody signs in or names
        // a project for an unfinished drawing.
        if (session is null or { IsLoadProject: true } || !HasRoom())
            return;
        if (SalesAccount.IsGuest)
        {
            // Save starts over with the same arguments once the guest has signed in, so all checks
            // run again and the project may be asked for next.
            guests.Ask(("Kaydetmek için giriş yapın", "Sign in to save"), () => Save(close, then));
            return;
        }
        if (session.LacksProject)
        {
            newProject.Open(() => Save(close, then));
            return;
        }
        // Follow reads these, so they are set before the save can report. A follow-up counts as
        // leaving even if the designer stays open: with then given and close false, leaves is true
        // and closes is false.
        told = false;
        (whenSaved, leaves, closes) = (then, close || then is not null, close);
        session.Run(session.SaveRoom(close));
        Show();
    }

    /// <summary>
    /// Saves what has changed while nobody can be asked. A room without a project gets one that has no name yet. Tells whether there was
    /// anything.
    /// </summary>
    public bool SaveUnasked()
    {
        // HasRoom is last here too: it may build the room and show a toast, which must not happen
        // when there is nothing to save.
        if (session is null or { IsLoadProject: true } || SalesAccount.IsGuest || !(Changed || Unsaved.PlanIsAhead) || !HasRoom())
            return false;
        // No project and one with the id 0 are treated alike. Any other id, a negative one too,
        // counts as a project and is kept.
        if (session.SelectedProject is not { Id: not 0 })
            session.BeginProject("", "", "", "", "");
        (told, whenSaved, leaves) = (true, null, false);
        // With told set to true, Follow only refreshes the mark and shows no toast or dialog.
        session.Run(session.SaveRoom(false));
        // True means that a save has started, not that it has succeeded.
        return true;
    }

    /// <summary>A plan that was drawn to its end is the room that is saved.</summary>
    bool HasRoom()
    {
        // The step in hand is finished first, since it may decide whether the plan is still being
        // built. Only a plan that is shown and no longer being built becomes the room; otherwise
        // the room that is there already is checked.
        bench.Modes.FinishStep();
        if (bench.Plan is { building: false, Object.ShownInTree: true })
            bench.Plan.CreateApp_Basic();
        if (bench.Room is { Corners.Count: > 0, walls3D: not null })
            return true;
        Object.World!.Interface.Toast(
            Texts.Of("Kaydetmeden önce odanın çizimini tamamlayın.", "Complete the drawing of the room before you save."),
            "info"
        );
        return false;
    }

    void Follow()
    {
        Show();
        if (session!.Saved.Busy || told)
            return;
        // One more round before leaving. Because told stays false, the report of that round comes
        // back here, and the follow-up waits until then.
        if (leaves && Unsaved.OnlyCompleted)
        {
            session.Run(session.SaveRoom(false));
            return;
        }
        // Set before anything below is called: the follow-up or a dialog may call Save, which sets
        // it to false again for its own outcome.
        told = true;
        // The follow-up needs a copy somewhere, not necessarily on the server: a save that reached
        // only this device still lets the user leave. With no copy at all it does not run.
        if (session.Saved.Place == SavePlace.Nowhere)
            Unsaved.Lost();
        else
            whenSaved?.Invoke();
        // The customer's case has to come before the general one, which would catch it too. Only
        // when no problem is named does the place of the copy choose between the two toasts.
        if (session is { SaveProblem.Length: > 0, Saved.Step: SaveStep.Customer })
            newProject.AskAboutCustomer(() => Save(closes));
        else if (session.SaveProblem.Length > 0)
            newProject.Open(() => Save(closes), session.SaveProblem);
        else if (session.Saved.Place == SavePlace.Backend)
            SavedSuccessfully();
        else
            SavedUnSuccessfully();
        Show();
    }

    public void SavedSuccessfully() => Object.World!.Interface.Toast(Texts.Of("Tasarım kaydedildi.", "The design is saved."));

    /// <summary>
    /// Brings its own line break, so that a toast without a refusal ends cleanly after its
    /// sentence.
    /// </summary>
    string Reason => session!.Refusal.Length > 0 ? "\n" + session.Refusal : "";

    public void SavedUnSuccessfully()
    {
        var ui = Object.World!.Interface;
        // This case comes first because the texts of all others promise a copy on this device.
        // Trying again is a plain save, which neither closes the designer nor runs a follow-up.
        if (session!.Saved.Place == SavePlace.Nowhere)
            ui.Toast(
                Texts.Of(
                    $"Tasarım kaydedilemedi: {session.LocalProjectPath} klasörüne yazılamıyor. Diski kontrol edip yeniden deneyin.",
                    $"The design was not saved: nothing can be written into {session.LocalProjectPath}. Check the disk and try again."
                ),
                "warning",
                error: true,
                action: Texts.Of("Yeniden dene", "Try again"),
                act: () => Save(),
                owner: Object
            );
        else if (session.Saved.Step is SaveStep.NewRoom or SaveStep.NewDesign)
        {
            var what =
                session.Saved.Step == SaveStep.NewRoom
                    ? Texts.Of("Oda Oluşturulamadı", "Creating Room Failed")
                    : Texts.Of("Tasarım Oluşturulamadı", "Creating Design Failed");
            ui.Toast(Texts.Of($"{what}. Bu cihaza kaydedildi.", $"{what}. It is saved on this device.") + Reason, "cloud-off", error: true);
        }
        else if (session.Refusal.Length > 0)
            ui.Toast(
                Texts.Of("Sunucu kaydı almadı. Bu cihaza kaydedildi.", "The server did not take it. It is saved on this device.") + Reason,
                "cloud-off",
                error: true
            );
        else
            ui.Toast(
                Texts.Of("Bağlantı yok. Bu cihaza kaydedildi.", "No connection. It is saved on this device."),
                "cloud-off",
                error: true
            );
    }

    void TellBeside(string name, bool isRoom)
    {
        // Declared before it is filled, because Close is handed to the very call that returns the
        // dialog.
        SceneObject? dialog = null;
        void Close() => dialog!.Destroy();
        dialog = Object.World!.Interface.Dialog(
            "Question",
            420,
            Close,
            Ui.Label(
                "Title",
                !isRoom ? Texts.Of("Bu tasarımı başka biri de kaydetti", "Somebody else has saved this design too")
                    : session!.User ? Texts.Of("Bu odayı başka biri de kaydetti", "Somebody else has saved this room too")
                    : Texts.Of("Bu odanın duvarlarını başka biri de değiştirdi", "Somebody else has changed the walls of this room too"),
                new TextStyle(18, 26, 600),
                lines: 0
            ),
            Ui.Label(
                "Text",
                isRoom
                    ? Texts.Of(
                        $"İkisi de duruyor: sizinki yeni bir oda oldu, adı “{name}”.",
                        $"Both are kept: yours is now a room of its own, called “{name}”."
                    )
                    : Texts.Of(
                        $"İkisi de duruyor: sizinki odanın yeni tasarımı oldu, adı “{name}”.",
                        $"Both are kept: yours is now a design of its own, called “{name}”."
                    ),
                colour: Palette.Ink2,
                lines: 0
            ),
            Ui.Gap(8),
            new SceneObject("Buttons", new Row { Justify = Align.End })
            {
                Children = { Ui.Button("Yes", Texts.Of("Tamam", "OK"), ButtonKind.Primary, clicked: Close) },
            }
        );
        // Whoever has gone on by now has to know it too.
        dialog.Need<Dialog>().OutlivesScene = true;
    }

    public void AskForProject() => newProject.Open(() => Save());

    public void OpenSaveOptionPanel()
    {
        if (session is null)
            return;
        // For customers and guests the arrow is hidden; if this is called all the same, it saves
        // directly.
        if (!SalesAccount.IsStaff)
        {
            Save();
            return;
        }
        // Copying and publishing need an id above 0. With 0, or with a negative id that
        // SaveUnasked accepts as a project, both entries are shown but cannot be chosen.
        var stored = session.SelectedProject is { Id: > 0 };
        Object.World!.Interface.OpenMenu(
            more.Object,
            new MenuItem(Texts.Of("Kaydet ve kapat", "Save and close"), () => Save(close: true)) { Icon = "logout" },
            new MenuItem(Texts.Of("Yeni proje olarak kaydet…", "Save as a new project…"), offers.SaveAsProject) { Icon = "plus" },
            new MenuItem(Texts.Of("Projenin kopyasını kaydet…", "Save a copy of the project…"), OpenSpecialSavePanel)
            {
                Icon = "copy",
                Interactable = stored,
            },
            new MenuItem(Texts.Of("Vitrinlerde yayınla…", "Publish as a showcase…"), () => Publish?.Invoke())
            {
                Icon = "sofa",
                Interactable = stored,
            },
            new MenuItem(Texts.Of("Bu cihazdaki klasör…", "Folder on this device…"), folder.Open) { Icon = "folder" }
        );
    }

    /// <summary>Offers to save a copy of the whole project.</summary>
    public void OpenSpecialSavePanel()
    {
        if (special.Exists() || session is null)
            return;
        special = Object.World!.Interface.Ask(
            Texts.Of("Projenin kopyası kaydedilsin mi?", "Save a copy of the project?"),
            Texts.Of(
                "Kopya, bütün odaları ve tasarımlarıyla ayrı bir proje olarak listenize eklenir. Siz bu projede devam edersiniz.",
                "The copy joins your list as a project of its own, with all rooms and designs. You go on in this one."
            ),
            Texts.Of("Vazgeç", "Cancel"),
            Texts.Of("Kopyayı kaydet", "Save the copy"),
            () => Errands.Do(SaveCopy())
        );
    }

    /// <summary>The backend copies what it has, so the design is saved first.</summary>
    IEnumerator SaveCopy()
    {
        if (!HasRoom())
            yield break;
        var copying = session!.Run(session.SpecialSave());
        yield return copying;
        // Looked up only after the wait and from the current world, so the message does not depend
        // on this component still being in one.
        var ui = World.Current.Interface;
        // An empty result means success, a text is the reason for failure, and null, when the
        // routine left no result, gives the general message.
        if (copying.Result is "")
            ui.Toast(Texts.Of("Projenin kopyası listenize eklendi.", "A copy of the project is in your list."));
        else
            ui.Toast(copying.Result ?? Repository.NotCopied, "warning", error: true);
    }
}
