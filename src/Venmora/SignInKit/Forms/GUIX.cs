using System.Numerics;
using Engine;

namespace Venmora.SignInKit;

/// <summary>Lets something that was laid out for one screen fill any other, stretched in both directions by itself.</summary>
public static class GUIX
{
    public static float screenWidth { get; private set; } = 2048;
    public static float screenHeight { get; private set; } = 1536;

    /// <summary>By how much what is drawn now is stretched.</summary>
    public static Vector2 Scale { get; private set; } = Vector2.One;

    public static void SetScreenSize(float width, float height) => (screenWidth, screenHeight) = (width, height);

    public static void FixScreenSize() => Scale = World.Current.Interface.Size / new Vector2(screenWidth, screenHeight);

    public static void ResetDisplay() => Scale = Vector2.One;
}
