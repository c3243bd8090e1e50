using System.Numerics;

namespace Engine;

/// <summary>The meshes that a view sees, in the order in which they are best drawn.</summary>
sealed class SurfaceList
{
    /// <param name="Pixels">How many pixels of a whole picture a unit of the mesh takes up at its nearest.</param>
    public readonly record struct Piece(DrawnMesh Mesh, int Part, Look Look, float Pixels, bool IsMirror, bool ShowsPhoto = false)
    {
        public Coat Coat => ShowsPhoto ? Coat.Solid : Look.Coat;
    }

    readonly Occluders occluders = new();
    Piece[] items = new Piece[256];
    ulong[] keys = new ulong[256];

    public int Count { get; private set; }

    /// <summary>The solid ones come first.</summary>
    public int Solids { get; private set; }

    /// <summary>The flat mirror that takes up most of the view: a point on it and the direction it faces.</summary>
    public (Vector3 Place, Vector3 Normal, Bounds Bounds)? Mirror { get; private set; }

    /// <summary>The photo is seen on some of them.</summary>
    public bool ShowsPhoto { get; private set; }

    public ref readonly Piece this[int index] => ref items[index];

    /// <param name="unseen">Also what nobody is to see: shiny things go on mirroring it.</param>
    /// <param name="photo">There is a photo for the surfaces that are to show it.</param>
    public void Gather(SceneContents contents, in Viewpoint view, bool findMirror = false, bool unseen = false, bool photo = false)
    {
        var frustum = new Frustum(view.ToClip);
        occluders.Find(contents, view, frustum);
        Count = Solids = 0;
        Mirror = null;
        ShowsPhoto = false;
        var largest = 0f;
        foreach (var renderer in contents.Meshes)
        {
            if (
                renderer.IsLeftOut
                || renderer.Unseen && !unseen
                || renderer.Drawn is not { Mesh: { } mesh } drawn
                || (view.Layers >> renderer.Object.Layer & 1) == 0
            )
                continue;
            if (
                renderer.OnlyFromFront
                && Vector3.Dot(view.Parallel ? -view.Forward : view.Position - renderer.Object.Position, renderer.Object.Forward) > 1e-3f
            )
                continue;
            var materials = renderer.SharedMaterials;
            // Also for what lies beside the view: looking around must not make pictures arrive.
            var pixels = drawn.Scale * view.PixelsAt(drawn.Bounds.Distance(view.Position));
            for (var part = 0; part < mesh.Parts.Length && materials.Length > 0; part++)
                materials[Math.Min(part, materials.Length - 1)].Look.SeenAt(pixels * mesh.Spreads[part]);
            if (!frustum.Sees(drawn.Bounds) || occluders.Hide(drawn.Bounds))
                continue;
            var distance = Math.Max(0, Vector3.Dot(drawn.Bounds.Centre - view.Position, view.Forward));
            var end = distance + Vector3.Dot(drawn.Bounds.Size, Vector3.Abs(view.Forward)) / 2;
            var parts = mesh.Parts.Length;
            if (
                renderer.Mesh is { FirstBehind: var first }
                && first < parts
                && !unseen
                && renderer.Object.PointToLocal(view.Position).Z > 0
            )
                parts = first;
            for (var part = 0; part < parts && materials.Length > 0; part++)
            {
                if (mesh.Parts[part].Count == 0)
                    continue;
                var look = materials[Math.Min(part, materials.Length - 1)].Look;
                var showsPhoto = photo && renderer.ShowsBackground;
                ShowsPhoto |= showsPhoto;
                var mirrors = look.Mirrors && findMirror && !showsPhoto;
                var piece = new Piece(drawn, part, look, pixels, mirrors, showsPhoto);
                Add(piece, piece.Coat == Coat.SeeThrough ? distance : end);
                if (mirrors && FaceOf(drawn, part, view.Position) is { } face)
                {
                    var size = face.Bounds.Size.LengthSquared() / Math.Max(distance * distance, 0.01f);
                    if (size < largest || size < 0.002f)
                        continue;
                    largest = size;
                    Mirror = face;
                }
            }
        }
        // All mirrors in its plane show the same picture, which must reach as far as they do.
        if (Mirror is { } shared)
            for (var i = 0; i < Count; i++)
                if (FaceInMirror(items[i], view.Position) is { } other)
                    Mirror = shared = shared with { Bounds = shared.Bounds.With(other) };
        Array.Sort(keys, items, 0, Count);
    }

    /// <summary>The bounds of a mirror that lies in the plane of <see cref="Mirror"/>.</summary>
    public Bounds? FaceInMirror(in Piece item, Vector3 eye) =>
        item.IsMirror
        && Mirror is { } face
        && FaceOf(item.Mesh, item.Part, eye) is { } own
        && Vector3.Dot(own.Normal, face.Normal) > 0.999f
        && MathF.Abs(Vector3.Dot(own.Place - face.Place, face.Normal)) < 0.02f
            ? own.Bounds
            : null;

    void Add(in Piece item, float distance)
    {
        if (Count == items.Length)
        {
            Array.Resize(ref items, Count * 2);
            Array.Resize(ref keys, Count * 2);
        }
        items[Count] = item;
        keys[Count++] = Key(item, distance);
        if (item.Coat != Coat.SeeThrough)
            Solids++;
    }

    static ulong Key(in Piece item, float distance)
    {
        var look = item.Look;
        var far = BitConverter.SingleToUInt32Bits(distance);
        var queue = (ulong)Math.Clamp(look.Queue, 0, 8191);
        if (item.Coat == Coat.SeeThrough)
            return 1ul << 63 | queue << 48 | ~far;
        // What ends near the eye comes first, which saves the light on walls and floors behind it. Among about equal ones, the same
        // materials and meshes come together.
        return (item.Coat == Coat.Cutout ? 1ul << 62 : 0)
            | queue << 48
            | (ulong)(far >> 20) << 32
            | (ulong)(look.Id & 0xFFFFF) << 12
            | item.Mesh.Mesh!.Id & 0xFFF;
    }

    /// <summary>The face of a thin piece that looks towards the eye.</summary>
    public static (Vector3 Place, Vector3 Normal, Bounds Bounds)? FaceOf(DrawnMesh mesh, int part, Vector3 eye)
    {
        var bounds = mesh.Mesh!.PartBounds[part];
        var size = bounds.Size;
        var thin =
            size.X <= size.Y && size.X <= size.Z ? 0
            : size.Y <= size.Z ? 1
            : 2;
        var others = (size.X + size.Y + size.Z - size[thin]) / 2;
        if (size[thin] > others * 0.08f)
            return null;

        ref readonly var place = ref mesh.Place;
        var column = new Vector3(place.NormalX[thin], place.NormalY[thin], place.NormalZ[thin]);
        if (column.LengthSquared() == 0)
            return null;
        var normal = Vector3.Normalize(column);
        var middle = ToWorld(place, bounds.Centre);
        if (Vector3.Dot(eye - middle, normal) < 0)
            normal = -normal;
        var edge = Vector3.Zero;
        edge[thin] = size[thin] / 2;
        var thickness = Vector3.Abs(ToWorld(place, bounds.Centre + edge) - middle).Length();
        var world = Bounds.None;
        for (var i = 0; i < 8; i++)
            world = world.With(
                ToWorld(
                    place,
                    new Vector3(
                        (i & 1) == 0 ? bounds.Min.X : bounds.Max.X,
                        (i & 2) == 0 ? bounds.Min.Y : bounds.Max.Y,
                        (i & 4) == 0 ? bounds.Min.Z : bounds.Max.Z
                    )
                )
            );
        return (middle + normal * thickness, normal, world);
    }

    public static Vector3 ToWorld(in SurfaceShader.Place place, Vector3 point)
    {
        var p = new Vector4(point, 1);
        return new Vector3(Vector4.Dot(place.X, p), Vector4.Dot(place.Y, p), Vector4.Dot(place.Z, p));
    }
}
