using System.Numerics;
using Engine;
using Venmora.Backend;

namespace Venmora.Browsing;

/// <summary>A piece of floor whose boards end as they are laid. Each kind of laying comes as a package.</summary>
static class FloorBoards
{
    public static PackageRequest Load(MaterialProperties tile) =>
        PackageLoader.Current.Load($"{ProjectConfiguration.baseParquetURL}{tile.ParquetType}.VN", tile.Version);

    /// <summary>All shapes of the package as one; absent when it brings none.</summary>
    public static Mesh? Of(PackageRequest package)
    {
        var shapes = package
            .Templates.SelectMany(root => root.All<MeshRenderer>(hiddenToo: true))
            .Select(shape => shape.Mesh)
            .OfType<Mesh>()
            .ToArray();
        if (shapes.Length == 0)
            return null;
        var (order, first) = (new List<int>(), 0);
        foreach (var shape in shapes)
        {
            order.AddRange(shape.Parts.SelectMany(part => part).Select(corner => corner + first));
            first += shape.Positions.Length;
        }
        return new Mesh
        {
            Positions = [.. shapes.SelectMany(shape => shape.Positions)],
            Normals = [.. shapes.SelectMany(shape => shape.Normals)],
            Parts =
            [
                [.. order],
            ],
        };
    }

    /// <summary>Lies on the ground, with as many boards and the picture in its real size.</summary>
    public static Mesh Stretch(Mesh boards, Vector2 size)
    {
        var bounds = boards.Bounds;
        var (low, by) = (bounds.Min, new Vector3(size.X / bounds.Size.X, 1, size.Y / bounds.Size.Z));
        var middle = new Vector3(size.X / 2, 0, size.Y / 2);
        var positions = Array.ConvertAll(boards.Positions, position => (position - low) * by - middle);
        var places = positions.Select(
            (position, corner) =>
            {
                var normal = boards.Normals[corner];
                var up = Math.Abs(normal.Y) > 0.9f ? Vector3.UnitZ : Vector3.UnitY;
                return new Vector2(Vector3.Dot(position, Vector3.Cross(up, -normal)), Vector3.Dot(position, up));
            }
        );
        return new Mesh
        {
            Positions = positions,
            Normals = boards.Normals,
            Uvs = [.. places],
            Parts = boards.Parts,
        };
    }
}
