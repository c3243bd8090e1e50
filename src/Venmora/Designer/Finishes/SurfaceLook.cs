using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>What a surface can be dressed in.</summary>
/// <param name="Code">The texture's code or address, as designs store it.</param>
/// <param name="Finish">The code of its finish, if it was given one.</param>
public sealed record SurfaceLook(Material Material, string Code, string? Finish = null);

/// <summary>A texture on its way from its package, together with the finish that it shall have.</summary>
public sealed class SurfaceLookRequest : IWait
{
    /// <summary>Finishes that mirror what is around them; on all others that would only be a veil.</summary>
    static readonly HashSet<string> shining =
    [
        "hg",
        "high gloss düz",
        "ahşap",
        "simli",
        "desenli",
        "metal",
        "süper gloss",
        "gloss",
        "parlak",
    ];

    /// <summary>Seconds for which pictures may be unpacked before something grey is shown.</summary>
    const double LongestUnpacking = 3;

    readonly PackageRequest texture;
    readonly PackageRequest? relief;
    SurfaceLook? look;

    public SurfaceLookRequest(string code, string? finish = null)
    {
        (Code, Finish) = (code, string.IsNullOrEmpty(finish) ? null : finish);
        var version = PreProcessor.VersionOf(code);
        texture = PackageLoader.Current.Load(PreProcessor.AddressOf(code, DownloadType.Texture), version);
        if (Finish is not null)
            relief = PackageLoader.Current.Load(
                PreProcessor.AddressOf(VenmoraTreeNode.DesignerPrefix + Finish.ToLowerInvariant(), DownloadType.Texture),
                version
            );
    }

    public string Code { get; }
    public string? Finish { get; }

    SurfaceLookRequest(string code, string? finish, int version)
    {
        (Code, Finish) = (code, finish);
        texture = Load(code);
        if (finish is not null)
            relief = Load(finish);

        PackageRequest Load(string name) =>
            PackageLoader.Current.Load($"{ProjectConfiguration.baseTextureURL}{Uri.EscapeDataString(name.ToLowerInvariant())}.VN", version);
    }

    /// <summary>The same from the folder of the catalogue that customers browse.</summary>
    public static SurfaceLookRequest OfCatalogue(string code, string? finish, int version) => new(code, finish, version);

    /// <summary>The share that has arrived, from 0 to 1.</summary>
    public float Progress => relief is null ? texture.Progress : (texture.Progress + relief.Progress) / 2;

    /// <summary>The user does not want to wait for it.</summary>
    public bool Cancelled { get; private set; }

    public void Cancel()
    {
        Cancelled = true;
        Release();
    }

    public bool Done => texture.Done && relief is null or { Done: true };

    /// <summary>Why there is no texture; empty when there is one. It may still lack its finish.</summary>
    public string Error =>
        !texture.Done ? ""
        : texture.Failed ? texture.Error
        : Look is null ? "The package holds no material."
        : "";

    /// <summary>Nobody has answered for the texture.</summary>
    public bool NotReached => texture.NotReached;

    public bool LacksFinish => relief is { Done: true, Materials.Count: 0 };

    /// <summary>
    /// Whether the finish shows what is around it. Absent without one, and for a product that is matt by itself and stays as it is.
    /// </summary>
    public bool? Mirrors =>
        Finish is null || Code.Contains("mat", StringComparison.OrdinalIgnoreCase) ? null : shining.Contains(Finish.ToLowerInvariant());

    /// <summary>Absent until it has arrived.</summary>
    public SurfaceLook? Look =>
        look ??= Done && texture.Materials.LastOrDefault() is { } material ? new SurfaceLook(Finished(material), Code, Finish) : null;

    /// <summary>Waits until the look that has arrived can be drawn as well, so that nothing grey shows meanwhile.</summary>
    public IEnumerator Unpacked()
    {
        var (world, since) = (World.Current, World.Current.Clock.RealNow);
        while (Look is { } look && !world.CanShow(look.Material) && world.Clock.RealNow - since < LongestUnpacking)
            yield return null;
    }

    Material Finished(Material material)
    {
        if (relief?.Materials.FirstOrDefault() is not { } source)
            return material;
        var finished = material.Copy();
        if (Mirrors is not null)
            MaterialConvertion.ChangeNormal(finished, source);
        finished.Set("_EnvReflectionStrength", Mirrors == true ? source.GetNumber("_EnvReflectionStrength", 1) : 0);
        return finished;
    }

    /// <summary>The packages are not needed any more; a look that was taken out lives on.</summary>
    public void Release()
    {
        texture.Release();
        relief?.Release();
    }

    void IWait.Abandon() => Release();
}
