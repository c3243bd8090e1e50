using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.RoomPlan;

namespace Venmora;

public sealed partial class RoomRepository
{
    /// <summary>Puts up the walls of the chosen room.</summary>
    public void LoadRoom()
    {
        if (Repository.SelectedRoom is not { } room)
            return;
        LoadRoom(room.WallsToVector());
        // A room that has too few corners is drawn anew.
        if (Repository.AppBuilder is { building: false })
            HidePlan();
    }

    public void LoadRoom(List<Vector3> corners)
    {
        if (Repository.AppBuilder is not { } plan)
            return;
        plan.Apartment.SetCorners(corners);
        plan.UpdateWallsOn3DScene();
    }

    /// <summary>The same for the designer that has no free plans.</summary>
    public void LoadRoom_Basic(List<Vector3> corners)
    {
        if (Repository.AppBuilder is not { } plan)
            return;
        plan.Apartment.SetCorners(corners);
        plan.UpdateWallsOn3DScene_Basic();
    }

    public void LoadSelectedRoom() => LoadRoom([.. RoomShapes.Hall]);

    public void LoadRoomT() => LoadRoom([.. RoomShapes.T]);

    // Lengths come as people typed them, in centimetres.
    public void ChangeRectengularRoom(string a, string b)
    {
        HidePlan();
        ChangeRectengularRoom_Basic(a, b);
    }

    public void ChangeRectengularRoom_Basic(string a, string b) => LoadRoom_Basic(RoomShapes.Rectangle(Metres(a), Metres(b)));

    public void ChangeLRoom(string a, string b, string c, string d, bool mirror)
    {
        HidePlan();
        LoadRoom(RoomShapes.L(Metres(a), Metres(b), Metres(c), Metres(d), mirror));
    }

    public void ChangeLRoom_Basic(string a, string b, string c, string d, bool mirror) =>
        LoadRoom_Basic(RoomShapes.L(Metres(a), Metres(b), Metres(c), Metres(d), mirror));

    static float Metres(string centimetres) => Numbers.ReadFloat(centimetres) / 100;

    void HidePlan()
    {
        if (Repository.AppBuilder is { } plan)
            plan.Object.Shown = false;
    }

    /// <summary>For those who look for a fault: writes down the room's corners.</summary>
    public void SaveRoomGeometry()
    {
        if (Repository.AppBuilder?.Apartment is { } room)
            Log.Info($"The room's corners: {string.Join("; ", room.Corners)}");
    }
}
