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
    public const string SceneName = "Non_AR_Venmora";

    readonly SceneObject focus = new("FocusCameraHere") { LocalPosition = new Vector3(3.5f, -3, 0) };
    readonly SceneObject room = RoomObjects.Make();
    readonly TBOrbit orbit;
    readonly GUIScript gui;
    readonly KitchenController kitchen = new();
    readonly CatalogActivationSystem catalog = new();
    readonly BasicProController layouts = new();
    readonly AppartmentGUIScript modes = new();
    readonly AppBuilder plan;

    DesignerSceneTree()
    {
        orbit = new TBOrbit { target = focus, initialDistance = 25, maxDistance = 100, allowPanning = true };
        gui = new GUIScript { orbitScript = orbit };
        plan = new AppBuilder { Apartment = room.Need<Appartment>() };
    }

    public static IEnumerable<SceneObject> Make() => new DesignerSceneTree().Objects();

    IEnumerable<SceneObject> Objects()
    {
        yield return new SceneObject("SCRIPTS", gui, kitchen, catalog, layouts);
        yield return new SceneObject("SceneObjects", new TouchControl(), new ScreenPicker())
        {
            Children =
            {
                new SceneObject("OutsidedObjectDetector") { Tag = "OutsidedObjectDetector" }.Hidden(),
                new SceneObject("StartScene") { Tag = "Scene", LocalPosition = new Vector3(0, -3, 0), LocalScale = new Vector3(5), Children = { room } }
            }
        };
        yield return new SceneObject("ApplicationHistory");
        yield return new SceneObject("CatalogBus") { Children = { new SceneObject("CatalogCanvas").Hidden() } };
        yield return new SceneObject("TextureManager");
        yield return new SceneObject("EventSystem", new GestureManager());
        yield return focus;
        yield return new SceneObject("Main Camera", new Camera { FieldOfView = 60 }, orbit, new ObjectGestures())
        {
            LocalPosition = new Vector3(0, 10, -24),
            LocalAngles = new Vector3(13.9f, 0, 0),
            Children = { new SceneObject("FlyCamera", new Camera()).Hidden() }
        };
        yield return new SceneObject("Light", new Sun()) { LocalAngles = new Vector3(50, -30, 0) };
        yield return new SceneObject("Sky", new SkyLight());
        yield return Interface();
    }

    /// <summary>Later children lie above earlier ones.</summary>
    SceneObject Interface() => new SceneObject("InGameUI", new Canvas(), modes)
        .With(Closed("BackgroundImage"), RoomTools(), Plan(), TopBar(), Library())
        .With([.. WorkPanels(), .. Messages()]);

    static SceneObject Closed(string name, params ReadOnlySpan<SceneObject> children) => new SceneObject(name).With(children).Hidden();
}
