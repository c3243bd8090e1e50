using System.Numerics;
using Engine;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>What lies over every showroom: "SceneCanvas", kept from one to the next.</summary>
public sealed partial class SceneUserInterface : Component
{
    /// <summary>
    /// Degrees from top to bottom that let one see enough of a room in a tall window, and in the part that the panel leaves of it.
    /// </summary>
    const float TallView = 74,
        PartView = 60;

    /// <summary>The part of a tall window that the panel takes.</summary>
    const float Sheet = 0.46f;

    /// <summary>The width that the locations and the stick need side by side.</summary>
    const float BesideLocations = 760;

    /// <summary>The width in which the way out has its name beside the other ways, and how much of it that takes.</summary>
    const float WithNamedWayOut = 640,
        NamedWayOut = 220;

    /// <summary>In less there is only room for the ways out and the stick.</summary>
    const float LeastForAll = 400;

    static SceneUserInterface? instance;

    readonly SceneObject locations = Ui.Bar("Locations").Hidden(),
        room = new("Room"),
        screen;
    float builtView;
    RoomWalk? walk;
    Action? leave;
    SceneObject? stick;

    public SceneUserInterface()
    {
        static SceneObject Frame(SceneObject button) =>
            new(
                "Frame",
                new Image
                {
                    Colour = Palette.Surface,
                    Radius = 10,
                    Elevation = 2,
                },
                new Row()
            )
            {
                Children = { button },
            };
        (rooms, settings) = (new OtherRooms(OpenSceneList, CloseSceneList), new ViewSettings(CloseSettingsPanelLandscape));
        var hearts = Ui.Button("FavoriteListButton", "", ButtonKind.Quiet, "heart", ShowHearts, Ui.Large);
        hearts.Add(new Tooltip());
        hearts.Add(new CountsHearts());
        menuButton = Ui.IconButton("GameMenuButton", "menu", " ", OpenGameMenu, Ui.Large).Says("Menü", "Menu");
        var others = Frame(rooms.Button);
        // The room's name becomes shorter before the ways out lie over each other.
        others.Rect.Yields = rooms.Button.Rect.Yields = true;
        Corner = new SceneObject("Corner", new Row { Spacing = 8 }) { Children = { others, Frame(hearts), Frame(menuButton) } };
        Corner.Rect.Pin(1, 1, -16, -16);
        locations.Rect.Pin(0.5f, 0, 0, 24);
        BackButton = new SceneObject(
            "Back",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 10,
                Elevation = 2,
            },
            new Row(),
            new ClosesOnEscape { Close = Go }
        )
        {
            Children =
            {
                Ui.Button("BackButton", "", ButtonKind.Quiet, "back", Go, Ui.Large).Says("Showroom'dan çık", "Leave the showroom"),
            },
        };
        BackButton.Children[0].Add(new Tooltip());
        BackButton.Rect.Pin(0, 1, 16, -16);
        settings.Object.Rect.Pin(1, 1, -16, -76);
        settings.Frames.Rect.Pin(0, 1, 16, -80);
        room.With(BackButton, settings.Frames, Corner, locations, rooms.Object, settings.Object).Filling();
        Dressing = new SurfaceDressing(this);
        panel = new SurfacePanel(this);
        Dressing.Changed += panel.Follow;
        Dressing.Dressed += _ => CloseLeftPanel();
        points = new RoomPoints(this);
        var marks = new SceneObject("Points", points) { Rect = { FixedDirection = true } }.Filling();
        Things = new TextureManager(this);
        Pointer.Missed += ClosePopups;
        var beside = new SceneObject("Beside") { Rect = { FixedDirection = true }, Children = { Things.Object } }.Filling();
        screen = new SceneObject("Screen", Pointer, new TapRecogniser()).With(marks, room, beside, panel.Object).Filling().Hidden();
        screen.Add(new AdjustScreen { BySize = true, Arrange = _ => Arrange() });
    }

    /// <summary>The row at the upper right edge, for tools of the whole room.</summary>
    public SceneObject Corner { get; }

    public SceneObject BackButton { get; }

    /// <summary>The visitor's eyes.</summary>
    public SceneObject? PlayerObject => walk?.Walker.Object.OrNone();

    /// <summary>The markers of the room's locations.</summary>
    public IReadOnlyList<SceneObject> LocationObjects { get; private set; } = [];

    public static SceneObject Make()
    {
        var made = new SceneUserInterface();
        return new SceneObject("SceneCanvas", new Canvas(), made).With(made.screen);
    }

    public static bool Exists() => instance.OrNone() is not null;

    public static SceneUserInterface Instance() =>
        instance.OrNone()
        ?? throw new InvalidOperationException(
            "The main-thread dispatcher was not found. Add the main-thread executor's template object, \"SceneCanvas\", to the scene."
        );

    protected override void OnCreated() => Object.World!.KeepOnly(this, ref instance);

    /// <summary>Takes in the showroom that has just loaded.</summary>
    /// <param name="leave">Takes the visitor back to where he came from.</param>
    internal void Arrive(SceneObject camera, Action leave)
    {
        (this.leave, builtView) = (leave, camera.Need<Camera>().FieldOfView);
        walk = new RoomWalk(Object.World!, camera);
        camera.Add(new MessagesInRoom());
        stick = new SceneObject("WalkMovementStick", new WalkStick { Walker = walk.Walker }) { Rect = { Width = 112, Height = 112 } };
        room.Children.Add(stick);
        stick.Index = 0;
        InstantiateLocationButtons();
        Run(rooms.SayWhere());
        settings.ApplyToRoom();
        screen.Shown = true;
        Arrange();
        if (favouritesWanted)
            Run(OpenWantedFavourites());
    }

    /// <summary>Another kind of scene has loaded.</summary>
    internal void Leave()
    {
        MainScript.mainScriptInstance?.CloseGameMenu();
        screen.Shown = panel.Object.Shown = false;
        Dressing.Cancel();
        points.Clear();
        ClosePopups();
        Things.Forget();
        panel.Forget();
        highlight?.Stop();
        form?.Destroy();
        TextureChangers.Clear();
        activeMaterialChanger = null;
        stick?.Destroy();
        (walk, stick, LocationObjects) = (null, null, []);
    }

    /// <summary>Makes a button for each location.</summary>
    public void InstantiateLocationButtons()
    {
        foreach (var old in locations.Children.ToArray())
            old.Destroy();
        var points = Object.World!.All<LocationPoint>().ToArray();
        LocationObjects = [.. points.Select(point => point.Object)];
        foreach (var point in points)
            locations.Children.Add(LocationProperties.Make(this, point));
        locations.Shown = points.Length > 0;
    }

    /// <summary>
    /// The nearest place at which something of this size is not hidden by the locations; both count from the window's lower left.
    /// </summary>
    internal Vector2 AboveLocations(Vector2 middle, float width, float height)
    {
        if (!locations.Shown)
            return middle;
        var ui = Object.World!.Interface;
        var (corner, size) = ui.PlaceOf(locations);
        var lowest = ui.Size.Y - corner.Y + height / 2 + 4;
        return Math.Abs(middle.X - corner.X - size.X / 2) > (size.X + width) / 2 ? middle : middle with { Y = Math.Max(middle.Y, lowest) };
    }

    /// <summary>The nearest place above or beside the stick at which it does not hide a point of this size.</summary>
    internal Vector2 BesideStick(Vector2 middle, float size)
    {
        if (stick is not { Shown: true })
            return middle;
        var ui = Object.World!.Interface;
        var (corner, own) = ui.PlaceOf(stick);
        var centre = new Vector2(corner.X + own.X / 2, ui.Size.Y - corner.Y - own.Y / 2);
        var (away, least) = (middle - centre, (own.X + size) / 2 + 4);
        if (away.Length() >= least)
            return middle;
        // The window ends below it, and at its side.
        var way = new Vector2(ui.IsMirrored(stick) ? Math.Max(away.X, 0) : Math.Min(away.X, 0), Math.Max(away.Y, 0));
        return centre + (way == Vector2.Zero ? Vector2.UnitY : Vector2.Normalize(way)) * least;
    }

    /// <summary>Takes the visitor to a marker, and lets him look the way it does.</summary>
    public void StandAt(SceneObject marker)
    {
        if (PlayerObject is not { } player)
            return;
        (player.Position, player.WorldAngles) = (marker.Position, marker.WorldAngles);
    }

    void Go() => leave?.Invoke();

    void Arrange()
    {
        if (!HasObject || Object.World is not { } world)
            return;
        // The window may have become too narrow.
        if (LeftPanelOpened && !HasRoomForBoth)
            CloseSettingsPanelLandscape();
        var tall = world.Interface.Shape == WindowShape.Tall;
        var sheet = tall && LeftPanelOpened;
        const float margin = SurfacePanel.Margin,
            corner = SurfacePanel.Corner;
        if (PlayerObject?.Get<Camera>() is { } eyes)
        {
            // Below the sheet nobody sees the room, so it is shown above.
            eyes.Viewport = sheet
                ? new Vector4(0, Sheet - corner / world.Interface.Size.Y, 1, 1 - Sheet + corner / world.Interface.Size.Y)
                : new Vector4(0, 0, 1, 1);
            eyes.FieldOfView = tall ? Math.Max(builtView, sheet ? PartView : TallView) : builtView;
        }
        // Its lower corners lie below the window.
        var place = panel.Object.Rect.Fill(bottom: -corner);
        panel.Object.Need<Column>().Padding = new Insets(0, 0, 0, tall ? corner : 0);
        if (tall)
            place.AnchorMax = new Vector2(1, Sheet);
        else
        {
            place.AnchorMax = Vector2.UnitY;
            place.Pivot = new Vector2(0, 0.5f);
            place.Position = new Vector2(margin, 0);
            place.RelativeSize = new Vector2(SurfacePanel.Width, -2 * margin);
        }
        var taken = LeftPanelOpened && !tall ? SurfacePanel.Width + margin : 0;
        room.Rect.Fill(left: taken);
        var free = world.Interface.Size.X - taken;
        rooms.Arrange(free - 2 * margin);
        ArrangeWays(free);
        locations.Shown = LocationObjects.Count > 0 && !sheet && free >= LeastForAll;
        locations.Rect.MaxWidth = free - margin;
        // Messages stand above the locations.
        if (locations.Shown)
            world.Interface.MessagePlace = new Vector2(taken / 2, 84);
        else
            world.Interface.UseUsualMessagePlace();
        if (stick is null)
            return;
        stick.Shown = !sheet && walk is { Walker.Enabled: true };
        // Beside the panel of a narrow window, the stick stands above the locations.
        stick.Rect.Pin(1, 0, -16, free < BesideLocations && locations.Shown ? 92 : 16);
    }

    void ArrangeWays(float free)
    {
        const float spacing = 8;
        var (named, back) = (free >= WithNamedWayOut, BackButton.Children[0]);
        back.Child("Text")!.Shown = named;
        back.Need<Tooltip>().Enabled = !named;
        Corner.Children[0].Shown = free >= LeastForAll;
        Corner.Rect.MaxWidth = free - 2 * SurfacePanel.Margin - spacing - (named ? NamedWayOut : Ui.Large);
    }

    /// <summary>Gives their usual place back before the next scene chooses one.</summary>
    sealed class MessagesInRoom : Component
    {
        protected override void OnDisabled() => Object.World?.Interface.UseUsualMessagePlace();
    }
}
