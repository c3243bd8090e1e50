/*
 * Builds the introduction of a series from its pictures and its description. Without pictures it
 * is the label alone, or null if there is no text either. With pictures, a carousel and the words
 * share a container, and a callback moves their anchors whenever the window's shape is arranged.
 */
using System.Numerics;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>What sells a series: its pictures, which turn by themselves, and a few lines.</summary>
static class SeriesIntroduction
{
    /// <summary>Absent for a series without pictures and words.</summary>
    public static SceneObject? Of(ProductCategory series)
    {
        var pictures = SeriesCard.PicturesOf(series);
        var text = StoredText.Of(series.Description);
        var words = Ui.Label(
            "MaterialDetailPanel_SerieDescription",
            text,
            TextStyle.Large with
            {
                Size = 17,
                Line = 27,
            },
            Palette.Ink2,
            lines: 0
        );
        if (pictures.Length == 0)
            return text.Length > 0 ? words : null;
        var carousel = ContentScroll.Make([.. pictures.Select(picture => PreviewPicture.Make("Picture", picture))]);
        var beside = new SceneObject("Words", new Column { Justify = Align.Centre }) { Children = { words } };
        var introduction = new SceneObject("Introduction") { Children = { carousel, beside } };
        introduction.Add(
            new AspectRatioControl { SettingList = AspectRatioControl.ForAllScreens(introduction.Rect, landscape: 300, portrait: 520) }
        );
        introduction.Add(
            new AdjustScreen
            {
                Arrange = shape =>
                {
                    // Tall: the carousel spans 0.26 to 1 of the height and the words 0 to 0.26,
                    // both at full width. Otherwise the carousel spans 0 to 0.58 of the width and
                    // the words the rest, both at full height. All four anchors are set each time,
                    // so nothing of the other layout remains.
                    var tall = shape == WindowShape.Tall;
                    const float share = 0.58f,
                        above = 0.74f;
                    carousel.Rect.AnchorMin = new Vector2(0, tall ? 1 - above : 0);
                    carousel.Rect.AnchorMax = new Vector2(tall ? 1 : share, 1);
                    beside.Rect.AnchorMin = new Vector2(tall ? 0 : share, 0);
                    beside.Rect.AnchorMax = new Vector2(1, tall ? 1 - above : 1);
                    // The inset parts words and pictures only while they stand side by side;
                    // stacked, it is reset.
                    beside.Need<Column>().Padding = tall ? default : new Insets(32, 0, 0, 0);
                },
            }
        );
        return introduction;
    }
}
