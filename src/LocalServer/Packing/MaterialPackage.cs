namespace LocalServer.Packing;

/// <summary>One material, on a plane as large as its picture so that modelling programs show it.</summary>
static class MaterialPackage
{
    public static void Add(PackageWriter package, Surface surface)
    {
        var (x, y) = (surface.SizeCm[0] / 200, surface.SizeCm[1] / 200);
        package.AddRoot("ornek").Mesh = new Faces()
            .Add(new(-x, -y, 0), new(x, -y, 0), new(x, y, 0), new(-x, y, 0))
            .ToMesh(package, "ornek", surface.Code);
    }
}
