using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

sealed partial class DesignerSceneTree
{
    /// <summary>Beside the plan: how to begin, what has been drawn, and rooms by their sizes.</summary>
    SceneObject RoomCreatePanel()
    {
        var first = FirstPage();
        var panel = Side("RoomCreatePanel", PlanPage(), RectangleTemplate(), LTemplate(), first);
        (gui.roomCreatePanel, layouts.roomCreatePanel, templates.RoomCreatePanel) = (panel, panel, panel);
        return panel;
    }

    static SceneObject Side(string name, params ReadOnlySpan<SceneObject> pages)
    {
        var panel = new SceneObject(name, new Image { Colour = Palette.Surface, Catches = true }).With(pages);
        foreach (var page in pages) page.Rect.Fill(left: 1);
        var edge = new SceneObject("Edge", new Image { Colour = Palette.Line });
        (edge.Rect.AnchorMin, edge.Rect.AnchorMax, edge.Rect.Pivot, edge.Rect.RelativeSize) = (Vector2.Zero, Vector2.UnitY, Vector2.Zero, new Vector2(1, 0));
        return panel.With(edge);
    }

    SceneObject FirstPage()
    {
        SceneObject Way(string name, string icon, string turkish, string english, Action open) =>
            Ui.Button(name, "", ButtonKind.Secondary, icon, open, Ui.Large).Says(turkish, english);
        var page = new SceneObject("FirstPanel", new Column { Padding = 20, Spacing = 12 })
        {
            Children =
            {
                Ui.Label("Title", "", TextStyle.Heading).Says("Yeni oda", "New room"),
                Ui.Label("Line", "", colour: Palette.Ink2, lines: 0).Says(
                    "Duvarları kâğıda çizin. Ölçüleri biliyorsanız bir şekil seçin.", "Draw the walls on the paper, or choose a shape if you know the sizes."),
                Ui.Gap(4),
                Way("Draw", "draw", "Duvarları çiz", "Draw the walls", () => gui.firstPanel.Shown = false),
                Way("Rectangle", "rectangle", "Dikdörtgen oda", "Rectangular room", OpenRectangle),
                Way("L", "l-shape", "L şeklinde oda", "L-shaped room", OpenL)
            }
        };
        page.Add(new Image { Colour = Palette.Surface, Catches = true });
        gui.firstPanel = templates.FirstPanel = page;
        return page;
    }

    void OpenRectangle()
    {
        templates.OpenKareOdaPanel();
        gui.OpenRectengularRoomPanel();
    }

    void OpenL()
    {
        templates.OpenLOdaPanel();
        gui.OpenLRoomPanel();
    }

    /// <summary>Where walls have been drawn, a room from sizes takes their place and asks first.</summary>
    void AskForSizes(bool l)
    {
        if (plan.blocks.Count > 0 && gui.roomCreatePanel.Shown) templates.OpenPage(l);
        else if (l) OpenL();
        else OpenRectangle();
    }

    SceneObject PlanPage()
    {
        var walls = new SceneObject("Walls", new Column { Padding = (10, 0), Spacing = 2 });
        var head = Ui.Column("Head", 4,
            Ui.Label("AreaLabel", "", TextStyle.Compact, Palette.Ink2).Says("Alan", "Area"),
            Ui.Label("RoomAreaText", "–", TextStyle.Headline.Amount).Keep(out Text area),
            Ui.Label("Remark", "", TextStyle.Compact, Palette.Ink2, lines: 0).Keep(out Text remark),
            Ui.Gap(6),
            Ui.Label("HeightLabel", "", TextStyle.Compact.Medium).Says("Tavan yüksekliği", "Ceiling height"),
            new SceneObject("Height", new TextInput { Unit = "cm" }) { Rect = { Height = 36 } }.Keep(out TextInput height));
        head.Need<Column>().Padding = new Insets(16, 16, 16, 16);
        var title = Ui.Row("WallsTitle", 8,
            Ui.Label("Title", "", TextStyle.Body.Strong).Says("Duvarlar", "Walls").Sized(grow: 1), Ui.Label("Count", "", TextStyle.Small, Palette.Ink3).Keep(out Text count));
        title.Need<Row>().Padding = new Insets(16, 12, 16, 6);
        var open = Ui.Button("ThreeDButton", "", ButtonKind.Primary, "cube", () => Switch(1), Ui.Large).Says("3B odayı aç", "Open the room in 3D").Keep(out Button threeD);
        var foot = new SceneObject("Foot", new Column { Padding = 16 }) { Children = { open } };
        var list = new SceneObject("List", new ScrollView()) { Rect = { Grow = 1, MinHeight = 40 }, Children = { walls } };
        return new SceneObject("PlanPage", new Column(),
            new PlanPanel { Plan = plan, RoomAreaText = area, Remark = remark, Height = height, Count = count, Walls = walls, ThreeDButton = threeD, First = templates.FirstPanel })
        {
            Children = { head, Ui.Line(), title, list, foot }
        };
    }

    /// <summary>Fields for sizes with a drawing that follows them.</summary>
    static SceneObject Sizes(string name, string turkish, string english, Text error, (string Letter, string Usual)[] edges, TextInput[] fields,
        Func<float[], List<Vector3>> shape, Func<(int, string)[]> letters, Action back, Action create, SceneObject? more = null)
    {
        float Metres(int i) => Numbers.ReadFloat(fields[i].Text) is > 0 and var typed ? typed / 100 : Numbers.ReadFloat(edges[i].Usual) / 100;
        var sketch = new RoomSketch { Outline = () => shape([.. edges.Select((_, i) => Metres(i))]), Letters = letters };
        var grid = new SceneObject("Edges", new Grid { Columns = 2, Spacing = 12 });
        for (var i = 0; i < edges.Length; i++)
        {
            (fields[i].Unit, fields[i].Placeholder, fields[i].MostCharacters) = ("cm", edges[i].Usual, 8);
            fields[i].SetQuietly(edges[i].Usual);
            fields[i].Changed += _ => sketch.Refresh();
            fields[i].Submitted += create;
            grid.Children.Add(Ui.Field(edges[i].Letter, new SceneObject(edges[i].Letter, fields[i]) { Rect = { Height = 36 } }));
        }
        var content = new SceneObject("Content", new Column { Padding = 20, Spacing = 12 })
        {
            Children =
            {
                Ui.Row("Head", 8, Ui.IconButton("Back", "back", "", back).Says("Geri", "Back"), Ui.Label("Title", "", TextStyle.Heading).Says(turkish, english)),
                new SceneObject("Sketch", sketch), grid
            }
        };
        if (more is not null) content.Children.Add(more);
        content.Children.Add(new SceneObject("Error", error));
        content.Children.Add(Ui.Button("Create", "", ButtonKind.Primary, "cube", create, Ui.Large).Says("Odayı oluştur", "Create the room"));
        return new SceneObject(name, new Image { Colour = Palette.Surface, Catches = true }, new FirstField { Field = fields[0] }, new ClosesOnEscape { Close = back })
        {
            Children = { new SceneObject("View", new ScrollView()) { Children = { content } }.Filling() }
        }.Hidden();
    }

    static Text Fault() => new("", TextStyle.Compact, Palette.Danger) { Lines = 0 };

    static TextInput[] Inputs(int count) => [.. Enumerable.Range(0, count).Select(_ => new TextInput())];

    /// <summary>The first room of an empty plan, made from its sizes.</summary>
    SceneObject RectangularRoom()
    {
        var fields = Inputs(2);
        (templates.RectengularEdgeA, templates.RectengularEdgeB, templates.RectengularRoomError) = (fields[0], fields[1], Fault());
        var page = Sizes("Sizes", "Dikdörtgen oda", "Rectangular room", templates.RectengularRoomError, [("A", "400"), ("B", "300")], fields,
            edges => RoomShapes.Rectangle(edges[0], edges[1]), () => [(0, "A"), (1, "B")], () => BackToFirstPage(gui.CloseRectengularRoomPanel), templates.ChangeKareOdaPanel);
        page.Shown = true;
        return gui.RectengularPanel = Side("RectengularRoomPanel", page).Hidden();
    }

    SceneObject LRoom()
    {
        var fields = Inputs(4);
        (templates.LEdgeA, templates.LEdgeB, templates.LEdgeC, templates.LEdgeD, templates.LRoomError) = (fields[0], fields[1], fields[2], fields[3], Fault());
        var mirror = Ui.Toggle("Mirror", ToggleKind.Switch, "Aynala");
        var turned = mirror.FirstBelow<Toggle>(hiddenToo: true)!;
        var page = Sizes("Sizes", "L şeklinde oda", "L-shaped room", templates.LRoomError, [("A", "500"), ("B", "400"), ("C", "250"), ("D", "180")], fields,
            edges => RoomShapes.L(edges[0], edges[1], Math.Min(edges[2], edges[0]), Math.Min(edges[3], edges[1]), turned.On),
            () => turned.On ? [(0, "A"), (5, "B"), (4, "C"), (3, "D")] : [(0, "A"), (1, "B"), (2, "C"), (3, "D")],
            () => BackToFirstPage(gui.CloseLRoomPanel), () => templates.ChangeLOdaPanel(turned.On), mirror.Says("Aynala", "Mirror"));
        turned.Changed += _ => fields[0].Object.World?.RequestDraw();
        page.Shown = true;
        return gui.LPanel = Side("LRoomPanel", page).Hidden();
    }

    void BackToFirstPage(Action close)
    {
        close();
        if (layouts.roomCreatePanel_Basic.Shown) return;
        templates.OpenRoomCreatePanel();
        templates.ReturnFirstPanel();
    }

    /// <summary>Sizes for a room that takes the place of what has been drawn.</summary>
    SceneObject RectangleTemplate()
    {
        var fields = Inputs(2);
        (templates.KOdaxIF, templates.KOdayIF) = (fields[0], fields[1]);
        templates.KareOdaWarning = Fault();
        return templates.KareOdaPanel = Sizes("KareOdaPanel", "Dikdörtgen oda", "Rectangular room", templates.KareOdaWarning, [("x", "300"), ("y", "400")], fields,
            sizes => RoomShapes.Rectangle(sizes[1], sizes[0]), () => [(1, "x"), (0, "y")], templates.ClosePages, templates.OpenAreYouSureRoomCreatePanelK);
    }

    SceneObject LTemplate()
    {
        var fields = Inputs(4);
        (templates.LOdaxIF, templates.LOdayIF, templates.LOdaaIF, templates.LOdabIF) = (fields[0], fields[1], fields[2], fields[3]);
        templates.LOdaWarning = Fault();
        return templates.LOdaPanel = Sizes("LOdaPanel", "L şeklinde oda", "L-shaped room", templates.LOdaWarning, [("x", "400"), ("y", "500"), ("a", "220"), ("b", "250")], fields,
            sizes => RoomShapes.L(sizes[1], sizes[0], Math.Max(0.1f, sizes[1] - sizes[3]), Math.Max(0.1f, sizes[0] - sizes[2]), mirror: false),
            () => [(1, "x"), (0, "y"), (5, "a"), (4, "b")], templates.ClosePages, templates.OpenAreYouSureRoomCreatePanelL);
    }
}
