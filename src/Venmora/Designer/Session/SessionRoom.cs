using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Opens what the session has chosen, and does what it asks of an open designer.</summary>
public sealed class SessionRoom(
    Workbench bench,
    RoomViews views,
    TopBar names,
    ScaleChange templates,
    BasicProController layouts,
    KitchenController kitchen,
    Veil veil,
    DesignRebuild rebuild,
    DesignSaving saving,
    Leaving leaving,
    PicturesInRoom pictures,
    DesignPicture card
) : Component, IOpenDesigner
{
    Repository? session;

    public AppBuilder Plan => bench.Plan;

    /// <summary>What the session has chosen stands there.</summary>
    public bool IsOpen { get; private set; }

    protected override void OnCreated()
    {
        session = Repository.CurrentOrNone;
        if (session is null)
            return;
        session.Designer = this;
        session.LibraryFailed += AskForLibrary;
        session.SavedChanged += ShowNames;
    }

    protected override void OnDestroyed()
    {
        if (session is null)
            return;
        session.LibraryFailed -= AskForLibrary;
        session.SavedChanged -= ShowNames;
        if (session.Designer == this)
            session.Designer = null;
    }

    /// <summary>A room was chosen that is to be opened.</summary>
    internal static bool HasChosen(Repository? session) =>
        session is { SelectedProject.Id: not 0 } or { SelectedRoom.CustomerRoomWalls.Count: > 0 };

    protected override void OnFirstFrame()
    {
        ShowNames();
        if (bench.Room.Corners.Count > 0)
            return;
        if (HasChosen(session))
            Run(Open());
        else
            OfferRoomCreation();
    }

    /// <summary>A save may have given the design its project, or another name.</summary>
    void ShowNames()
    {
        names.Name(
            session is { Project: true, SelectedProject: { } project } ? project.ProjectName ?? "" : "",
            session?.SelectedRoom?.Description ?? "",
            DesignName.Of(session?.SelectedDesign).Name
        );
        names.LeadsToProject = session is { LeavesToProject: true };
    }

    /// <summary>
    /// Opens the chosen design. Where this device has a state that the server never took, the user says which one it shall be.
    /// </summary>
    IEnumerator Open()
    {
        veil.Cover("Proje Yükleniyor..", "Project Loading..");
        var isOnlyHere = false;
        var looking = session is { SelectedProject.Id: > 0, ShowCase: false } ? Run(session.FindNewerHere()) : null;
        if (looking is not null)
            yield return looking;
        if (looking?.Result is { } kept)
        {
            bool? takes = kept.IsAlone ? null : true;
            if (takes is null)
            {
                // The next save would write over a state that was not taken, so Escape takes this device's: the server keeps its own.
                var question = Object.World!.Interface.Dialog(
                    "Question",
                    420,
                    () => takes = true,
                    Messages.QuestionOf(
                        Texts.Of("Tasarımın hangi hali açılsın?", "Which version of the design should be opened?"),
                        kept.ServerIsOlder
                            ? Texts.Of(
                                "Sunucu daha eski bir haline dönmüş, örneğin bir yedekten. Bu cihazda kaydettiğiniz daha yeni.",
                                "The server has gone back to an older version, as from a backup. The one that you saved on this device is newer."
                            )
                            : Texts.Of(
                                "Bu cihazdaki son hali sunucuya ulaşmadı.",
                                "The last version on this device has not reached the server."
                            ),
                        Texts.Of("Sunucudaki", "The server's"),
                        Texts.Of("Bu cihazdaki", "This device's"),
                        () => takes = false,
                        () => takes = true,
                        danger: false
                    )
                );
                while (takes is null)
                    yield return null;
                question.Destroy();
            }
            if (takes is true)
                session!.Take(kept);
            isOnlyHere = takes is true && kept.ServerIsOlder;
        }
        if (session!.SelectedRoom is { CustomerRoomWalls.Count: > 0 })
            yield return session.LoadProject();
        else
        {
            veil.Hide();
            OfferRoomCreation();
        }
        saving.Begin(
            session.SelectedDesign is not { ModifyDate: var at } design || at == default && design.Unanswered is null ? default
            // The server's time says nothing about a state that it doesn't have.
            : session.SelectedProject is { Id: < 0 } ? new SaveState(SavePlace.Device, at)
            : isOnlyHere || design.Unanswered is { Count: > 0 } ? new SaveState(SavePlace.Device)
            : new SaveState(SavePlace.Backend, at)
        );
        IsOpen = true;
        // A showcase in place of what the project had is stored nowhere yet.
        if (session is { ShowCase: true, SelectedProject.Id: not 0 })
            bench.History.TellChanged();
    }

    /// <summary>
    /// A designer that opens without a room says how one can be made; the one without free plans has a square room at once.
    /// </summary>
    void OfferRoomCreation()
    {
        var free = session is not { isPro: false };
        if (!free && session is { isBasicProProjLoad: true } or { ShowCase: true })
            return;
        (layouts.roomCreatePanel.Shown, layouts.roomCreatePanel_Basic.Shown) = (free, !free);
        if (free)
            layouts.SetPro();
        else
        {
            layouts.SetBasic();
            templates.Run(templates.BuildFirstRoom());
        }
    }

    public IEnumerator LoadProject()
    {
        if (session?.SelectedRoom is not { CustomerRoomWalls: { } walls } room)
            yield break;
        kitchen.isSnapActive = false;
        try
        {
            bench.Room.height = WallRecords.HeightOf(walls);
            session.Need<RoomRepository>().LoadRoom();
            veil.Cover("Proje Yükleniyor..", "Project Loading..");
            yield return null;
            // Without the company's standard catalogue nobody can furnish: the room stays plain, and its records as they are.
            var furnished = PreferenceStore.GetInt("katalogAktiveEdildiMi") == 1;
            rebuild.DressRoom(room, session.SelectedDesign, furnished);
            if (furnished && session.SelectedDesign is { CustomerRoomProducts.Count: > 0 } design)
            {
                // Products take what the library knows of them.
                while (session is { KatalogDownloadIsFinished: false, LibraryIsMissing: false })
                    yield return null;
                yield return rebuild.LoadObjects(design);
            }
            yield return rebuild.Dressed();
            pictures.OfferLoaded();
            // Nobody waits for that one.
            if (furnished)
                Run(session.LoadPicture());
            if (session.SelectedDesign is { } photographed)
                yield return pictures.LoadBackgroundImage(photographed);
            var refitted = false;
            if (session.SelectedDesign is { } saved && saved.TryGetArea(out var area) && area > 0)
            {
                if (kitchen.odaMetrajValue == 0)
                    kitchen.ShowArea(area);
                // Another design of the room has moved its walls since.
                else if (Math.Abs(kitchen.odaMetrajValue - area) > 0.01f)
                    refitted = NearestPlace.TakeAllInside(bench);
            }
            bench.History.Forget();
            // What stands there now belongs into the picture.
            views.ShowUsual();
            bench.Orbit.Arrive();
            yield return veil.Finish();
            if (refitted)
                Tell(
                    "Oda bu kayıttan sonra değişti. Sığmayan ürünler taşındı.",
                    "The room has changed since. What no longer fitted was moved."
                );
        }
        finally
        {
            kitchen.isSnapActive = true;
            veil.Hide();
        }
    }

    public void WriteWalls(CustomerRoomDTO room)
    {
        if (bench.Room.Corners.Count == 0)
            return;
        // Offers and showcases are saved with their design too.
        bench.Modes.FinishStep();
        var known = room.CustomerRoomWalls;
        var walls = WallRecords.Write(bench.Room, room.Id, known);
        if (known?.Count == walls.Count && known.Zip(walls).All(pair => pair.First == pair.Second))
            return;
        (room.CustomerRoomWalls, room.WallsUnanswered) = (walls, true);
    }

    public void WriteDesign(RoomDesignDTO design)
    {
        DesignRecords.Write(bench.Room, design);
        saving.Unsaved.Taken();
    }

    public Texture? TakePicture() => card.Take();

    public IEnumerator KeepPictures(DesignPictures kept) => pictures.Keep(kept);

    public void PictureSent(string path, string sent) => pictures.Sent(path, sent);

    public (AddDesignImageViewModel Record, byte[] File)? TakePhoto() =>
        pictures.PhotoRecord() is { } record ? (record, pictures.PhotoFile) : null;

    public bool IsSettled => Object.World!.Input.Touches.Count == 0 && !bench.History.Awaits && DesignRecords.IsSettled(bench.Room);

    void Tell(string turkish, string english) => Object.World!.Interface.Toast(Texts.Of(turkish, english));

    public void AskForProject() => saving.AskForProject();

    public bool SaveChanges()
    {
        bench.Modes.FinishStep();
        // Half a plan is no room that could be saved.
        bench.Plan.ReturnToOldRoom();
        return saving.SaveUnasked();
    }

    /// <summary>The user may have gone on while the design was being saved.</summary>
    public void Close()
    {
        // A question would go with the room before anybody has answered it.
        if (IsAsking)
            Run(CloseAfterwards());
        else if (saving.Changed)
            leaving.Ask();
        else
            leaving.Leave();
    }

    bool IsAsking => Object.World!.Interface.Overlay.Child("Question") is not null;

    IEnumerator CloseAfterwards()
    {
        while (IsAsking)
            yield return null;
        Close();
    }

    /// <summary>Nobody can furnish without any library, but a room can be drawn.</summary>
    void AskForLibrary() =>
        Object.World!.Interface.Ask(
            Texts.Of("Ürün kütüphanesi yüklenemedi", "The product library could not be loaded"),
            Texts.Of(
                "Bağlantı yok ve bu cihazda kayıtlı bir kütüphane bulunmuyor.",
                "There is no connection, and no library is kept on this device."
            ),
            Texts.Of("Ürünsüz devam et", "Go on without products"),
            Texts.Of("Yeniden dene", "Try again"),
            () => session!.Run(session.DownloadCategories())
        );
}
