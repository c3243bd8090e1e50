/*
 * Opens lists of choices over the window, beside the element they belong to. OpenMenu and
 * OpenChoices both build a panel with ListOf and hand it to Open, which lays a clear,
 * window-filling layer under it, so that a press outside the panel or Escape closes the menu.
 * StaysBeside then calls Place again whenever the element's place changes. Each MenuRow runs its
 * item on a click and passes typed letters to the MenuKeys beside it on the rows' parent, which
 * moves the focus. Open relies on the rows standing in the same order as the items.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>One line of a menu.</summary>
public sealed record MenuItem(string Text, Action Choose)
{
    public string Icon { get; init; } = "";
    public string Shortcut { get; init; } = "";

    /// <summary>Makes a small picture of what the line stands for.</summary>
    public Func<SceneObject>? Picture { get; init; }

    /// <summary>Marked as the choice that holds now.</summary>
    public bool Chosen { get; init; }
    /// <summary>
    /// When false, the keys, the letter search and the first focus pass the line over, and its ink
    /// is dimmed.
    /// </summary>
    public bool Interactable { get; init; } = true;

    /// <summary>For what cannot be taken back.</summary>
    public bool Danger { get; init; }
}

/// <summary>A list of things to do or to choose from, beside the element it belongs to. It closes by itself.</summary>
public static class Menus
{
    /// <summary>
    /// Up to 14 lines the panel is made as high as all of them; from 15 on it takes 9.5, and the
    /// half line shows that there is more to scroll to. So 14 lines want 14 * 36 + 8 = 512, and 15
    /// only 350.
    /// </summary>
    const float RowHeight = 36,
        MostRows = 9.5f,
        AllRows = 14;

    /// <summary>Opens a menu below an element, or above it where there is more room.</summary>
    public static SceneObject OpenMenu(this Interface ui, SceneObject beside, params IReadOnlyList<MenuItem> items)
    {
        // The rows need Close before the menu exists, so Close reads this variable only when it is
        // called.
        SceneObject? menu = null;
        void Close() => menu?.Destroy();
        menu = Open(ui, beside, ListOf(items, Close), items, Close);
        return menu;
    }

    /// <summary>The same for several choices: it stays open, and shows after each one what holds now.</summary>
    public static SceneObject OpenChoices(this Interface ui, SceneObject beside, Func<IReadOnlyList<MenuItem>> items)
    {
        SceneObject? menu = null;
        var list = ListOf([]);
        var rows = list.Children[0];

        // Makes all rows anew from a fresh call of items, and puts the focus back on the same
        // index, or on the last row if the list has become shorter. With no row focused, as on the
        // first call, the index is -1 and the focus is left alone.
        void Fill()
        {
            var at = rows.Children.ToList().FindIndex(ui.HasFocus);
            foreach (var row in rows.Children.ToArray())
                row.Destroy();
            foreach (var item in items())
            {
                var row = Row(
                    item with
                    {
                        Choose = () =>
                        {
                            // The choice is carried out first, so that items already tells the new
                            // state when Fill asks for it.
                            item.Choose();
                            Fill();
                        },
                    },
                    null
                );
                // The mark has its place from the beginning: the menu keeps its width.
                if (!item.Chosen)
                    row.Children.Add(Ui.Gap(18));
                rows.Children.Add(row);
            }
            if (at >= 0 && rows.Children.Count > 0)
                ui.Focus = rows.Children[Math.Min(at, rows.Children.Count - 1)];
        }

        Fill();
        // This second call of items must give as many lines as Fill has just made, since Open uses
        // the index of the chosen item to find its row. Its count also settles the wanted height
        // for as long as the menu is open.
        menu = Open(ui, beside, list, items(), () => menu?.Destroy());
        return menu;
    }

    static SceneObject Open(Interface ui, SceneObject beside, SceneObject list, IReadOnlyList<MenuItem> items, Action close)
    {
        var rows = list.Children[0];
        // A press anywhere else closes the menu.
        list.Add(new PointerHandlers { Entries = { (PointerKind.Press, _ => { }) } });
        var menu = new SceneObject(
            "Menu",
            new Image { Colour = Colour.Clear, Catches = true },
            new PointerHandlers { Entries = { (PointerKind.Press, _ => close()) } },
            new ClosesOnEscape { Close = close }
        )
        {
            Children = { list },
        };
        menu.Rect.Fill();
        ui.Overlay.Children.Add(menu);
        // StaysBeside places the list in its constructor, so this comes after the menu was added
        // to the overlay: the list is measured and put where it will be shown.
        menu.Add(new StaysBeside(ui, beside, () => Place(ui, list, beside, items.Count)));

        // The chosen line gets the focus even if it is not interactable; without one, the first
        // interactable line does. If there is none either, the focus becomes null.
        var chosen = items.ToList().FindIndex(item => item.Chosen);
        ui.Focus = chosen >= 0 ? rows.Children[chosen] : rows.Children.FirstOrDefault(row => row.Get<MenuRow>() is { Interactable: true });
        if (chosen >= 0)
            ui.BringIntoView(rows.Children[chosen]);
        return menu;
    }

    /// <summary>The menu's panel, to be put anywhere.</summary>
    public static SceneObject ListOf(IReadOnlyList<MenuItem> items, Action? close = null)
    {
        // Open and OpenChoices take the rows as the panel's first child, and MenuRow looks for
        // MenuKeys on its own parent, so both must stay on this object.
        var rows = new SceneObject("Options", new Column { Padding = 4 }, new MenuKeys());
        foreach (var item in items)
            rows.Children.Add(Row(item, close));
        return new SceneObject(
            "List",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 10,
                Elevation = 2,
                Outline = Palette.Line,
                Catches = true,
            },
            new ScrollView()
        )
        {
            Children = { rows },
        };
    }

    /// <summary>
    /// Below is preferred if all fits there, or if there is at least as much room as above. In a
    /// window 600 high, an element at y 500 and 40 high leaves 48 below and 488 above; five lines
    /// want 188, so the list goes above, at 500 - 4 - 188 = 308.
    /// </summary>
    static void Place(Interface ui, SceneObject list, SceneObject beside, int count)
    {
        var (corner, size) = ui.PlaceOf(beside);
        var width = Math.Min(ui.Size.X - 16, Math.Max(size.X, list.Rect.WantedWidth()));
        var wanted = (count <= AllRows ? count : MostRows) * RowHeight + 8;
        // The 12 is the gap of 4 to the element and a margin of 8 to the window's edge.
        var (below, above) = (ui.Size.Y - corner.Y - size.Y - 12, corner.Y - 12);
        var down = below >= wanted || below >= above;
        // Even where there is hardly any room, one line's height is kept, so that the list can
        // still be scrolled.
        var height = Math.Min(wanted, Math.Max(RowHeight, down ? below : above));
        // It begins where the element does, or ends with it where it would leave the window.
        var start = ui.Mirrored ? corner.X + size.X - width : corner.X;
        if (start < 8)
            start = corner.X;
        if (start + width > ui.Size.X - 8)
            start = corner.X + size.X - width;
        // The width is at most the window's less 16, so the upper end is 8 or more but for
        // rounding. Math.Max covers that, as Math.Clamp throws when its ends are the wrong way
        // round.
        ui.PutAt(
            list,
            new Vector2(Math.Clamp(start, 8, Math.Max(8, ui.Size.X - width - 8)), down ? corner.Y + size.Y + 4 : corner.Y - 4 - height),
            width,
            height
        );
    }

    /// <summary>
    /// Without a close action, the line leaves the menu open when it is chosen.
    /// </summary>
    static SceneObject Row(MenuItem item, Action? close)
    {
        var row = new SceneObject("Option", new MenuRow(item, close), new Row { Padding = (8, 0), Spacing = 10 })
        {
            Rect = { Height = RowHeight },
        };
        var ink = item.Danger ? Palette.Danger : (Colour?)null;
        if (item.Icon.Length > 0)
            row.Children.Add(Ui.Icon(item.Icon, 18, ink));
        // Called each time a row is made, so in OpenChoices again after every choice.
        if (item.Picture is not null)
            row.Children.Add(item.Picture());
        row.Children.Add(Ui.Label("Text", item.Text, colour: ink).Sized(grow: 1));
        if (item.Shortcut.Length > 0)
            row.Children.Add(Ui.Label("Shortcut", item.Shortcut, TextStyle.Small, Palette.Ink3));
        if (item.Chosen)
            row.Children.Add(Ui.Icon("check", 18));
        return row;
    }
}

/// <summary>Follows an element that moves, as when the window changes its size.</summary>
sealed class StaysBeside : Component, ILateUpdate
{
    readonly Interface ui;
    readonly SceneObject element;
    readonly Action place;
    (Vector2 Corner, Vector2 Size) last;

    public StaysBeside(Interface ui, SceneObject element, Action place)
    {
        (this.ui, this.element, this.place, last) = (ui, element, place, ui.PlaceOf(element));
        place();
    }

    void ILateUpdate.LateUpdate()
    {
        // When the element is gone the list stays where it was last put. The pattern with var
        // matches whatever PlaceOf gives and only names it for the comparison.
        if (!element.Exists() || ui.PlaceOf(element) is var now && now == last)
            return;
        last = now;
        place();
    }
}

/// <summary>A line of a menu; typed letters go to the next line that begins with them.</summary>
sealed class MenuRow : Control, ITextTarget, ISetsInk
{
    readonly MenuItem item;
    readonly Action? close;

    public MenuRow(MenuItem item, Action? close)
    {
        (this.item, this.close) = (item, close);
        Interactable = item.Interactable;
    }

    /// <summary>
    /// Being switched off counts before being chosen.
    /// </summary>
    Colour? ISetsInk.Ink =>
        !Interactable ? Palette.InkOff
        : item.Chosen ? Palette.Accent
        : null;
    public string Text => item.Text;
    public bool IsChosen => item.Chosen;

    protected override void OnPointer(PointerEvent happened)
    {
        if (happened.Kind != PointerKind.Click)
            return;
        happened.Handled = true;
        // The menu closes before the choice runs, so that whatever the choice opens or focuses
        // comes after the menu was told to go.
        close?.Invoke();
        item.Choose();
    }

    void ITextTarget.OnText(string text) => Object.Parent?.Get<MenuKeys>()?.Search(text, Object);

    void ITextTarget.OnComposition(string text) { }

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        if (item.Chosen)
            painter.Rectangle(0, 0, size.X, size.Y, 6, Palette.AccentTint);
        painter.Rectangle(0, 0, size.X, size.Y, 6, ShowsFocusRing ? Palette.HoverWash : Wash(painter));
    }
}

/// <summary>Goes through a menu by keyboard.</summary>
sealed class MenuKeys : Component, IKeys
{
    string typed = "";
    double lastTyped;

    /// <summary>
    /// Moves among the interactable rows only, so the indexes here are not those of
    /// Object.Children. Keys that are not listed return false, and so does a menu without such a
    /// row.
    /// </summary>
    bool IKeys.OnKey(Key key, Input input)
    {
        var rows = Object.Children.Where(row => row.Get<MenuRow>() is { Interactable: true }).ToList();
        if (rows.Count == 0)
            return false;
        var ui = Object.World!.Interface;
        var at = rows.FindIndex(ui.HasFocus);
        // Opened with the mouse, a menu marks no line that one could go on from, unless a choice holds.
        if (at >= 0 && !ui.ShowsFocus && !rows[at].Need<MenuRow>().IsChosen)
            at = -1;
        // Up and Down go round at the ends, while the page keys stop there. From -1, Down gives
        // the first row and Up the last.
        var to = key switch
        {
            Key.Down => at + 1 < rows.Count ? at + 1 : 0,
            Key.Up => at > 0 ? at - 1 : rows.Count - 1,
            Key.Home => 0,
            Key.End => rows.Count - 1,
            Key.PageDown => Math.Min(rows.Count - 1, at + 8),
            Key.PageUp => Math.Max(0, at - 8),
            _ => -1,
        };
        if (to < 0)
            return false;
        ui.FocusByKey(rows[to]);
        return true;
    }

    public void Search(string text, SceneObject from)
    {
        var world = Object.World!;
        // Letters add up to one beginning as long as no more than a second passes between them.
        if (world.Clock.RealNow - lastTyped > 1)
            typed = "";
        (typed, lastTyped) = (typed + text, world.Clock.RealNow);
        var rows = Object.Children.ToList();
        var at = rows.IndexOf(from);
        // A single letter starts at the next row, so that repeating it after a pause goes on; a
        // longer beginning first tries the current row, which may still fit. With Cut, Copy and
        // Paste and the focus on Cut, "c" goes to Copy, and a quick "o" stays there. The last step
        // for one letter comes back to the row itself.
        for (var i = typed.Length > 1 ? 0 : 1; i <= rows.Count; i++)
        {
            var row = rows[(at + i) % rows.Count];
            // Case and accents do not count: "e" also finds a line that begins with "É".
            if (
                row.Get<MenuRow>() is not { Interactable: true } found
                || !CultureInfo.CurrentCulture.CompareInfo.IsPrefix(
                    found.Text,
                    typed,
                    CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace
                )
            )
                continue;
            world.Interface.FocusByKey(row);
            return;
        }
    }
}
