using System.Drawing;
using Engine;
using Venmora.Shell;

namespace Venmora.SignInKit;

/// <summary>
/// Lets a window be described anew in each frame, by what it asks for in a pass. A widget that was asked for before is kept with its text
/// and its keyboard; one that nobody asks for goes. Areas are counted from the ground's upper corner, y downwards.
/// </summary>
sealed class WidgetPass(SceneObject ground)
{
    readonly List<Item> items = [];
    int at;

    /// <summary>A widget, and what the last pass knew of it.</summary>
    sealed class Item(string name, Func<string, RectangleF, SceneObject> make, SceneObject item)
    {
        public string Name => name;
        public Func<string, RectangleF, SceneObject> Make => make;
        public SceneObject Object => item;
        public Control? Control { get; } = item.FirstBelow<Control>(hiddenToo: true);
        public Text? Text { get; } = item.FirstBelow<Text>(hiddenToo: true);
        public RectangleF Area { get; set; }
        public string Value { get; set; } = "";
        public bool On { get; set; }
        public bool Clicked { get; set; }
        public int Chosen { get; set; }
        public int Open { get; set; }
        public WidgetPass? Inside { get; set; }
    }

    /// <summary>The pass that is under way.</summary>
    public static WidgetPass Current { get; private set; } = null!;

    /// <summary>What was typed while it was set is lost.</summary>
    public bool Locked { get; set; }

    /// <summary>The lower edge of all that the pass has asked for.</summary>
    public float Bottom { get; private set; }

    public void Run(Action draw)
    {
        var outer = Current;
        (Current, at, Bottom) = (this, 0, 0);
        try
        {
            draw();
        }
        finally
        {
            Current = outer;
            Drop(at, items.Count);
        }
    }

    /// <summary>The next pass begins with new widgets.</summary>
    public void Clear() => Drop(0, items.Count);

    void Drop(int from, int to)
    {
        for (var i = from; i < to; i++)
            items[i].Object.Destroy();
        items.RemoveRange(from, to - from);
    }

    Item Keep(string name, RectangleF area, Func<string, RectangleF, SceneObject> make)
    {
        var found = at;
        while (found < items.Count && !(items[found].Make == make && items[found].Name == name))
            found++;
        if (found < items.Count)
            Drop(at, found);
        else
        {
            items.Insert(at, new Item(name, make, make(name, area)));
            ground.Children.Add(items[at].Object);
        }
        var item = items[at++];
        Bottom = Math.Max(Bottom, area.Bottom);
        if (item.Area == area)
            return item;
        item.Area = area;
        item.Object.Rect.Pin(0, 1, area.X, -area.Y);
        (item.Object.Rect.Width, item.Object.Rect.Height) = (area.Width, area.Height);
        return item;
    }

    public void Label(string name, RectangleF area, string text, TextStyle? style = null)
    {
        var item = Keep(name, area, static (name, _) => Ui.Label(name, "", TextStyle.Compact.Medium));
        item.Text!.Content = text;
        if (style is { } known)
            item.Text.Style = known;
    }

    public void Picture(string name, RectangleF area, Texture picture) =>
        Keep(name, area, static (name, _) => new SceneObject(name, new Image { Whole = true })).Object.Need<Image>().Picture = picture;

    /// <summary>Returns what stands in the field now.</summary>
    public string Input(string name, RectangleF area, string value, bool secret = false, bool wrong = false)
    {
        var item = Keep(name, area, secret ? makeSecret : makeInput);
        var input = (TextInput)item.Control!;
        if (value != item.Value && value != input.Text)
            input.SetQuietly(value);
        input.ReadOnly = Locked;
        if (wrong && !input.Wrong)
            ground.World!.Interface.Focus = item.Object;
        input.Wrong = wrong;
        return item.Value = input.Text;
    }

    static readonly Func<string, RectangleF, SceneObject> makeInput = (name, area) => Ui.Input(name, height: area.Height);
    static readonly Func<string, RectangleF, SceneObject> makeSecret = (name, _) => PasswordField.Make(name);

    /// <summary>Whether the button was pressed since the last pass.</summary>
    public bool Button(string name, RectangleF area, string text, ButtonKind kind = ButtonKind.Secondary)
    {
        var item = Keep(name, area, static (name, area) => Ui.Button(name, "", height: area.Height));
        item.Text!.Content = text;
        return Pressed(item, kind);
    }

    /// <param name="icon">Is its name as well.</param>
    public bool IconButton(string icon, RectangleF area, string tip)
    {
        var item = Keep(icon, area, static (name, area) => Ui.IconButton(name, name, "", size: area.Height));
        item.Object.Need<Tooltip>().Text = tip;
        return Pressed(item, ButtonKind.Icon);
    }

    static bool Pressed(Item item, ButtonKind kind)
    {
        var button = (Button)item.Control!;
        button.Kind = kind;
        if (!item.On)
            Listen(item, button);
        var pressed = item.Clicked;
        item.Clicked = false;
        return pressed;
    }

    static void Listen(Item item, Button button)
    {
        item.On = true;
        button.Clicked += () => item.Clicked = true;
    }

    public bool Toggle(string name, RectangleF area, string text, bool on)
    {
        var item = Keep(name, area, static (name, _) => Ui.Toggle(name, ToggleKind.Checkbox, " "));
        item.Text!.Content = text;
        var toggle = (Toggle)item.Control!;
        if (on != item.On)
            toggle.SetQuietly(on);
        return item.On = toggle.On;
    }

    /// <summary>Returns which one is open now.</summary>
    public int Tabs(string name, RectangleF area, string[] names, int open)
    {
        var item = Keep(name, area, static (name, _) => new SceneObject(name));
        if (item.Object.Children.Count == 0 || open != item.Open)
            Fill(item, names, open);
        return item.Open = item.Chosen;
    }

    static void Fill(Item item, string[] names, int open)
    {
        item.Chosen = open;
        foreach (var old in item.Object.Children.ToArray())
            old.Destroy();
        item.Object.Children.Add(Ui.Tabs("Tabs", chosen => item.Chosen = chosen, open, [.. names.Select(Labels.Shown)]).Filling());
    }

    /// <summary>What is drawn inside counts from the area's corner and is cut at its edges.</summary>
    public void Group(string name, RectangleF area, Action draw)
    {
        var item = Keep(name, area, static (name, _) => new SceneObject(name, new Image { Colour = Colour.Clear, Clips = true }));
        item.Inside ??= new WidgetPass(item.Object);
        item.Inside.Locked = Locked;
        item.Inside.Run(draw);
    }
}
