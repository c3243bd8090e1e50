using System.Numerics;
using LocalServer.Packing;
using LocalServer.Tests.Content;
using static LocalServer.Tests.Packing.OpenedPackage;

namespace LocalServer.Tests.Packing;

public sealed class ShowroomPackageTests(ContentCopy content) : IClassFixture<ContentCopy>
{
    readonly OpenedPackage kitchen = new(new PackageList(new ContentLists(content.Folder)).Find("mutfak_adacayi.VN")!.Build());

    [Fact]
    public void Every_surface_knows_what_it_changes_and_offers_materials()
    {
        var surfaces = SharpGLTF.Schema2.Node.Flatten(kitchen.Root).Where(n => ComponentTypes(n).Contains("MaterialChangerScript")).Select(n => Component(n, "MaterialChangerScript")).ToList();

        Assert.Equal(6, surfaces.Count);
        Assert.All(surfaces, surface =>
        {
            var targets = surface["TargetRenderers"]!.AsArray().Select(t => kitchen.Node((string)t!["node"]!)).ToList();
            Assert.All(targets, t => Component(t, "RendererPropertiesScene"));
            Assert.Equal((string)surface["defaultAppliedProductCode"]!, Assert.Single(targets.SelectMany(t => t.Mesh.Primitives).Select(p => p.Material.Name).Distinct()));
            Assert.Contains((string)surface["defaultAppliedProductCode"]!, surface["Materials"]![0]!["IncludedMaterials"]!.AsArray().Select(m => (string)m!));
        });
    }

    [Fact]
    public void Walls_leave_their_windows_open_and_look_into_the_room()
    {
        // The window is 2.10 × 1.40 m, the wall 4.50 × 2.70 m.
        var triangles = kitchen.Node("duvar_2").Mesh.Primitives.Single().GetTriangleIndices()
            .Select(t => new[] { t.Item1, t.Item2, t.Item3 }.Select(i => kitchen.Node("duvar_2").Mesh.Primitives[0].GetVertexAccessor("POSITION").AsVector3Array()[i]).ToArray())
            .Select(t => (Middle: (t[0] + t[1] + t[2]) / 3, Normal: Vector3.Cross(t[1] - t[0], t[2] - t[0]) / 2)).ToList();

        Assert.Equal(4.5f * 2.7f - 2.1f * 1.4f, triangles.Sum(t => t.Normal.Length()), 3);
        Assert.All(triangles, t => Assert.True(Vector3.Dot(t.Normal, -t.Middle with { Y = 0 }) > 0));
    }

    [Fact]
    public void The_camera_sees_the_cooker_from_the_entrance()
    {
        var camera = kitchen.Node("Main Camera");
        var cooker = kitchen.Root.VisualChildren.Single(n => n.Name.StartsWith("ocak_firin"));

        var seen = Vector3.Transform(cooker.WorldMatrix.Translation, Matrix4x4.Invert(camera.WorldMatrix, out var inverse) ? inverse : default);

        Assert.True(seen.Z < -3, "cameras look along their −z");
        Assert.InRange(seen.X / -seen.Z, -.5f, .5f);
    }
}
