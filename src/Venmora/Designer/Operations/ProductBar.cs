using Engine;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>"howToUsePanel", in the lower bar: the selected product's name, its sizes and the steps by which it moves.</summary>
public sealed class ProductBar : Component, ILateUpdate
{
    const float NameWidth = 264,
        TabsWidth = 144,
        PicturesWidth = 76,
        LeastWords = 800;

    readonly Workbench bench;
    readonly TouchControl touch;
    readonly ProductGroup group;
    readonly ObjectFunctionalities operations;
    readonly Action<ObjectProperties> explain;
    readonly Text name,
        problem;
    readonly SceneObject product,
        sizes,
        unit,
        differ,
        stepLength,
        moves,
        tabs,
        handle,
        info;
    readonly Button[] letters = new Button[2];
    readonly Tooltip[] arrows = new Tooltip[2];
    readonly (string Mode, SizeField Field)[] fields;
    (SceneObject?, int, string, bool) shown;

    public ProductBar(
        Workbench bench,
        TouchControl touch,
        ProductGroup group,
        ObjectFunctionalities operations,
        ProductSteps steps,
        SizeByWheel wheel,
        KitchenController kitchen,
        Action<ObjectProperties> explain
    )
    {
        (this.bench, this.touch, this.group, this.operations, this.explain) = (bench, touch, group, operations, explain);
        fields =
        [
            ("W", Field("Width", ByWheel("SizeWidthChangeButton", false, "G", "W", wheel), operations.WidthMode)),
            ("H", Field("Height", ByWheel("SizeHeightChangeButton", true, "Y", "H", wheel), operations.HeightMode)),
            ("D", Field("Depth", Ui.Row("Letter", 0, Letter("Text", "D", "D"), Ui.Gap(3)), operations.DepthMode)),
            ("H1", Field("AboveFloor", Ui.Row("Letter", 0, Letter("Text", "Yerden", "Floor"), Ui.Gap(3)), operations.GroundHeightMode)),
        ];
        unit = Unit();
        differ = new SceneObject("Differ", new Row())
        {
            Rect = { Height = Ui.Small },
            Children = { Ui.Label("Text", "", TextStyle.Compact, Palette.Ink2).Says("Boyutları farklı", "Different sizes") },
        };
        sizes = new SceneObject("OperationPanel", new Flow { Spacing = 6 }).With([
            differ,
            .. fields.Select(field => field.Field.Object),
            unit,
        ]);
        moves = Moves(steps, kitchen, out stepLength, out handle);
        tabs = Tabs();
        _ = new SceneObject(
            "howToUsePanel",
            this,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Elevation = 2,
                Catches = true,
            },
            new Column { Padding = (12, 6), Spacing = 2 }
        )
        {
            Children =
            {
                new SceneObject("Line", new Flow { Spacing = 8 })
                {
                    Children = { Head(out name, out info).Keep(out product), sizes, stepLength, moves },
                },
                Ui.Label("Problem", "", TextStyle.Small, Palette.Danger, lines: 0).Keep(out problem).Hidden(),
            },
        };
        Object.Add(new AdjustScreen { Arrange = _ => Fit(), BySize = true });
        touch.Changed += Follow;
        bench.Modes.Changed += Open;
        bench.ToolsRested += Open;
    }

    // One line of equally high things, whether it wraps or not.
    static SceneObject Unit() =>
        new("Unit", new Row()) { Rect = { Height = Ui.Small }, Children = { Ui.Label("Text", "cm", TextStyle.Compact, Palette.Ink3) } };

    static SceneObject Letter(string name, string turkish, string english) =>
        Ui.Label(name, "", TextStyle.Compact, Palette.Ink3).Says(turkish, english);

    /// <summary>The letter of a size, which gives that size to the wheel.</summary>
    SceneObject ByWheel(string name, bool height, string turkish, string english, SizeByWheel wheel)
    {
        var letter = new SceneObject(
            name,
            new Button
            {
                Kind = ButtonKind.Icon,
                Radius = 6,
                TakesFocus = false,
            },
            new Row { Justify = Align.Centre, Padding = (3, 0) },
            new Tooltip()
        )
        {
            Rect = { MinWidth = 18, Height = 28 },
            Children = { Letter("Letter", turkish, english) },
        }.Keep(out letters[height ? 1 : 0]);
        letters[height ? 1 : 0].Clicked += () => wheel.Toggle(height);
        return letter;
    }

    SizeField Field(string name, SceneObject label, Func<string, string?> enter)
    {
        SizeField? field = null;
        field = new SizeField(
            name,
            label,
            typed => Tell(enter(typed), field!),
            direction => Tell(direction < 0 ? operations.Decrement() : operations.Increment(), field!)
        );
        field.Input.Changed += _ => Mend(field.Input);
        return field;
    }

    /// <summary>
    /// The steps by which the product moves and turns. How long they are stands apart: it fits beside the name where the moves do not.
    /// </summary>
    SceneObject Moves(ProductSteps steps, KitchenController kitchen, out SceneObject stepLength, out SceneObject handle)
    {
        var step = StepInput();
        SceneObject Arrow(string name, string icon, Func<string?> move) =>
            Ui.IconButton(name, icon, "", () => Refuse(move(), step), Ui.Small);
        stepLength = new SceneObject("StepLength", new Row { Spacing = 6 })
        {
            Rect = { Height = Ui.Small },
            Children =
            {
                Letter("StepLabel", "Adım", "Step"),
                new SceneObject("Step", step) { Rect = { Width = 46, Height = Ui.Small } },
                Unit(),
            },
        }.Hidden();
        return new SceneObject("MovementPanel", new Flow { Spacing = 6 })
        {
            Children =
            {
                Arrow("Left", "back", () => Aside(-1)).Keep(out arrows[0]),
                Arrow("Right", "forward", () => Aside(1)).Keep(out arrows[1]),
                Arrow("Forward", "chevron-up", operations.Forward).Says("İleri, duvarda yukarı", "Away, on a wall up"),
                Arrow("Back", "chevron-down", operations.Back).Says("Geri, duvarda aşağı", "Closer, on a wall down"),
                new SceneObject("Turn", new Row { Spacing = 6 })
                {
                    Rect = { Height = Ui.Small },
                    Children =
                    {
                        Letter("TurnLabel", "Çevir", "Turn"),
                        new SceneObject("Angle", AngleInput()) { Rect = { Width = 46, Height = Ui.Small } },
                        Ui.Label("Degrees", "°", TextStyle.Compact, Palette.Ink3),
                    },
                },
                Ui.Button("Tilt", "", ButtonKind.Quiet, "", steps.Lean, Ui.Small).Says("Eğ 15°", "Tilt 15°"),
                Ui.Button("HandleDirection", "", ButtonKind.Quiet, "", kitchen.SwapHandle, Ui.Small)
                    .Says("Kulp karşıya", "Swap handle")
                    .Keep(out handle),
            },
        }.Hidden();
    }

    TextInput StepInput()
    {
        var step = new TextInput
        {
            Whole = true,
            Inset = 4,
            Align = TextAlign.Centre,
            Style = TextStyle.Body.Amount,
            MostCharacters = 6,
        };
        step.SetQuietly("5");
        step.Changed += typed =>
        {
            operations.DegisimMiktari = typed;
            Mend(step);
        };
        step.Edited += _ => Refuse(operations.StepProblem, step);
        SizeField.LeaveWithEnter(step);
        return step;
    }

    TextInput AngleInput()
    {
        var angle = new TextInput
        {
            Whole = true,
            Inset = 4,
            Align = TextAlign.Centre,
            Style = TextStyle.Body.Amount,
            MostCharacters = 6,
            Placeholder = "0",
        };
        angle.Edited += typed =>
        {
            Refuse(operations.RotateItem(typed), angle);
            if (!angle.Wrong)
                angle.SetQuietly("");
        };
        angle.Changed += _ => Mend(angle);
        SizeField.LeaveWithEnter(angle);
        touch.Changed += () =>
        {
            angle.Wrong = false;
            angle.SetQuietly("");
        };
        return angle;
    }

    SceneObject Tabs()
    {
        var tabs = Ui.Segments("Tabs", tab => InfoPanelHandler(tab == 1), 0, "Boyut", "Taşı");
        tabs.Sized(width: TabsWidth, height: Ui.Small);
        Bars.Picture(tabs, "ruler", "move");
        // The bar is low: the chosen part keeps its margin all around.
        tabs.Children[0].Says("Boyut", "Size").Sized(grow: 1, height: Ui.Small - 6);
        tabs.Children[1].Says("Taşı", "Move").Sized(grow: 1, height: Ui.Small - 6);
        return tabs;
    }

    /// <summary>
    /// A long name takes a second line before the numbers, which go into lines of their own where they do not fit beside it.
    /// </summary>
    SceneObject Head(out Text name, out SceneObject info)
    {
        var head = new SceneObject("Product", new Row { Spacing = 4 })
        {
            Rect = { MinHeight = Ui.Small, Grow = 1 },
            Children =
            {
                Ui.Label("ObjectCode", "", TextStyle.Compact.Medium, lines: 2).Sized(grow: 1).Keep(out name),
                Ui.IconButton("Info", "info", "", Explain, Ui.Small).Says("Ürün bilgisi", "About this product").Keep(out info),
                tabs,
            },
        };
        name.Object.Rect.MaxWidth = 280;
        return head;
    }

    /// <summary>Beside the library a narrow window has no room for both the product's name and the words of the tabs.</summary>
    void Fit()
    {
        PlaceHeight();
        tabs.Rect.Width = IsNarrow ? PicturesWidth : TabsWidth;
        Bars.ShowParts(tabs, words: !IsNarrow, pictures: IsNarrow);
    }

    bool IsNarrow => Object.World?.Interface is { Shape: not WindowShape.Tall, Size.X: < LeastWords };

    /// <summary>
    /// Where Arabic words leave too little room for four sizes in a line, the height above the floor stands beside the name.
    /// </summary>
    void PlaceHeight()
    {
        var (height, apart) = (fields[^1].Field.Object, Mirrored && Object.World!.Interface.Shape == WindowShape.Small);
        var place = apart ? sizes.Parent! : sizes;
        if (height.Parent == place)
            return;
        place.Children.Add(height);
        height.Index = apart ? 1 : fields.Length;
    }

    bool Mirrored => Object.World?.Interface.Mirrored == true;

    /// <summary>The product goes where the arrow points; these turn with the direction of reading, the room does not.</summary>
    string? Aside(int way) => way > 0 == Mirrored ? operations.Left() : operations.Right();

    /// <summary>The steps, or the sizes.</summary>
    public void InfoPanelHandler(bool movement)
    {
        (moves.Shown, stepLength.Shown, sizes.Shown) = (movement, movement, !movement);
        tabs.Children[movement ? 1 : 0].Need<Toggle>().SetQuietly(true);
        Show();
    }

    /// <summary>What the backend says of the product is for reading: a placed one keeps its own price and size.</summary>
    public void Explain()
    {
        if (touch.selectedObject.OrNone()?.Get<ObjectProperties>() is not { } record)
            return;
        var copy = new ObjectProperties();
        copy.TakeFrom(record);
        explain(copy);
    }

    protected override void OnEnabled() => Translation.Changed += Show;

    protected override void OnDisabled() => Translation.Changed -= Show;

    void Follow()
    {
        Refuse(null);
        foreach (var (_, field) in fields)
            field.Input.Wrong = false;
        Open();
    }

    /// <summary>
    /// For the selected product, or for its group; without one it closes. While another mode holds, its words stand here.
    /// </summary>
    public void Open()
    {
        var wanted = !bench.ToolsRest && touch.selectedObject.OrNone() is not null;
        if (group.On)
        {
            bench.LowerBar.Close(Object);
            if (Object.Parent != group.Bar)
                group.Bar.Children.Add(Object);
            Object.Shown = wanted;
            if (wanted)
                Show();
            return;
        }
        if (!wanted || bench.Modes.Current is not null)
            bench.LowerBar.Close(Object);
        else
        {
            Show();
            bench.LowerBar.Open(Object);
        }
    }

    void Tell(string? refused, SizeField field)
    {
        Refuse(refused, field.Input);
        Show();
    }

    void Refuse(string? why, TextInput input)
    {
        input.Wrong = why is not null;
        Refuse(why);
    }

    /// <summary>Whoever types again, or goes back with Escape, has read what was wrong.</summary>
    void Mend(TextInput input)
    {
        if (input.Wrong)
            Refuse(null, input);
    }

    void Refuse(string? why)
    {
        problem.Content = why ?? "";
        problem.Object.Shown = why is not null;
    }

    void Show()
    {
        PlaceHeight();
        if (touch.selectedObject.OrNone() is not { } product || product.Get<ObjectProperties>() is not { } record)
            return;
        shown = (product, product.PoseVersion, operations.FunctionalityMode, touch.Y_AxisMovement);
        var hangs = record is OnWall;
        name.Content = record.ShownName;
        // The group has a line of its own above; without the name the bar stays low.
        (name.Object.Shown, info.Shown, this.product.Rect.MinWidth) = (!group.On, !group.On, group.On ? 0 : NameWidth);
        handle.Shown = KitchenController.HasHandleSide(product);
        foreach (var letter in letters)
            letter.Interactable = hangs || record.ResizableObject;
        letters[0].Need<Tooltip>().Text = Texts.Of("Genişliği tekerlekle değiştir", "Change the width by the wheel");
        foreach (var (i, tip) in arrows.Index())
            tip.Text = i == 1 == Mirrored ? Texts.Of("Sola", "To the left") : Texts.Of("Sağa", "To the right");
        letters[1].Need<Tooltip>().Text = Texts.Of("Yüksekliği tekerlekle değiştir", "Change the height by the wheel");
        var resizable = hangs || operations.Grouped.All(item => item.Get<ObjectProperties>() is { ResizableObject: true });
        foreach (var (mode, field) in fields)
        {
            var value = operations.ValueOf(mode);
            field.Show(value, mode == "H1" || resizable, mode == operations.FunctionalityMode);
            // What stands on the floor has no height above it, until somebody lifts it. Products of a group that differ have no size
            // together.
            field.Object.Shown =
                mode == "H1" ? sizes.Shown && (hangs || touch.Y_AxisMovement || MathF.Abs(value) > 0.5f) : resizable || !float.IsNaN(value);
        }
        differ.Shown = fields.All(field => field.Mode == "H1" || !field.Field.Object.Shown);
        unit.Shown = fields.Any(field => field.Field.Object.Shown);
    }

    // However the product is moved or resized, its numbers are those that it has.
    void ILateUpdate.LateUpdate()
    {
        if (
            touch.selectedObject.OrNone() is { } product
            && shown != (product, product.PoseVersion, operations.FunctionalityMode, touch.Y_AxisMovement)
        )
            Show();
    }
}
