/*
 * Builds the larger pieces that hold or part other things: badges, cards, tool bars, dividers and
 * the notice for an empty place. The methods put together scene objects and hand them back, the
 * containers filling themselves through With in the order given. Only PartsLine goes on working
 * afterwards: it sits on the upright Divider and, at each late update, compares its place with
 * those of its neighbours to decide whether the line can be seen.
 */
namespace Engine;

public static partial class Ui
{
    /// <summary>A small mark beside a name.</summary>
    public static SceneObject Badge(string name, string text, Colour ink, Colour ground) =>
        new(name, new Image { Colour = ground, Radius = 4 }, new Row { Padding = (8, 3) })
        {
            Children = { Label("Text", text, TextStyle.Micro, ink) },
        };

    /// <summary>A surface for things that belong together.</summary>
    public static SceneObject Card(string name, params ReadOnlySpan<SceneObject> children) =>
        new SceneObject(
            name,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Outline = Palette.Line,
                Catches = true,
                Clips = true,
            },
            new Column()
        ).With(children);

    /// <summary>One of many things to open or to select; its <see cref="Engine.Card"/> knows more.</summary>
    public static SceneObject CardButton(string name, Action? clicked, params ReadOnlySpan<SceneObject> children)
    {
        var card = new Card();
        if (clicked is not null)
            card.Clicked += clicked;
        return new SceneObject(name, card, new Column()).With(children);
    }

    /// <summary>A floating bar of tools; it keeps the pointer from what lies below.</summary>
    public static SceneObject Bar(string name, params ReadOnlySpan<SceneObject> tools) =>
        new SceneObject(
            name,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Elevation = 2,
                Catches = true,
            },
            new Row { Padding = 4, Spacing = 4 }
        ).With(tools);

    /// <summary>Between groups of tools in a bar.</summary>
    public static SceneObject Divider() =>
        new("Divider", new Row { Justify = Align.Centre }, new PartsLine())
        {
            // The line is 1 wide and centred in 9, which leaves 4 on either side; the spacing of 4
            // in a Bar comes on top, so tools stand 8 away from it.
            Rect = { Width = 9, Height = 20 },
            Children = { Line(upright: true).Sized(height: 20) },
        };

    /// <summary>The same in an upright bar.</summary>
    public static SceneObject DividerAcross() =>
        new("Divider", new Column { Justify = Align.Centre, Align = Align.Centre })
        {
            // Has the same 4 above and below its line, but no PartsLine, so it does not fade at
            // the end of a column.
            Rect = { Height = 9 },
            Children = { Line().Sized(width: 20) },
        };

    /// <summary>Says why there is nothing, and what to do about it.</summary>
    public static SceneObject Empty(string name, string icon, string title, string line, SceneObject? action = null)
    {
        var tile = new SceneObject(
            "Tile",
            new Image { Colour = Palette.Sunken.WithOpacity(0.7f), Radius = 12 },
            new Row { Justify = Align.Centre }
        )
        {
            Rect = { Width = 48, Height = 48 },
            Children = { Icon(icon, 24, Palette.Accent) },
        };
        var made = new SceneObject(
            name,
            new Column
            {
                Align = Align.Centre,
                Justify = Align.Centre,
                Spacing = 4,
                Padding = (24, 18),
            }
        )
        {
            // The gap adds to the column's spacing: 4 + 4 + 4 puts 12 between tile and title,
            // while title and line are only 4 apart.
            Children =
            {
                tile,
                Gap(4),
                Label("Title", title, TextStyle.Heading, align: TextAlign.Centre),
                Label("Line", line, TextStyle.Compact, Palette.Ink2, TextAlign.Centre, lines: 0),
            },
        };
        if (action is null)
            return made;
        // This gap is made only together with an action, so that without one nothing is left over
        // at the bottom to push the centred contents up.
        made.Children.Add(Gap(6));
        made.Children.Add(action);
        return made;
    }

    /// <summary>Where the tools break into lines, there is nothing to part at a line's end.</summary>
    sealed class PartsLine : Component, ILateUpdate
    {
        void ILateUpdate.LateUpdate()
        {
            // Opacity is used and not Shown, so the divider keeps its room. Taking it out of the
            // layout could change where the lines break, and with that the answer found here.
            if (Object.Parent is { } parent)
                Object.Rect.Opacity = HasNeighbour(parent.Children, -1) && HasNeighbour(parent.Children, 1) ? 1 : 0;
        }

        /// <summary>
        /// Looks in one direction, -1 before and 1 after, for the nearest child that is shown, and
        /// asks whether it stands on the same line. Hidden tools are passed over. At either end of
        /// the list there is none, so a divider that comes first or last is not seen.
        /// </summary>
        bool HasNeighbour(ChildList all, int step)
        {
            var at = Object.Index + step;
            while (at >= 0 && at < all.Count && !all[at].Shown)
                at += step;
            // Middles are compared because heights differ: a tool of 36 and a divider of 20,
            // centred on one line, have tops 8 apart but the same middle. Less than 4 allows for
            // small shifts, while the next line of such tools is at least 36 away.
            return at >= 0 && at < all.Count && Math.Abs(Middle(all[at].Rect) - Middle(Object.Rect)) < 4;
        }

        static float Middle(LayoutRect place) => place.Corner.Y + place.Size.Y / 2;
    }
}
