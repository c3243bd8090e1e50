using System.Numerics;

namespace LocalServer.Packing;

/// <summary>One material, on a plane as large as its picture so that modelling programs show it.</summary>
static class MaterialPackage
{
    public static void Add(PackageWriter package, Surface surface)
    {
        var (width, height) = (surface.SizeCm[0] / 100, surface.SizeCm[1] / 100);
        package.AddRoot("ornek").Mesh = package.Plane("ornek", surface.Code, new Vector3(width, 0, 0), new Vector3(0, height, 0));
    }
}
