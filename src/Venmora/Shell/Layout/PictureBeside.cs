/*
 * Builds a screen from a scrolling column that holds the forms and a picture that shows rooms.
 * Make puts the tree together and ties two local functions to it: ArrangeNow divides the window
 * between column and picture, and Hold sets where the form stands within its view. Both share the
 * locals of Make, which live as long as the handlers that use them.
 */
using System.Numerics;
using Engine;

namespace Venmora.Shell;

/// <summary>The look of the first screens: a column with a form, and a room of the house that fills the rest.</summary>
static class PictureBeside
{
    const float FormWidth = 560,
        SmallFormWidth = 480,
        FieldWidth = 368,
        PaddingAbove = 16;

    /// <summary>The shares of a tall window's height that the form has, and that it may take where it needs more.</summary>
    const float FormShare = 0.6f,
        MostForForm = 0.82f;

    /// <param name="forms">Whatever is shown of them stands in the middle of the column.</param>
    public static SceneObject Make(string name, SceneObject forms, params ReadOnlySpan<Component> components)
    {
        forms.Rect.Width = FieldWidth;
        var place = new Column
        {
            Align = Align.Centre,
            Justify = Align.Centre,
            Padding = (24, PaddingAbove),
        };
        var middle = new SceneObject("Middle", place) { Children = { forms } };
        var view = new ScrollView { KeepsBarShown = true };
        var column = new SceneObject("FormColumn", new Image { Colour = Palette.Page, Catches = true }, new Column())
        {
            Children =
            {
                new SceneObject("View", view) { Rect = { Grow = 1 }, Children = { middle } },
            },
        };
        var picture = Picture();
        var screen = new SceneObject(name, components) { Children = { picture, column } };
        // Kept between calls, because a change in the size of the forms arranges the screen anew
        // without telling the shape.
        var shape = WindowShape.Wide;
        (SceneObject? Form, float Room, float Above) calm = default;
        // Some screens have a head and a foot of their own, beside the view.
        float Needed() => forms.Rect.Size.Y + 2 * PaddingAbove + column.Rect.Size.Y - middle.Parent!.Rect.Size.Y;
        // Needed adds up the forms, the padding on both sides and whatever the column holds
        // outside the view: forms of 400 in a view of 640 and a column of 700 need 400 + 32 + 60 =
        // 492.
        void ArrangeNow() => Arrange(shape, column, picture, Needed());
        screen.Add(
            new AdjustScreen
            {
                Arrange = now =>
                {
                    shape = now;
                    ArrangeNow();
                },
            }
        );
        forms.Rect.SizeChanged += ArrangeNow;
        forms.Rect.SizeChanged += Hold;
        view.Object.Rect.SizeChanged += Hold;
        return screen;

        // A complaint that comes or goes while somebody types moves only what is below it.
        void Hold()
        {
            // The first form shown counts as the current one; it is null while all are hidden.
            var (form, room) = (forms.Children.FirstOrDefault(form => form.Shown), view.Object.Rect.Size.Y);
            // Another form starts at its top, not where the last one was scrolled to.
            if (form != calm.Form)
                view.Offset = 0;
            var free = room - forms.Rect.Size.Y;
            // The resting place is taken anew when the form or the room changes, or while no field
            // has an error. With an error showing, the earlier one stays.
            if ((form, room) != (calm.Form, calm.Room) || !forms.All<Field>().Any(field => field.Error.Length > 0))
                calm = (form, room, free / 2);
            // In a room of 800 a form of 400 rests at 200. A complaint of 20 makes half the free
            // space 190, but the form stays at 200 and is aligned to the start. At a height of 780
            // only 20 is free, so the distance falls to the least padding, 16.
            var above = Math.Max(PaddingAbove, Math.Min(calm.Above, free - PaddingAbove));
            (place.Justify, place.Padding) =
                calm.Above == free / 2 ? (Align.Centre, (24, PaddingAbove)) : (Align.Start, new Insets(24, above, 24, PaddingAbove));
        }
    }

    static void Arrange(WindowShape shape, SceneObject column, SceneObject picture, float needed)
    {
        picture.Child("Caption/Line")!.Shown = shape != WindowShape.Small;
        if (shape == WindowShape.Tall)
        {
            var height = column.World!.Interface.Size.Y;
            // In a window 1000 high, a need of 500 gives 0.6, 700 gives 0.7 and 900 gives 0.82;
            // beyond that the view has to scroll.
            var share = Math.Clamp(needed / height, FormShare, MostForForm);
            (column.Rect.AnchorMin, column.Rect.AnchorMax) = (Vector2.Zero, new Vector2(1, share));
            (picture.Rect.AnchorMin, picture.Rect.AnchorMax) = (new Vector2(0, share), Vector2.One);
            // Clears the fixed width and the offsets that the side-by-side arrangement below
            // leaves behind, so that the anchors alone decide.
            foreach (var part in new[] { column, picture })
                (part.Rect.RelativeSize, part.Rect.Position, part.Rect.Width) = (Vector2.Zero, Vector2.Zero, null);
            return;
        }
        var width = shape == WindowShape.Wide ? FormWidth : SmallFormWidth;
        picture.Rect.Fill(left: width);
        column.Rect.Fill();
        // Comes after Fill, which would overwrite it. With both anchors on the left edge and the
        // pivot there too, the width alone sets how far the column reaches, and the picture begins
        // where it ends.
        column.Rect.AnchorMax = Vector2.UnitY;
        column.Rect.Pivot = new Vector2(0, 0.5f);
        column.Rect.Position = Vector2.Zero;
        column.Rect.Width = width;
    }

    static SceneObject Picture()
    {
        var caption = new SceneObject(
            "Caption",
            new Image { Colour = Palette.Surface.WithOpacity(0.95f), Radius = 10 },
            new Row { Padding = (16, 0), Spacing = 10 }
        )
        {
            Rect = { Height = 44 },
            Children =
            {
                Ui.Icon("pin", 18),
                Ui.Label("Name", "", TextStyle.Body.Medium).Keep(out Text name),
                Ui.Label("Line", "", colour: Palette.Ink2).Keep(out Text line),
            },
        }.Hidden();
        caption.Rect.Pin(0, 0, 24, 24);
        var dots = new SceneObject(
            "Dots",
            new Image { Colour = Palette.Surface.WithOpacity(0.95f), Radius = 10 },
            new Row { Padding = (16, 0), Spacing = 6 }
        )
        {
            Rect = { Height = 44 },
        };
        // One mark for each room, in the same order: RoomPictures finds the mark of the current
        // room by its index.
        for (var i = 0; i < RoomPictures.Count; i++)
            dots.Children.Add(new SceneObject("Dot", new Image { Radius = 2 }) { Rect = { Height = 4 } });
        dots.Shown = false;
        dots.Rect.Pin(1, 0, -24, 24);
        var rooms = new RoomPictures
        {
            Caption = caption,
            NameText = name,
            LineText = line,
            Dots = dots,
            Catches = true,
        };
        // A click goes on at once, and Next starts the waiting time again.
        return new SceneObject("Picture", rooms, new PointerHandlers { Entries = { (PointerKind.Click, _ => rooms.Next()) } })
        {
            Children = { caption, dots },
        };
    }
}
