using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Where the user is, the way back, what concerns the whole design, and the switch between plan and room.</summary>
public sealed class TopBar : Component
{
    const float Edge = 12,
        Gap = 8,
        NarrowGap = 2,
        LeastNames = 200,
        ReadableName = 100,
        Narrowest = 900;
    const int ShortName = 12;

    /// <summary>What a small window has no room for, and what says it there instead.</summary>
    readonly List<(SceneObject Words, Tooltip Tip)> labels = [];
    readonly SpokenText way;
    readonly SceneObject projectName,
        roomName,
        designName,
        slash,
        slash2,
        size,
        design,
        panel,
        aside,
        more;
    readonly (SceneObject Words, Tooltip Tip) save;
    readonly SaveMark state;
    WindowShape shape;

    /// <param name="saving">The design's state stands beside its name, its button comes last.</param>
    /// <param name="first">Tools that are always in sight.</param>
    /// <param name="tools">Those that go into a menu where there is no room for them.</param>
    internal TopBar(Action leave, SceneObject area, DesignSaving saving, SceneObject[] first, params ReadOnlySpan<SceneObject> tools)
    {
        state = saving.Mark;
        var main = saving.Tool.Children[0];
        save = (main.Child("Text")!, main.Add(new Tooltip()));
        foreach (var tool in tools)
            if (tool.Child("Text") is { } words)
                labels.Add((words, tool.Get<Tooltip>() ?? tool.Add(new Tooltip())));
        Switch = Ui.Segments("SwitchDesignMode", place => Switched?.Invoke(place), 0, "Plan", "3B");
        Bars.Picture(Switch, "plan", "cube");
        Switch.Children[0].Says("Plan", "Plan");
        Switch.Children[1].Says("3B", "3D");
        projectName = Ui.Label("ProjectName", "", colour: Palette.Ink2);
        slash = Ui.Label("Slash", "/", colour: Palette.Ink3);
        roomName = Ui.Label("RoomName", "", colour: Palette.Ink2);
        slash2 = Ui.Label("Slash", "/", colour: Palette.Ink3);
        designName = Ui.Label("DesignName", "", TextStyle.Body.Strong);
        foreach (var name in (SceneObject[])[projectName, roomName, designName])
        {
            name.Add(new Tooltip());
            name.Need<Text>().Catches = true;
        }
        size = Ui.Row("Size", 0, area);
        // Only long names become shorter.
        foreach (var part in (SceneObject[])[slash, slash2, size, state.Object])
            part.Rect.Firm = true;
        var back = Ui.IconButton("CloseDesigner", "back", "", leave).Says("Tasarımdan çık", "Leave the design");
        way = back.Need<SpokenText>();
        var edge = new SceneObject("Edge", new Image { Colour = Palette.Line })
        {
            Rect =
            {
                Free = true,
                AnchorMin = new(0, 0),
                AnchorMax = new(1, 0),
                Pivot = new(0.5f, 0),
                Height = 1,
            },
        };
        aside = new SceneObject("Tools", new Row { Spacing = Gap }).With(tools);
        more = Ui.IconButton("MoreTools", "more", "", OpenMore).Says("Diğer araçlar", "More tools").Hidden();
        _ = new SceneObject(
            "TopBar",
            this,
            new Image { Colour = Palette.Surface, Catches = true },
            new Sides { Padding = (Edge, 0), Spacing = Gap },
            new AdjustScreen { Arrange = Show }
        )
        {
            Rect =
            {
                AnchorMin = new(0, 1),
                AnchorMax = new(1, 1),
                Pivot = new(0.5f, 1),
            },
            Children =
            {
                new SceneObject("Design", new Row { Spacing = 8 })
                {
                    Rect = { MinWidth = LeastNames },
                    Children = { back, projectName, slash, roomName, slash2, designName, size, state.Object },
                }.Keep(out design),
                Switch,
                (panel = new SceneObject("RoomPanel", new Row { Spacing = Gap }).With([.. first, aside, more, saving.Tool])),
                edge,
            },
        };
        foreach (var part in (SceneObject[])[Object, Switch, panel])
            part.Rect.SizeChanged += () => Show(shape);
        state.Told += () => Show(shape);
        Name("", "");
    }

    /// <summary>Its two places are the plan and the room in 3D.</summary>
    public SceneObject Switch { get; }
    public Toggle ToPlan => Switch.Children[0].Need<Toggle>();
    public Toggle ToRoom => Switch.Children[1].Need<Toggle>();

    /// <summary>The user wants to see the plan, 0, or the room, 1.</summary>
    public event Action<int>? Switched;

    /// <summary>
    /// The way out says so where it leads to the design's project. Otherwise it leads to whichever page the design was chosen on.
    /// </summary>
    public bool LeadsToProject
    {
        set => way.Change(-1, value ? "Projeye dön" : "Tasarımdan çık", value ? "Back to the project" : "Leave the design");
    }

    /// <summary>Names that are missing leave no gap, and the same one is not said twice. A small window shows the last one only.</summary>
    public void Name(string project, string room, string design = "")
    {
        if (string.Equals(room, design, StringComparison.CurrentCultureIgnoreCase))
            room = "";
        foreach (var (label, name) in ((SceneObject, string)[])[(projectName, project), (roomName, room), (designName, design)])
            (label.Need<Text>().Content, label.Rect.Firm) = (name, name.Length <= ShortName);
        Show(shape);
    }

    void Show(WindowShape shape)
    {
        this.shape = shape;
        var narrow = shape != WindowShape.Wide;
        SceneObject[] names = [.. ((SceneObject[])[projectName, roomName, designName]).Where(name => name.Need<Text>().Content.Length > 0)];
        foreach (var name in (SceneObject[])[projectName, roomName, designName])
        {
            name.Shown = names.Contains(name) && (!narrow || name == names[^1]);
            name.Need<Tooltip>().Text = string.Join(" / ", names.Select(part => part.Need<Text>().Content));
        }
        slash.Shown = projectName.Shown && (roomName.Shown || designName.Shown);
        slash2.Shown = roomName.Shown && designName.Shown;
        // How large the room is stands on its plan too.
        var narrowest = shape == WindowShape.Tall || Object.Rect.Size.X < Narrowest;
        size.Shown = !narrowest || names.Length == 0;
        foreach (var (words, tip) in labels)
            (words.Shown, tip.Enabled) = (!narrow, narrow);
        // What gives way to the names, one after the other: what was saved, the words of the last button, those of the switch, some tools.
        for (var gone = 0; gone <= 4 && (gone == 0 || LacksRoomFor(names)); gone++)
        {
            state.Brief = gone > 0;
            panel.Need<Row>().Spacing = aside.Need<Row>().Spacing = gone > 0 ? NarrowGap : Gap;
            (save.Words.Shown, save.Tip.Enabled) = (gone < 2, gone >= 2);
            Bars.ShowParts(Switch, words: gone < 3, pictures: !narrowest || gone >= 3);
            (aside.Shown, more.Shown) = (gone < 4, gone == 4);
        }
    }

    /// <summary>What stands beside the names would leave too little of them, or lie over them.</summary>
    bool LacksRoomFor(SceneObject[] names)
    {
        var wanted = 2 * (Edge + Gap);
        foreach (var part in (SceneObject[])[design, Switch, panel])
            wanted += part.Need<Row>().WantedWidth();
        foreach (var name in names)
            if (name.Shown && name.Need<Text>() is IMeasured words)
                wanted -= Math.Max(0, words.WantedWidth() - ReadableName);
        return Object.Rect.Size.X > 0 && wanted > Object.Rect.Size.X;
    }

    void OpenMore()
    {
        var ui = Object.World!.Interface;
        ui.OpenMenu(
            more,
            [
                .. aside
                    .Children.Where(tool => tool.Shown)
                    .Select(tool => new MenuItem(tool.Need<Tooltip>().Text, () => ui.Click(tool))
                    {
                        Icon = tool.FirstBelow<Icon>(hiddenToo: true)!.Name,
                        Interactable = tool.Need<Button>().Interactable,
                    }),
            ]
        );
    }
}
