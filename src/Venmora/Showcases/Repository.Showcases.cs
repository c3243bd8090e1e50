using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Showcases;
using Venmora.Shell;
using Venmora.Showcases;

namespace Venmora;

/// <remarks>Furnished rooms to start from.</remarks>
public sealed partial class Repository
{
    /// <summary>Opens a showcase in the designer. It belongs to no project until it is saved.</summary>
    public void OpenShowCase(ShowcaseRequest arrived)
    {
        Select(new ProjectVM(), arrived.Room, arrived.Design);
        (ShowCase, Project) = (true, false);
        Run(Hold(arrived));
        Need<PreProcessor>().LoadLevelAsync(SceneNames.Designer);
    }

    /// <summary>Gives the open design the walls and the products of a showcase. Nothing is stored before the next save.</summary>
    public IEnumerator TakeShowCase(ShowcaseRequest arrived)
    {
        // Its answer would take the old products back into the session.
        while (IsSaving)
            yield return null;
        if (SelectedProject is not { Id: not 0 })
        {
            OpenShowCase(arrived);
            yield break;
        }
        var (room, design) = ((SelectedRoom ?? new()).Twin(), (SelectedDesign ?? new()).Twin());
        (room.KnownWalls, room.CustomerRoomWalls, room.WallsUnanswered) = (SavedWork.OwnWalls(room), arrived.Room.CustomerRoomWalls, true);
        // What is stored is the design as it was, and nobody else's.
        design.Unanswered = [.. design.Unanswered ?? [], DesignMark.Of(design)];
        design.CustomerRoomProducts = arrived.Design.CustomerRoomProducts;
        design.RoomDesignImages = arrived.Design.RoomDesignImages;
        design.ObjectText = arrived.Design.ObjectText;
        (design.FloorTextureCode, design.CeilingTextureCode) = (arrived.Design.FloorTextureCode, arrived.Design.CeilingTextureCode);
        (SelectedRoom, SelectedDesign, ShowCase, isBasicProProjLoad) = (room, design, true, true);
        Run(Hold(arrived));
        Need<PreProcessor>().LoadLevelAsync(SceneNames.Designer);
    }

    /// <summary>Servers take it for no name, and call the showcase like its design.</summary>
    internal const string NoTitle = "Vitrin";

    /// <summary>Others would see bare walls where the backend lacks a picture, for as long as there is the showcase.</summary>
    internal bool HasSentPictures => last is { LacksPictures: false };

    /// <summary>
    /// The backend publishes the room as it stands there. Whoever has left its walls as they were may never have seen those of a colleague.
    /// </summary>
    public async Steps<bool> HasOtherWallsThere()
    {
        if (this is not { SelectedProject: { } project, SelectedRoom: { } room })
            return false;
        var there = SavedWork.RoomOf(await new ProjectRequest(project.Id).Read(), room.Id, room.CreateDate);
        return there is not null && DesignMark.OfWalls(there) != DesignMark.OfWalls(room);
    }

    /// <summary>Publishes the saved design. Tells whether the backend has taken it.</summary>
    /// <param name="title">How the showcase is called; the design keeps its own name.</param>
    public async Steps<bool> CreateShowCase(string title = NoTitle)
    {
        var request = QVSConnectionPool.GenerateJsonRequest(
            QVS_URL.baseURL + QVS_URL.CREATE_SHOWCASE_FROM_DESIGN,
            new SceneCreate { RoomDesignId = SelectedDesign?.Id ?? 0, Title = title }.ToJSON()
        );
        await request;
        if (request.Failed)
            Log.Warning($"request error: {request.Error}");
        return !request.Failed;
    }

    /// <summary>The designer finds the packages read already.</summary>
    IEnumerator Hold(ShowcaseRequest arrived)
    {
        var before = Designer;
        try
        {
            while (Designer is null || Designer == before)
                yield return null;
            while (Designer is { IsOpen: false })
                yield return null;
        }
        finally
        {
            arrived.Release();
        }
    }
}
