/*
 * Turns one trend or piece of news into a scene object that StaggeredGrid can lay out. Both public
 * Make methods settle the words and their height; the private Make puts a picture that loads later
 * above them, while a plain trend gets a tinted face instead. Either way ends in Frame, which
 * attaches the click. The NewsCard component stays on the result, where the grid reads IsPlain,
 * WordsHeight and HeightAt from it.
 */
using System.Collections;
using System.Drawing;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>A trend or a piece of news, which leads to its page. A trend without a picture is a plain coloured card.</summary>
sealed class NewsCard : Component
{
    /// <summary>The colour that means a picture, and a plain card's height in a single column.</summary>
    const string WithPicture = "#ffffff";
    /// <summary>
    /// UsualShare is height over width, assumed while no picture is there: a news card 320 wide
    /// takes 320 * 0.625 + 76 = 276, and with a picture of 800 by 400 it takes 320 * 0.5 + 76 =
    /// 236.
    /// </summary>
    const float PlainHeight = 160,
        UsualShare = 0.625f;

    Engine.Image? picture;

    /// <summary>Tinted with a colour, without a picture.</summary>
    public bool IsPlain { get; private init; }

    /// <summary>Below the picture.</summary>
    public float WordsHeight { get; private init; }

    /// <summary>As high as the picture's proportions ask for.</summary>
    public float HeightAt(float width) =>
        IsPlain ? PlainHeight : WordsHeight + width * (picture?.Picture is { } shown ? (float)shown.Height / shown.Width : UsualShare);

    public static SceneObject Make(WebJson.Trend trend, int fontSize, Action<string> open)
    {
        var style = TextStyle.Large.Strong with { Size = fontSize, Line = fontSize + 6 };
        if (trend.color == WithPicture)
            return Make(
                "TrendPrefab",
                new NewsCard { WordsHeight = 56 },
                trend.image,
                trend.link,
                open,
                Ui.Label("Text", trend.title ?? "", style, lines: 2)
            );
        var ground = Tint(trend.color);
        // Green weighs most and blue least: yellow gives 0.3 + 0.6 = 0.9 and takes dark ink, pure
        // red gives 0.3 and takes white.
        var ink = ground.R * 0.3f + ground.G * 0.6f + ground.B * 0.1f > 0.6f ? Palette.Ink : Engine.Colour.White;
        var face = new SceneObject(
            "Face",
            new Engine.Image { Colour = ground, Radius = 12 },
            new Column { Padding = 16, Justify = Align.End }
        )
        {
            Rect = { Grow = 1 },
            Children = { Ui.Label("Text", trend.title ?? "", style, ink, lines: 4) },
        };
        // HeightAt ignores WordsHeight for a plain card, but with several columns the grid adds it
        // to the cell, so it must equal that of the trends with a picture or their rows no longer
        // line up.
        return Frame("TrendPrefab", new NewsCard { IsPlain = true, WordsHeight = 56 }, trend.link, open, face);
    }

    public static SceneObject Make(WebJson.News news, int fontSize, Action<string> open) =>
        Make(
            "NewsPrefab",
            new NewsCard { WordsHeight = 76 },
            news.image,
            news.link,
            open,
            Ui.Label("Date", $"{news.day} {news.month}".Trim(), TextStyle.Small, Palette.Ink3),
            Ui.Label("NewsSubText", news.title ?? "", TextStyle.Large.Strong with { Size = fontSize, Line = fontSize + 6 }, lines: 2)
        );

    static SceneObject Make(
        string name,
        NewsCard card,
        WebJson.Image? image,
        string? link,
        Action<string> open,
        params ReadOnlySpan<SceneObject> words
    )
    {
        card.picture = new Engine.Image { Colour = Palette.Sunken, Radius = 12 };
        var preview = new SceneObject("PreviewImage", card.picture, new Arriving { Path = image?.originalUrl }) { Rect = { Grow = 1 } };
        var below = new SceneObject("Words", new Column { Padding = new Insets(0, 8, 0, 0), Spacing = 2 })
        {
            // The grid counts with this same height, so the picture, which grows, gets just what
            // the grid reckoned for it.
            Rect = { Height = card.WordsHeight },
        }.With(words);
        return Frame(name, card, link, open, preview, below);
    }

    static SceneObject Frame(string name, NewsCard card, string? link, Action<string> open, params ReadOnlySpan<SceneObject> children)
    {
        var frame = new Card { Framed = false };
        if (!string.IsNullOrEmpty(link))
            frame.Clicked += () => open(link);
        return new SceneObject(name, frame, card, new Column()).With(children);
    }

    static Engine.Colour Tint(string? colour)
    {
        try
        {
            return Engine.Colour.Hex((uint)ColorTranslator.FromHtml(colour ?? "").ToArgb() & 0xFFFFFF);
        }
        catch (Exception error) when (error is ArgumentException or FormatException or OverflowException)
        {
            // Text that is no colour costs a card its own tint, not the whole list being built.
            return Palette.Accent;
        }
    }

    /// <summary>The card's height may follow its picture.</summary>
    sealed class Arriving : ArrivingPicture
    {
        protected override Engine.Colour Ground => Palette.Sunken;

        protected override IEnumerator Fetch(string wanted) =>
            Previews
                .Of(Object.World!)
                .Load(wanted, picture =>
                {
                    Show(picture);
                    // In a single column HeightAt depends on the picture's proportions, so the
                    // layout is told once the picture is shown.
                    Object.Rect.Changed();
                });
    }
}
