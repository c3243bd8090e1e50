namespace LocalServer.Packing;

/// <summary>Makes the packages of the demo catalogue.</summary>
public static class Packer
{
    /// <summary>Packs everything in the content folder; what is there already and still fits its sources is kept.</summary>
    /// <param name="progress">Is told the finished part, from 0 to 1.</param>
    /// <exception cref="PackingException">Some sources are wrong; all other packages are there.</exception>
    public static void PackAll(string contentFolder, string targetFolder, IProgress<float>? progress = null) =>
        new PackageStore(contentFolder, targetFolder).PackAllAsync(progress).GetAwaiter().GetResult();
}
