using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Opens what the session has chosen, and does what it asks of an open designer.</summary>
public sealed class SessionRoom(Workbench bench, TopBar names, ScaleChange templates, BasicProController layouts, KitchenController kitchen, Veil veil, DesignRebuild rebuild, Leaving leaving)
    : Component, IOpenDesigner
{
    Repository? session;

    public AppBuilder Plan => bench.Plan;

    protected override void OnCreated()
    {
        session = Repository.CurrentOrNone;
        if (session is null) return;
        session.Designer = this;
        session.LibraryFailed += AskForLibrary;
    }

    protected override void OnDestroyed()
    {
        if (session is null) return;
        session.LibraryFailed -= AskForLibrary;
        if (session.Designer == this) session.Designer = null;
    }

    protected override void OnFirstFrame()
    {
        names.Name(session is { Project: true, SelectedProject: { } project } ? project.ProjectName ?? "" : "", session?.SelectedRoom?.Description ?? "");
        if (bench.Room.walls.Count > 0) return;
        if (session is { SelectedRoom.CustomerRoomWalls.Count: > 0 }) Run(session.LoadProject());
        else OfferRoomCreation();
    }

    /// <summary>A designer that opens without a room says how one can be made; the one without free plans has a square room at once.</summary>
    void OfferRoomCreation()
    {
        var free = session is not { isPro: false };
        if (!free && session is { isBasicProProjLoad: true } or { ShowCase: true }) return;
        (layouts.roomCreatePanel.Shown, layouts.roomCreatePanel_Basic.Shown) = (free, !free);
        if (free) layouts.SetPro();
        else
        {
            layouts.SetBasic();
            templates.Run(templates.BuildFirstRoom());
        }
    }

    public IEnumerator LoadProject()
    {
        if (session?.SelectedRoom is not { CustomerRoomWalls: { } walls } room) yield break;
        kitchen.isSnapActive = false;
        try
        {
            bench.Room.height = WallRecords.HeightOf(walls);
            session.Need<RoomRepository>().LoadRoom();
            veil.Show("Proje Yükleniyor..", "Project Loading..");
            yield return null;
            // Without the company's standard catalogue nobody can furnish: the room stays plain, and its records as they are.
            var furnished = PreferenceStore.GetInt("katalogAktiveEdildiMi") == 1;
            rebuild.DressRoom(room, session.SelectedDesign, furnished);
            if (furnished && session.SelectedDesign is { } design) yield return rebuild.Objects(design);
            yield return rebuild.Dressed();
            if (session.SelectedDesign is { } saved && saved.TryGetArea(out var area) && area > 0) kitchen.ShowArea(area);
            bench.History.Forget();
        }
        finally
        {
            kitchen.isSnapActive = true;
            veil.Hide();
        }
    }

    public void HideRoomCreation() => layouts.roomCreatePanel.Shown = false;

    /// <summary>Nobody can furnish without any library.</summary>
    void AskForLibrary() => Object.World!.Interface.Ask(
        Texts.Of("Ürün kütüphanesi yüklenemedi", "The product library could not be loaded"),
        Texts.Of("Bağlantı yok ve bu cihazda kayıtlı bir kütüphane bulunmuyor.", "There is no connection, and no library is kept on this device."),
        Texts.Of("Projelere dön", "Back to the projects"), Texts.Of("Yeniden dene", "Try again"), () => session!.Run(session.DownloadCategories()), refused: leaving.Leave);
}
