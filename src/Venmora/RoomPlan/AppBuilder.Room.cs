using System.Globalization;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.RoomPlan;

public sealed partial class AppBuilder
{
    /// <summary>Plans are free; otherwise all their angles are right ones.</summary>
    static bool IsPro => Repository.CurrentOrNone is not { isPro: false };

    /// <summary>Why no room can be built from the closed plan.</summary>
    public PlanFault Fault { get; private set; }

    /// <summary>The plan's area in square metres; 0 while it is open.</summary>
    public float Area { get; private set; }

    /// <summary>Works out what the closed plan encloses.</summary>
    public void generate()
    {
        var corners = Corners;
        Fault = PlanCheck.Of(corners);
        CalculateArea(corners);
        Change();
    }

    /// <param name="metres">The room's height once it is built from the plan.</param>
    public void SetHeight(float metres)
    {
        Apartment.height = metres;
        Change();
    }

    public void CalculateArea(IReadOnlyList<Vector2> corners)
    {
        Area = AreaOf(corners.Select(corner => new Vector3(corner.X, 0, corner.Y) / 100));
        AreaChanged?.Invoke(Area);
    }

    /// <summary>
    /// The square metres between corners, of which only counts what is stored: a room is as large when it is opened again.
    /// </summary>
    public static float AreaOf(IEnumerable<Vector3> corners) =>
        Math.Abs(BuildInsideApp.Area([.. corners.Select(corner => Thousandths.Of(corner).xz())]));

    // Calculating leaves the last binary digits off, which must not decide how a half is rounded.
    public static string AreaText(float squareMetres) =>
        Math.Round((decimal)squareMetres, 4).ToString("0.00", CultureInfo.CurrentCulture) + " m²";

    float? oldHeight;

    /// <summary>While a plan is drawn in a room that stood, this one can come back.</summary>
    public bool HasOldRoom => building && Apartment.Corners.Count > 2;

    /// <summary>The room stands again as it did before the plan was opened, with what hung on its walls, and the paper shows it.</summary>
    public void ReturnToOldRoom()
    {
        if (!HasOldRoom)
            return;
        if (Apartment.walls3D is null)
            Apartment.height = oldHeight ?? Apartment.height;
        UpdateWallsOn3DScene_Basic();
    }

    /// <summary>
    /// What "3D" means on the plan. On empty paper the old room is meant; a plan that no room can be built from stays where it is.
    /// </summary>
    public void EnterRoom()
    {
        if (Walls.Count == 0)
            ReturnToOldRoom();
        if (IsPro)
        {
            CreateApp();
            return;
        }
        CreateApp_Basic();
        if (!building && Fault == PlanFault.None)
            OpenScene();
    }

    /// <summary>Builds the room from the closed plan and shows it in 3D.</summary>
    public void CreateApp()
    {
        if (BuildRoom())
            OpenRoom();
    }

    void OpenRoom()
    {
        Object.Shown = false;
        OpenScene();
    }

    /// <summary>Builds the room and leaves the plan where it is.</summary>
    public void CreateApp_Basic() => BuildRoom();

    bool BuildRoom()
    {
        if (building)
        {
            if (Object.ShownInTree)
                Refuse("Lütfen oda çizimini tamamlayınız.", "Please complete the room drawing.", canReturn: HasOldRoom);
            return false;
        }
        switch (Fault)
        {
            case PlanFault.Crossing:
                Refuse(
                    "Duvarlar birbirini kesiyor. Köşeleri ayırıp tekrar deneyin.",
                    "Walls cross each other. Move the corners apart and try again."
                );
                return false;
            case PlanFault.Flat:
                Refuse(
                    "Duvarların arasında alan yok. Bir köşeyi dışarı çekin.",
                    "There is no space between the walls. Pull a corner outwards."
                );
                return false;
        }
        // Of a plan that was drawn anew the room knows no wall.
        TakeCorners(Walls.Exists(known.Contains) ? Apartment.Reshape : Replace);
        return true;
    }

    /// <summary>The walls that the room has, wherever they have been moved on the paper since.</summary>
    Wall[] known = [];

    void Replace(List<Vector3> corners) => Apartment.wallSet = corners;

    void TakeCorners(Action<List<Vector3>> build)
    {
        build([.. Walls.Select(wall => new Vector3(wall.position.X / 100, 0, wall.position.Y / 100))]);
        known = [.. Walls];
        Built?.Invoke();
    }

    /// <summary>Builds the room from other corners. The plan follows when it is opened.</summary>
    public void Rebuild(List<Vector3> corners)
    {
        Apartment.wallSet = corners;
        CalculateArea([.. corners.Select(corner => corner.xz() * 100)]);
        Built?.Invoke();
    }

    void Refuse(string turkish, string english, bool canReturn = false) =>
        Object.World!.Interface.Toast(
            Texts.Of(turkish, english),
            "warning",
            error: true,
            action: canReturn ? Texts.Of("Eski odaya dön", "Back to the old room") : "",
            act: ReturnToOldRoom,
            owner: Object
        );

    /// <summary>Takes the room's corners back into the plan.</summary>
    public void EditAppartment()
    {
        var corners = Apartment.Corners;
        if (corners.Count < 3)
        {
            StartNew();
            return;
        }
        Object.Shown = true;
        building = false;
        DeleteAllWalls();
        ClosingAt = null;
        closed = [];
        foreach (var corner in corners)
        {
            var wall = NewWall();
            if (Walls.Count == 0)
                wall.Begin(OnPlan(corner));
            wall.ToThePlace(OnPlan(corners[(Walls.Count + 1) % corners.Count]), perpendicular: false);
            Walls.Add(wall);
        }
        Walls[0].prev = Walls[^1];
        known = [.. Walls];
        generate();
    }

    static Vector2 OnPlan(Vector3 corner) => Wall.Tidy(corner.xz() * 100);

    /// <summary>
    /// Builds the room and its plan anew from the room's corners. A stored room is shown as it is, even where its walls cross.
    /// </summary>
    public void UpdateWallsOn3DScene()
    {
        UpdateWallsOn3DScene_Basic();
        if (!building)
            OpenRoom();
    }

    public void UpdateWallsOn3DScene_Basic()
    {
        EditAppartment();
        if (!building)
            TakeCorners(Replace);
        ShowAll();
    }

    /// <summary>Goes from the plan to the room.</summary>
    public void OpenScene() => Opened?.Invoke();
}
