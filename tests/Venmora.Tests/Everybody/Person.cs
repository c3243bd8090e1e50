using System.Security.Cryptography;
using Engine;
using LocalServer;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using Venmora.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Everybody;

/// <summary>Somebody at the program of a <see cref="Device"/>. He knows only what he sees there.</summary>
public sealed partial class Person : IDisposable
{
    readonly Furnisher user;
    Server server;
    readonly List<string> told = [];

    /// <summary>Whose project it is to be, should he be asked.</summary>
    (string Title, string Name, string Mail) project;

    public Person(Server server, string folder)
    {
        this.server = server;
        user = new Furnisher(new Visitor(new DemoServer(server), folder, leaves: true));
        Visitor.OpenWorkspace();
        MailSettings.Configure(new Settings("none"), server.Address, server.MailPort);
    }

    Visitor Visitor => user.Visitor;
    Repository Session => user.Session;
    PanelHandler Pages => PanelHandler.Current!;
    LoginScript Login => Pages.Need<LoginScript>();

    public bool Designs => user.World.SceneName == SceneNames.Designer;

    /// <summary>Without a connection nothing that he does reaches anybody.</summary>
    public bool Offline
    {
        get => Reachability.Offline;
        set => Reachability.Offline = value;
    }

    /// <summary>The server has started anew.</summary>
    public void Meet(Server server) => this.server = server;

    /// <summary>All words on his screen, also those in fields.</summary>
    public string[] Words => [.. Visitor.Words, .. user.World.All<TextInput>().Select(input => input.Text)];

    public void SignIn(string name, string password)
    {
        Login.Run(Login.LoginToQVSSystem(name, password));
        Until(() => Visitor.Sees("Merhaba") && Session.KatalogDownloadIsFinished);
        // The program may sign him in by itself too, and shows the home once more then.
        Rest();
    }

    public void SignOut()
    {
        Pages.LogOut();
        Until(() => QVSConnectionPool.AccessToken == "");
        Visitor.Frames(3);
    }

    // In the designer.

    /// <summary>An empty room that nobody has saved.</summary>
    public void Begin(float height)
    {
        Pages.OpenDesignSceneDirectly();
        Until(() => Designs);
        Visitor.Frames(3);
        Build(height);
    }

    void Look()
    {
        user.Gui.Views.ShowWhole();
        user.Gui.Bench.Orbit.Arrive();
        Visitor.Frames(5);
    }

    /// <summary>What he recognises his room and his design by.</summary>
    public string[] Seen
    {
        get
        {
            var room = user.Room;
            var walls = Enumerable.Range(0, room.Corners.Count).Select(wall => Worn(room.GetWallByIndex(wall)));
            var products = user.Products.Select(item => $"{item.Need<ObjectProperties>().kodu} {ProductSize.Of(item).X:0}").Order();
            var photo = user.Gui.Photo.Photo is { } shown ? $"photo {Mark(shown.File)}" : "";
            return
            [
                $"{room.height * 100:0} high: {string.Join(", ", walls)}",
                string.Join(", ", products.Prepend(photo).Prepend($"floor {Worn(room.floor!)}").Where(part => part.Length > 0)),
            ];
        }
    }

    static string Mark(byte[] file) => Convert.ToHexString(SHA256.HashData(file))[..4];

    static string Worn(SceneObject surface) =>
        surface.Get<MaterialChanged>() is not { } mark ? "plain"
        : mark.WallImageCode is { } file ? $"picture {Mark(file)}"
        : mark.PutOn?.ID ?? "plain";

    public void Place(string code, int width)
    {
        var (before, card) = (user.Products, user.Card(code));
        user.Gui.Placing.Choose(card);
        Until(() => !user.Gui.Placing.IsBusy || user.Gui.Placing.IsReady);
        Look();
        for (var at = 0; at < 6 && user.Gui.Placing.IsBusy; at++)
            user.Click(at % 3 * 1.8f - 1.8f, at / 3 * 2 - 1);
        user.World.Find<ObjectFunctionalities>("SCRIPTS")!.DeleteColidedObject();
        if (user.Products.Except(before).FirstOrDefault() is not { } placed)
            return;
        user.Touch.DeselectObject();
        user.Touch.Select(placed);
        user.Gui.Steps.Resize(width, 0, 0);
        user.Touch.DeselectObject();
        Until(() => card.Answer is not DetailsAnswer.NotAsked);
        Visitor.Frames(2);
    }

    public void TakeAway()
    {
        if (user.Products is not [var first, ..])
            return;
        user.Touch.Select(first);
        user.Gui.Hand.DeleteObject();
        Visitor.Frames(2);
    }

    /// <param name="wall">Absent: the floor.</param>
    public void Dress(int? wall, string code) => Dress(wall, surface =>
        {
            var mark = MaterialChanged.Of(surface);
            (mark.materialURL, mark.WallImageCode, mark.Changed) = (code, null, true);
        });

    void Dress(int? wall, Action<SceneObject> put)
    {
        var surface = wall is { } index ? user.Room.GetWallByIndex(index) : user.Room.floor!;
        var step = new AddMaterialCommand(user.Room, [surface]);
        put(surface);
        user.Gui.Bench.History.Record(step);
    }

    /// <summary>Takes his last steps back, or does them again.</summary>
    public void Step(int count, bool back)
    {
        for (; count > 0; count--)
            if (back)
                user.Gui.Bench.History.Undo();
            else
                user.Gui.Bench.History.Redo();
        Visitor.Frames(2);
    }

    static (Texture Picture, byte[] File) Picture(int number)
    {
        var picture = new Texture(
            16,
            16,
            [.. Enumerable.Repeat<byte[]>([(byte)(number * 37), (byte)(number * 91), 90, 255], 256).SelectMany(dot => dot)]
        );
        return (picture, Pictures.EncodePng(picture));
    }

    public void PutPicture(int? wall, int number)
    {
        var (_, file) = Picture(number);
        Dress(wall, surface => SurfacePicture.Put(surface, Pictures.TryKeep(file, SurfacePicture.Code)!, file));
    }

    public void PutPhoto(int number)
    {
        var (picture, file) = Picture(number);
        user.Gui.Photo.Photo = new RoomPhoto(picture, file);
        user.Gui.Photo.Begin();
        Visitor.Frames(3);
        user.Gui.Photo.LockOrUnlock();
        Visitor.Frames(2);
    }

    public void TakePhotoAway()
    {
        // Nobody is as quick as a test: the photo is a second newer than the design.
        if (user.Gui.Photo.On)
            Thread.Sleep(1100);
        user.Gui.Photo.End();
        Visitor.Frames(2);
    }

    /// <summary>The room has no walls yet.</summary>
    public bool IsEmpty => user.Room.Corners.Count == 0;

    public void Build(float height)
    {
        user.Gui.Room.height = height;
        user.Gui.Bench.Plan.Apartment.SetCorners([new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)]);
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        Look();
    }

    public void Raise(float height)
    {
        user.Gui.Room.height = height;
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        Visitor.Frames(2);
    }

    // Saving. Each returns what he was told.

    /// <summary>What he may be asked or told then.</summary>
    internal const string NewProject = "Bu tasarım için yeni proje",
        NewRoom = "sizinki yeni bir oda oldu",
        NewDesign = "sizinki odanın yeni tasarımı oldu",
        ForWhom = "Teklif kimin için?";

    /// <param name="isApart">As a new project.</param>
    public string[] Save(bool isApart, string title, string name, string mail, Fault? fault)
    {
        (project, others) = ((title, name, mail), server.Faults.Held);
        if (fault is not null)
            server.Faults.Add(fault);
        if (isApart)
            OfferSystem.instance!.SaveAsProject();
        else
            Visitor.Click("Kaydet");
        Visitor.Frames(2);
        var result = Follow();
        // It was meant for this save. An answer that it holds back goes on waiting.
        if (fault is not null && server.Faults.Held == others)
            server.Faults.Remove(fault);
        return result;
    }

    /// <summary>So many answers were held back before his.</summary>
    int others;

    /// <summary>Waits as long as something happens, and answers what he is asked. Where the design lies by then comes first.</summary>
    public string[] Follow()
    {
        told.Clear();
        var quiet = 0;
        Until(() => (quiet = Answer() || Session.IsKeeping || Session.IsSaving && server.Faults.Held <= others ? 0 : quiet + 1) > 5);
        // The next save brings the pictures.
        var isHereAlone = Session.IsSaving || Visitor.Sees("resimleri gönderilemedi");
        return [isHereAlone ? "Device" : $"{Session.Saved.Place}", Session.SelectedProject?.ProjectName ?? "", .. told];
    }

    bool Answer()
    {
        (string Question, Action Reply)[] known =
        [
            (NewDesign, () => Visitor.Click("Tamam")),
            (NewRoom, () => Visitor.Click("Tamam")),
            ("Bu müşteri zaten kayıtlı", () => Press("Projeyi kaydet")),
            (NewProject, Describe),
            ("Bu müşterinin teklifleri var", () => Visitor.Click("Yeni teklif olarak kaydet")),
            (ForWhom, Name),
        ];
        foreach (var (question, reply) in known)
            if (Visitor.Sees(question))
            {
                // The form stays behind the question about its customer.
                if (!told.Contains(question) && (question != NewProject || told.Count == 0))
                    told.Add(question);
                reply();
                Visitor.Frames(3);
                return true;
            }
        return false;
    }

    /// <summary>The button of the topmost question.</summary>
    void Press(string words)
    {
        var buttons = user.World.Interface.Overlay.All<Button>();
        if (buttons.LastOrDefault(button => button.Object.FirstBelow<Text>()?.Content == words) is { Busy: false } button)
            user.World.Interface.Click(button.Object);
    }

    void Fill(string field, string text)
    {
        if (user.World.Interface.Overlay.All<TextInput>().FirstOrDefault(input => input.Object.Name == field) is { } found)
            found.Text = text;
    }

    void Describe()
    {
        Fill("CustomerName", project.Name);
        Fill("MailField", project.Mail);
        Fill("ProjectName", project.Title);
        Press("Projeyi kaydet");
    }

    void Name()
    {
        Fill("Firstname", project.Name.Split(' ')[0]);
        Fill("Lastname", project.Name.Split(' ')[^1]);
        Fill("MailAddress", project.Mail);
        Fill("PhoneNumber", "");
        Fill("AssignedProjectTitle", project.Title);
        Press("Kaydet");
    }

    /// <summary>A copy of the whole project beside it. Tells what it is called.</summary>
    public string? CopyHere()
    {
        others = server.Faults.Held;
        user.Gui.Saving.OpenSpecialSavePanel();
        Visitor.Frames(2);
        if (!Visitor.Sees("Projenin kopyası kaydedilsin mi?"))
            return null;
        // The answer to an earlier copy may still be there.
        Until(() => !IsAnswered);
        Press("Kopyayı kaydet");
        return Copied();
    }

    const string copied = "Projenin kopyası listenize eklendi.";

    bool IsAnswered => Array.Exists([copied, "kopyası kaydedilemedi", "kopyalanamadı", "sonra kopyalayın"], Visitor.Sees);

    string? Copied()
    {
        Until(() => IsAnswered);
        if (!Visitor.Sees(copied))
            return null;
        var list = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        Until(() => list.Done);
        return list.Result<List<ProjectSummary>>()!.MaxBy(project => int.Parse(project.Id!))!.ProjectName;
    }

    /// <summary>The same on the project's page.</summary>
    public string? Copy(string title)
    {
        if (!OpenProject(false, title, 0) || Designs)
            return null;
        Until(() => !IsAnswered);
        Pages.SaveProjectAs();
        var copy = Copied();
        if (copy is null)
            Visitor.Click("Tamam");
        return copy;
    }

    /// <summary>Deletes a project from the list of the server, or from that of this device.</summary>
    public bool Remove(string title, bool here)
    {
        if (Projects(here).Count(shown => shown == title) != 1)
            return false;
        Remove(Cards<ProjectCard>(Login.ProjectPanelContent).First(card => card.Title == title));
        return !Projects(here).Contains(title);
    }

    void Remove(RecordCard card)
    {
        Pages.AskAndRemove([card]);
        Visitor.Frames(2);
        Press("Sil");
        Visitor.Frames(3);
        Rest();
    }

    /// <summary>Looks at a design of the project's first room that has others beside it, and deletes it. Tells how it looked.</summary>
    public string[]? RemoveDesign(string title)
    {
        if (Open(false, title, 0, 0, design: 1, own: false).Length > 0)
            return null;
        var (look, id) = (Seen, Session.SelectedDesign!.Id);
        Leave(saves: false);
        DesignCard? Card() => Cards<DesignCard>(Pages.DesignCards.rootTransformForDetach).FirstOrDefault(card => card.Design.Id == id);
        if (!OpenProject(false, title, 0) || Cards<RecordCard>(Pages.RoomCards.rootTransformForDetach) is not [var room, ..])
            return null;
        Click(room);
        if (Card() is not { } design)
            return null;
        Remove(design);
        return Card() is null ? look : null;
    }

    /// <summary>Clicks what a notice offers him.</summary>
    public void Follow(string words)
    {
        if (Visitor.Sees(words))
            Visitor.Click(words);
    }

    /// <summary>A mail about a customer's offer, which does not go out at once.</summary>
    public void Mail(string name, string mail, Fault fault)
    {
        OutgoingMail.Current.WriteOffer([new Offer { objeninIsmi = "Koltuk", adet = 1 }], "19.900,00 TRY", "2026-0099");
        Visitor.Frames(2);
        Fill("toMailInputFieldOffer", mail);
        Fill("IFMusteriAdi", name);
        server.Faults.Add(fault);
        Press("Gönder");
        Visitor.Frames(3);
    }

    /// <summary>To the workspace. Tells what he was told of a save; nothing where he had nothing to lose.</summary>
    public string[]? Leave(bool saves)
    {
        told.Clear();
        user.Gui.Leaving.Ask();
        Until(() => !Designs || Visitor.Sees("Kaydetmeden çık"));
        var isAsked = Designs;
        if (isAsked)
            Visitor.Click(saves ? "Kaydet ve çık" : "Kaydetmeden çık");
        Until(() => !Designs || Answer() && !Designs);
        Visitor.Frames(5);
        return isAsked ? [.. told] : null;
    }

    /// <summary>His desktop ends. Tells what is kept of his changes then; nothing where he has none.</summary>
    public string[] EndDesktop()
    {
        var isKept = user.Gui.Saving.Changed || user.Gui.Saving.Unsaved.PlanIsAhead;
        OfferSystem.instance?.KeepChanges();
        Session.KeepChanges();
        Visitor.Until(() => !Session.IsKeeping);
        return isKept ? ["Device", Session.SelectedProject?.ProjectName ?? ""] : [];
    }

    // In the workspace.

    /// <summary>Everything that has been asked for is there.</summary>
    void Rest()
    {
        var quiet = 0;
        bool IsWaiting() =>
            Network.UnderWay > 0
            || Visitor.Sees("ükleniyor..")
            || Login.ProjectPanelContent.Children.Any(card => card.Shown && card.Name == "Waiting");
        Until(() => (quiet = !Designs && IsWaiting() ? 0 : quiet + 1) > 3);
    }

    /// <summary>Whoever cannot go on without an answer that is held back waits for it.</summary>
    void Until(Func<bool> condition)
    {
        var patience = Environment.TickCount64 + 1000;
        Visitor.Until(() =>
        {
            if (Environment.TickCount64 > patience && server.Faults.Held > 0)
                server.Faults.Clear();
            return condition();
        });
    }

    T[] Cards<T>(SceneObject list)
        where T : RecordCard => [.. list.Children.Where(card => card.Shown).Select(card => card.Get<T>()).OfType<T>()];

    /// <summary>Clicks his way to a design: the numbers are those of the cards. Tells what is missing: a project, a room or a design.</summary>
    /// <param name="here">Among the projects of this device.</param>
    /// <param name="own">He takes this device's state when he is asked.</param>
    public string Open(bool here, string title, int at, int room, int design, bool own)
    {
        if (Designs)
            Leave(saves: false);
        WasAsked = false;
        if (!OpenProject(here, title, at))
            return "project";
        if (!Designs)
        {
            if (Cards<RecordCard>(Pages.RoomCards.rootTransformForDetach).ElementAtOrDefault(room) is not { } entered)
                return "room";
            // Customers go straight into it.
            if (Session.User && design > 0)
                return "design";
            Click(entered);
            if (Session.User)
                Until(() => Designs);
            if (!Designs)
            {
                if (Cards<DesignCard>(Pages.DesignCards.rootTransformForDetach).ElementAtOrDefault(design) is not { } chosen)
                    return "design";
                Click(chosen);
            }
        }
        else if (room > 0)
            return "room";
        else if (design > 0)
            return "design";
        UntilOpen(own);
        Look();
        return "";
    }

    void UntilOpen(bool own) =>
        Until(() =>
        {
            if (Visitor.Sees("Tasarımın hangi hali açılsın?"))
            {
                WasAsked = true;
                Visitor.Click(own ? "Bu cihazdaki" : "Sunucudaki");
            }
            return user.Gui.Need<SessionRoom>().IsOpen;
        });

    /// <summary>A further design in the project's first room, or one in a room of its own.</summary>
    public bool BeginDesign(string title, bool inNewRoom, float height)
    {
        if (!OpenProject(false, title, 0) || Designs || Session.SelectedProject is not { CustomerRooms.Count: > 0 } project)
            return false;
        if (Session.User)
            Pages.RoomCreate();
        else if (inNewRoom)
        {
            Pages.OpenRoomCreatePanel();
            Visitor.Frames(2);
            Visitor.Find<Dropdown>("NewRoomTypeCombobox").Value = 4;
            Pages.NewRoom.Description.Text = $"Oda {project.CustomerRooms.Count + 1}";
            Pages.RoomCreate();
            Rest();
        }
        // A customer's room has one at once.
        if (!Session.User)
            Pages.RoomDesignCreate();
        Until(() => Designs || Visitor.Sees("oluşturulamadı") || Visitor.Sees("Oda eklenemedi"));
        if (!Designs)
            return false;
        WasAsked = false;
        UntilOpen(own: true);
        if (IsEmpty)
            Build(height);
        Look();
        return true;
    }

    bool OpenProject(bool here, string title, int at)
    {
        Projects(here);
        if (Cards<ProjectCard>(Login.ProjectPanelContent).Where(card => card.Title == title).ElementAtOrDefault(at) is not { } project)
            return false;
        Click(project);
        return true;
    }

    /// <summary>Something of the open design did not arrive.</summary>
    public bool LacksProducts =>
        Session.SelectedDesign?.CustomerRoomProducts?.Exists(placed => placed.Package is not null && placed.SceneObject is null) == true;

    /// <summary>This device had another state of the design that he opened last than the server.</summary>
    public bool WasAsked { get; private set; }

    void Click(RecordCard card)
    {
        user.World.Interface.Click(card.Object);
        Visitor.Frames(3);
        Rest();
        Until(() => !Session.Need<PreProcessor>().loading);
        Visitor.Frames(10);
    }

    public string[] Projects(bool here)
    {
        Pages.OpenProjectPanel();
        Rest();
        Login.SwitchOnlineLocalProjects(here);
        Visitor.Frames(2);
        return [.. Cards<ProjectCard>(Login.ProjectPanelContent).Select(card => card.Title)];
    }

    public void Dispose() => user.Dispose();
}
