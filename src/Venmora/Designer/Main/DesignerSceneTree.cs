using System.Numerics;
using Engine;
using Venmora.Catalog;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// The designer's scene: the components that drive it, the room, the cameras and the interface. Others find these objects by their names,
/// so names stay. Panels whose tools do not exist yet are there and closed.
/// </summary>
sealed partial class DesignerSceneTree
{
    public const string SceneName = SceneNames.Designer;

    readonly SceneObject focus = new("FocusCameraHere") { LocalPosition = new Vector3(3.5f, RoomSpace.Floor, 0) };
    readonly SceneObject room = RoomObjects.Make();
    readonly SceneObject switcher, paper;
    readonly RoomLight light = new();
    readonly ProductCollisions collisions = new();
    readonly TBOrbit orbit;
    readonly GUIScript gui;
    readonly KitchenController kitchen = new();
    readonly CatalogActivationSystem catalog = new();
    readonly BasicProController layouts = new();
    readonly AppartmentGUIScript modes;
    readonly AppBuilder plan;
    readonly ScaleChange templates;
    readonly FlyCamera walker = new() { Enabled = false };

    DesignerSceneTree()
    {
        orbit = new TBOrbit { target = focus, initialDistance = 25, maxDistance = 100, maxPitch = 90, allowPanning = true };
        switcher = Ui.Segments("SwitchDesignMode", Switch, 0, "Plan", "3B");
        modes = new AppartmentGUIScript
        {
            _2DButton = switcher.Children[0].Need<Toggle>(), _3DButton = switcher.Children[1].Need<Toggle>(), basicProController = layouts
        };
        var view = new PlanView();
        paper = new SceneObject("Paper", new PlanPaper { View = view });
        plan = new AppBuilder(view) { Apartment = room.Need<Appartment>(), Paper = paper };
        gui = new GUIScript
        {
            orbitScript = orbit, Plan = plan, Room = plan.Apartment, Settings = new SettingsPanel(light, collisions)
        };
        plan.AreaChanged += kitchen.ShowArea;
        plan.Built += gui.ShowWallsAgain;
        plan.Opened += () =>
        {
            modes.ChangeMode(true);
            gui.ShowUsualView();
            gui.CloseRoomPanels();
        };
        paper.Need<PlanPaper>().Hand = plan.Hand;
        templates = new ScaleChange { Designer = gui, Modes = modes };
    }

    public static IEnumerable<SceneObject> Make() => new DesignerSceneTree().Objects();

    IEnumerable<SceneObject> Objects()
    {
        yield return new SceneObject("SCRIPTS", gui, kitchen, catalog, layouts, collisions, new OptionCache(gui.Settings));
        yield return new SceneObject("SceneObjects", new TouchControl(), new ScreenPicker())
        {
            Children =
            {
                new SceneObject("OutsidedObjectDetector") { Tag = "OutsidedObjectDetector" }.Hidden(),
                new SceneObject("StartScene") { Tag = "Scene", LocalPosition = new Vector3(0, RoomSpace.Floor, 0), LocalScale = new Vector3(RoomSpace.Metre), Children = { room } }
            }
        };
        yield return new SceneObject("ApplicationHistory");
        yield return new SceneObject("CatalogBus") { Children = { new SceneObject("CatalogCanvas").Hidden() } };
        yield return new SceneObject("TextureManager");
        yield return new SceneObject("EventSystem", new GestureManager());
        yield return focus;
        yield return new SceneObject("Main Camera", new Camera { FieldOfView = 60 }, orbit, new ObjectGestures(), templates, walker)
        {
            LocalPosition = new Vector3(0, 10, -24),
            LocalAngles = new Vector3(13.9f, 0, 0),
            Children = { new SceneObject("FlyCamera", new Camera()).Hidden() }
        };
        yield return new SceneObject("Light", light.Sun) { LocalAngles = new Vector3(50, -30, 0) };
        yield return new SceneObject("SecondLight", light.Fill) { LocalAngles = new Vector3(35, 150, 0) };
        yield return new SceneObject("Sky", light.Daylight);
        yield return Interface();
    }

    /// <summary>Later children lie above earlier ones.</summary>
    SceneObject Interface()
    {
        var canvas = new SceneObject("InGameUI", new Canvas(), modes)
            .With(Closed("BackgroundImage"), RoomTools(), Plan(), RoomCreatePanel(), BasicPanel(), RectangularRoom(), LRoom(), TopBar(), Library())
            .With([.. WorkPanels(), .. Messages()]);
        canvas.Add(new DesignerLayout { Plan = plan, TopBar = canvas.Child("TopBar")!, SidePanels = [gui.roomCreatePanel, gui.RectengularPanel, gui.LPanel, layouts.roomCreatePanel_Basic], Designer = gui, RoomTools = canvas.Child("RoomTools")! });
        return canvas;
    }

    void Switch(int chosen)
    {
        if (chosen == 0)
        {
            ShowPlan();
            return;
        }
        // A plan that no room can be built from stays where it is, and so does the switch.
        switcher.Children[0].Need<Toggle>().SetQuietly(true);
        if (Repository.CurrentOrNone is not { isPro: false }) plan.CreateApp();
        else
        {
            plan.CreateApp_Basic();
            if (plan is { building: false, Fault: PlanFault.None }) plan.OpenScene();
        }
    }

    void ShowPlan()
    {
        gui.FreeCameraModeDisable();
        if (gui.GridMode) gui.Activate3DWallMovement();
        modes.ChangeMode(false);
        plan.EditAppartment();
        plan.ShowAll();
    }

    static SceneObject Closed(string name, params ReadOnlySpan<SceneObject> children) => new SceneObject(name).With(children).Hidden();
}
