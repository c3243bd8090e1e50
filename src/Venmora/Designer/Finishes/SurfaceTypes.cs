using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>A finish in which materials come.</summary>
public sealed class Surface
{
    /// <summary>As products and packages name it.</summary>
    public string? SurfaceCode { get; set; }

    /// <summary>Its name in Turkish.</summary>
    public string? SurfaceTitle { get; set; }

    /// <summary>Its name in the language packs.</summary>
    public int TranslationId { get; set; }
}

/// <summary>The finishes that there are, fetched when the program starts.</summary>
public sealed class SurfaceTypes : Component
{
    static SurfaceTypes? instance;

    readonly ContentList<Surface> surfaces = new("SurfaceTypes.txt", "SurfaceTypes");

    /// <summary>Raised when they have arrived: whoever names finishes writes them anew.</summary>
    public static event Action? Arrived;

    public static SurfaceTypes? Instance => instance.OrNone();

    /// <summary>Absent until they have arrived.</summary>
    public List<Surface>? SurfaceList => surfaces.Items;

    protected override void OnCreated()
    {
        if (Object.World!.KeepOnly(this, ref instance))
            Run(Load());
    }

    IEnumerator Load()
    {
        yield return surfaces.Load();
        Arrived?.Invoke();
    }

    /// <summary>A finish in the user's language; its code where it has no name.</summary>
    public static string TitleOf(string code)
    {
        if (Instance?.SurfaceList?.Find(surface => surface.SurfaceCode == code) is not { } known)
            return code;
        if (Translation.TranslationInstance?.Translate(known.TranslationId) is { Length: > 0 } title)
            return title;
        return Texts.InTurkish && known.SurfaceTitle is { Length: > 0 } own ? own : code;
    }
}
