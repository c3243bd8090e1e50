namespace Engine;

public sealed partial class World
{
    internal SceneContents Contents { get; } = new();

    /// <summary>How much effort goes into the 3D picture.</summary>
    public DrawingQuality Quality { get; } = new();

    /// <summary>The drawer that shows this world; there is none before the window is open.</summary>
    internal SceneDrawer? Drawer { get; set; }

    /// <summary>Whether what is shown will get better by itself, because something is still on its way.</summary>
    public bool AwaitsBetterPicture => AwaitsBetterView || Interface.AwaitsPictures;

    /// <summary>The same for the 3D view alone: its textures and its light.</summary>
    public bool AwaitsBetterView => Drawer is { IsWaiting: true };

    /// <summary>Hides the whole 3D view while it is shown. What nobody sees is made ready, and drawn only when it is finished.</summary>
    public SceneObject? ViewCover { get; set; }

    internal bool IsViewCovered => ViewCover is { ShownInTree: true } cover && cover.Exists();

    /// <summary>
    /// How many textures the 3D picture still lacks, and the light as one more: until there are none, its colours are wrong.
    /// </summary>
    public int MissingFromPicture => Drawer?.Missing ?? 0;

    /// <summary>
    /// Whether a material can be drawn at once. Asking has its pictures unpacked, so whoever puts it on a surface only then never shows a
    /// grey one.
    /// </summary>
    public bool CanShow(Material material) => Drawer?.CanShow(material) ?? true;

    /// <summary>Materials, meshes and textures belong to no world: a change of theirs concerns the one that is shown.</summary>
    internal static void RequestDrawOfCurrent() => current?.RequestDraw();
}
