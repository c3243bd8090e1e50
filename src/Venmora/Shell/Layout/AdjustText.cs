/*
 * Sizes a label's background, its letters and an optional favourite button for the shape of the
 * window. Being enabled and each change of the element's own size start Adjust, which waits for
 * the end of the frame and then picks the portrait or the landscape set of values.
 */
using System.Collections;
using System.Numerics;
using Engine;

namespace Venmora.Shell;

/// <summary>Gives a label's background a size that follows the number of its letters, and both others in tall windows.</summary>
public sealed class AdjustText : Component
{
    public required SceneObject Background { get; init; }
    public required Text TextField { get; init; }
    public SceneObject? FavoriteButton { get; init; }

    /// <summary>
    /// Width of the background for each character of the text, in landscape windows.
    /// </summary>
    public float LandscapeMultiplier { get; init; }
    public float PortraitMultiplier { get; init; }
    public int LandscapeFontsize { get; init; } = 14;
    public int PortraitFontsize { get; init; } = 14;
    public float LandscapeHeight { get; init; }
    public float PortraitHeight { get; init; }
    public Vector2 LandscapeFavoriteSize { get; init; }
    public Vector2 PortraitFavoriteSize { get; init; }

    protected override void OnEnabled()
    {
        Object.Rect.SizeChanged += Begin;
        Begin();
    }

    protected override void OnDisabled() => Object.Rect.SizeChanged -= Begin;

    void Begin() => Run(Adjust());

    IEnumerator Adjust()
    {
        yield return Wait.FrameEnd;
        var window = Object.World!.WindowSize;
        // The comparison is strict, so a square window takes the landscape values.
        var (letter, height, fontSize, favourite) = window.X < window.Y
            ? (PortraitMultiplier, PortraitHeight, PortraitFontsize, PortraitFavoriteSize)
            : (LandscapeMultiplier, LandscapeHeight, LandscapeFontsize, LandscapeFavoriteSize);
        // The element's own width is the limit for the background. With 8 for each letter, a text
        // of 11 characters asks for 8 * 12 = 96; the one added leaves room at the ends and keeps
        // an empty text from having no width.
        var own = Object.Rect.Size.X;
        // The designer's labels keep the background that they have.
        if (Object.World.SceneName != SceneNames.Designer) (Background.Rect.Width, Background.Rect.Height) = (Math.Min(own, letter * (TextField.Content.Length + 1)), height);
        if (FavoriteButton is not null) (FavoriteButton.Rect.Width, FavoriteButton.Rect.Height) = (favourite.X, favourite.Y);
        TextField.Style = TextField.Style with { Size = fontSize };
    }
}
