using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.RoomPlan;

namespace Venmora;

/// <summary>The open designer, as the session knows it.</summary>
public interface IOpenDesigner
{
    AppBuilder Plan { get; }

    /// <summary>What the session has chosen stands there.</summary>
    bool IsOpen { get; }

    /// <summary>Puts up the chosen design.</summary>
    IEnumerator LoadProject();

    /// <summary>
    /// Brings the records of a room or a design up to date with what stands there. Whoever holds the old ones keeps them as they were.
    /// </summary>
    void WriteWalls(CustomerRoomDTO room);
    void WriteDesign(RoomDesignDTO design);

    /// <summary>What the user sees of the room, for the design's cards; absent while nothing of it is shown.</summary>
    Texture? TakePicture();

    /// <summary>Gives the user's own pictures in the room a place on this device, so that records can name them.</summary>
    IEnumerator KeepPictures(DesignPictures pictures);

    /// <summary>The backend has one of them now.</summary>
    void PictureSent(string path, string sent);

    /// <summary>The photo behind the room with its record; absent when there is none.</summary>
    (AddDesignImageViewModel Record, byte[] File)? TakePhoto();

    /// <summary>Nothing is being placed or moved: what stands in the room stands there for good.</summary>
    bool IsSettled { get; }

    /// <summary>The design belongs to no project yet.</summary>
    void AskForProject();

    /// <summary>Saves what the user has changed since the last save. Tells whether there was anything.</summary>
    bool SaveChanges();

    /// <summary>Goes back to the projects.</summary>
    void Close();
}
