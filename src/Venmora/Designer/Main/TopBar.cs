using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Where the user is, the way back, what concerns the whole design, and the switch between plan and room.</summary>
public sealed class TopBar : Component
{
    readonly SceneObject projectName, roomName, slash;

    public TopBar(Action leave, SceneObject area, params ReadOnlySpan<SceneObject> tools)
    {
        Switch = Ui.Segments("SwitchDesignMode", place => Switched?.Invoke(place), 0, "Plan", "3B");
        foreach (var (part, icon) in Switch.Children.Zip((string[])["plan", "cube"]))
        {
            part.Children.Add(Ui.Icon(icon, 18));
            part.Children[^1].Index = 0;
        }
        Switch.Children[1].Says("3B", "3D");
        Switch.Rect.Free = true;
        Switch.Rect.Pin(0.5f, 0.5f);
        projectName = Ui.Label("ProjectName", "", colour: Palette.Ink2);
        slash = Ui.Label("Slash", "/", colour: Palette.Ink3);
        roomName = Ui.Label("RoomName", "", TextStyle.Body.Strong);
        var edge = new SceneObject("Edge", new Image { Colour = Palette.Line })
        {
            Rect = { Free = true, AnchorMin = new(0, 0), AnchorMax = new(1, 0), Pivot = new(0.5f, 0), Height = 1 }
        };
        _ = new SceneObject("TopBar", this, new Image { Colour = Palette.Surface, Catches = true }, new Row { Padding = (12, 0), Spacing = 8 })
        {
            Rect = { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1) },
            Children =
            {
                Ui.IconButton("CloseDesigner", "back", "", leave).Says("Projelere dön", "Back to the projects"),
                projectName, slash, roomName, area, Ui.Space(), new SceneObject("RoomPanel", new Row { Spacing = 8 }).With(tools), Switch, edge
            }
        };
        Name("", "");
    }

    /// <summary>Its two places are the plan and the room in 3D.</summary>
    public SceneObject Switch { get; }
    public Toggle ToPlan => Switch.Children[0].Need<Toggle>();
    public Toggle ToRoom => Switch.Children[1].Need<Toggle>();

    /// <summary>The user wants to see the plan, 0, or the room, 1.</summary>
    public event Action<int>? Switched;

    /// <summary>Names that are missing leave no gap.</summary>
    public void Name(string project, string room)
    {
        (projectName.Need<Text>().Content, roomName.Need<Text>().Content) = (project, room);
        (projectName.Shown, roomName.Shown) = (project.Length > 0, room.Length > 0);
        slash.Shown = projectName.Shown && roomName.Shown;
    }
}
