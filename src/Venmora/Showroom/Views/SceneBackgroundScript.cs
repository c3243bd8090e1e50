using Engine;

namespace Venmora.Showroom;

/// <summary>A background that a showroom brings. It stays while the visitor goes from one showroom to the next.</summary>
public sealed class SceneBackgroundScript : Component
{
    bool kept;

    /// <summary>The first one that came is kept; others give way to it.</summary>
    internal static void KeepOne(World world)
    {
        var all = world.All<SceneBackgroundScript>().ToArray();
        var first = Array.Find(all, background => background.kept) ?? all.FirstOrDefault();
        foreach (var background in all)
            if (background != first)
                background.Object.Destroy();
        if (first is null or { kept: true })
            return;
        first.kept = true;
        world.KeepAcrossScenes(first.Object);
    }

    /// <summary>The visitor has left the showrooms.</summary>
    internal static void Leave(World world)
    {
        foreach (var background in world.All<SceneBackgroundScript>(hiddenToo: true))
            if (background.kept)
                background.Object.Destroy();
    }
}
