using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Where the user is, the way back, what concerns the whole design, and the switch between plan and room.</summary>
public sealed class TopBar : Component
{
    const float LeastNames = 200, Narrowest = 900;
    const int ShortName = 12;

    /// <summary>What a small window has no room for, and what says it there instead.</summary>
    readonly List<(SceneObject Words, Tooltip Tip)> labels = [];
    readonly SpokenText way;
    readonly SceneObject projectName, roomName, designName, slash, slash2, size;
    WindowShape shape;

    /// <param name="state">What is to be said of the design, beside its name.</param>
    public TopBar(Action leave, SceneObject area, SceneObject state, params ReadOnlySpan<SceneObject> tools)
    {
        foreach (var tool in tools)
            if (tool.Get<Button>() is { Kind: ButtonKind.Secondary } && tool.Child("Text") is { } words) labels.Add((words, tool.Add(new Tooltip())));
        Switch = Ui.Segments("SwitchDesignMode", place => Switched?.Invoke(place), 0, "Plan", "3B");
        foreach (var (part, icon) in Switch.Children.Zip((string[])["plan", "cube"]))
        {
            part.Children.Add(Ui.Icon(icon, 18));
            part.Children[^1].Index = 0;
        }
        Switch.Children[0].Says("Plan", "Plan");
        Switch.Children[1].Says("3B", "3D");
        projectName = Ui.Label("ProjectName", "", colour: Palette.Ink2);
        slash = Ui.Label("Slash", "/", colour: Palette.Ink3);
        roomName = Ui.Label("RoomName", "", colour: Palette.Ink2);
        slash2 = Ui.Label("Slash", "/", colour: Palette.Ink3);
        designName = Ui.Label("DesignName", "", TextStyle.Body.Strong);
        size = Ui.Row("Size", 0, area);
        // Only long names become shorter.
        foreach (var part in (SceneObject[])[slash, slash2, size, state]) part.Rect.Firm = true;
        var back = Ui.IconButton("CloseDesigner", "back", "", leave).Says("Ana sayfaya dön", "Back to the home");
        way = back.Need<SpokenText>();
        var edge = new SceneObject("Edge", new Image { Colour = Palette.Line })
        {
            Rect = { Free = true, AnchorMin = new(0, 0), AnchorMax = new(1, 0), Pivot = new(0.5f, 0), Height = 1 }
        };
        _ = new SceneObject("TopBar", this, new Image { Colour = Palette.Surface, Catches = true }, new Sides { Padding = (12, 0), Spacing = 8 }, new AdjustScreen { Arrange = Show })
        {
            Rect = { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1) },
            Children =
            {
                new SceneObject("Design", new Row { Spacing = 8 })
                {
                    Rect = { MinWidth = LeastNames },
                    Children =
                    {
                        back,
                        projectName, slash, roomName, slash2, designName, size, state
                    }
                },
                Switch, new SceneObject("RoomPanel", new Row { Spacing = 8 }).With(tools), edge
            }
        };
        Object.Rect.SizeChanged += () => Show(shape);
        Name("", "");
    }

    /// <summary>Its two places are the plan and the room in 3D.</summary>
    public SceneObject Switch { get; }
    public Toggle ToPlan => Switch.Children[0].Need<Toggle>();
    public Toggle ToRoom => Switch.Children[1].Need<Toggle>();

    /// <summary>The user wants to see the plan, 0, or the room, 1.</summary>
    public event Action<int>? Switched;

    /// <summary>Where the way out leads, as its words say.</summary>
    public bool LeadsToProject
    {
        set => way.Change(-1, value ? "Projeye dön" : "Ana sayfaya dön", value ? "Back to the project" : "Back to the home");
    }

    /// <summary>Names that are missing leave no gap, and the same one is not said twice. A small window shows the last one only.</summary>
    public void Name(string project, string room, string design = "")
    {
        if (string.Equals(room, design, StringComparison.CurrentCultureIgnoreCase)) room = "";
        foreach (var (label, name) in ((SceneObject, string)[])[(projectName, project), (roomName, room), (designName, design)])
            (label.Need<Text>().Content, label.Rect.Firm) = (name, name.Length <= ShortName);
        Show(shape);
    }

    void Show(WindowShape shape)
    {
        this.shape = shape;
        var narrow = shape != WindowShape.Wide;
        SceneObject[] names = [.. ((SceneObject[])[projectName, roomName, designName]).Where(name => name.Need<Text>().Content.Length > 0)];
        foreach (var name in (SceneObject[])[projectName, roomName, designName]) name.Shown = names.Contains(name) && (!narrow || name == names[^1]);
        slash.Shown = projectName.Shown && (roomName.Shown || designName.Shown);
        slash2.Shown = roomName.Shown && designName.Shown;
        // How large the room is stands on its plan too.
        var narrowest = shape == WindowShape.Tall || Object.Rect.Size.X < Narrowest;
        size.Shown = !narrowest || names.Length == 0;
        foreach (var part in Switch.Children) part.Children[0].Shown = !narrowest;
        foreach (var (words, tip) in labels) (words.Shown, tip.Enabled) = (!narrow, narrow);
    }
}
