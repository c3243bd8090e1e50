namespace LocalServer.Packing;

/// <summary>Makes the packages of the demo catalogue.</summary>
public static class Packer
{
    /// <summary>Packs everything in the content folder.</summary>
    /// <param name="progress">Is told the finished part, from 0 to 1.</param>
    public static void PackAll(string contentFolder, string targetFolder, IProgress<float>? progress = null)
    {
        var catalogue = new Catalogue(contentFolder);
        var pictures = new PictureStore(catalogue);
        var jobs = catalogue.Surfaces.Values.Select(s => ($"ZAV/doku/{s.Code}.VN", (Func<byte[]>)(() => Texture(s, new PackageWriter(catalogue, pictures)))))
            .Concat(catalogue.Products.Values.Select(p => ($"ZAV/nesne/{p.Code}.VN", (Func<byte[]>)(() => Build(p, catalogue, new PackageWriter(catalogue, pictures))))))
            .ToList();
        var done = 0;
        Parallel.ForEach(jobs, job =>
        {
            var file = Path.Combine(targetFolder, job.Item1);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file + ".part", job.Item2());
            File.Move(file + ".part", file, true);
            progress?.Report((float)Interlocked.Increment(ref done) / jobs.Count);
        });
    }

    static byte[] Texture(Surface surface, PackageWriter package)
    {
        package.Material(surface.Code);
        return package.ToBytes();
    }

    static byte[] Build(Product product, Catalogue catalogue, PackageWriter package)
    {
        new ProductPackage(catalogue, package).Add(product);
        return package.ToBytes();
    }
}
