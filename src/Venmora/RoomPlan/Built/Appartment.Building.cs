using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.RoomPlan;

public sealed partial class Appartment
{
    /// <summary>Replaces walls, floor and ceiling. What was applied to a wall goes over to the new wall with the same index.</summary>
    public void buildWalls()
    {
        Rebuilding?.Invoke();
        // The old walls leave at the end of the frame; until then their looks can be read.
        wallsGO = wallsGO.OrNone() ?? Object.Child("Walls");
        var before = wallsGO?.Children.ToArray() ?? [];
        var builtHere = walls3D is not null;
        NewContainer();
        // Outwards is to the right of a wall's direction in outlines that run counterclockwise.
        var turned = BuildInsideApp.Area(Outline) < 0;
        walls3D = new SceneObject[Corners.Count];
        for (var i = 0; i < Corners.Count; i++)
        {
            walls3D[i] = MakeWall(i, turned);
            if (i < before.Length)
                TakeLook(before[i], walls3D[i], builtHere);
        }
        if (Corners.Count > 0)
        {
            var centre = Corners.Aggregate(Vector3.Zero, (sum, corner) => sum + corner) / Corners.Count;
            wallsGO!.LocalPosition = new Vector3(-centre.X, height / 2 - centre.Y, -centre.Z);
            TakeProductsAlong(centre);
        }
        Object.LocalPosition = Vector3.Zero;
        Cover(floor, -height / 2);
        Cover(ceiling, height / 2);
        CutWalls();
        Rebuilt?.Invoke();
        Run(Announce());
    }

    /// <summary>Clears the room for a new plan; the corners stay until other ones are set.</summary>
    public void Reset()
    {
        Rebuilding?.Invoke();
        walls3D = null;
        NewContainer();
        var hanging = onWalls.ToArray();
        onWalls.Clear();
        if (Keeper is { } keep)
            keep(hanging);
        else if (Object.ShownInTree)
            Run(DestroyLater(hanging));
        else
            DestroyAll(hanging);
    }

    void NewContainer()
    {
        if (measuring.Exists())
            measuring.Shown = false;
        if (wallsGO.Exists())
            wallsGO.Destroy();
        wallsGO = new SceneObject("Walls");
        Object.Children.Add(wallsGO);
    }

    SceneObject MakeWall(int i, bool turned)
    {
        var wall = WallTemplate.Copy();
        wall.Name = $"{i}";
        PutUp(wall, i, turned);
        wall.Shown = true;
        wallsGO!.Children.Add(wall);
        return wall;
    }

    void PutUp(SceneObject wall, int i, bool turned)
    {
        var (from, to) = (Corners[i], Corners[(i + 1) % Corners.Count]);
        wall.LocalPosition = (from + to) / 2;
        var yaw = float.RadiansToDegrees(MathF.Atan2(to.Z - from.Z, -(to.X - from.X)));
        wall.LocalAngles = new Vector3(0, turned ? yaw + 180 : yaw, 0);
        wall.LocalScale = new Vector3(Vector3.Distance(from, to), height, 1);
        wall.Need<BuiltWall>().Build();
    }

    /// <summary>
    /// Lets the walls that stand there follow their corners while these are being moved. The room keeps its place until it is built anew.
    /// </summary>
    public void FollowCorners()
    {
        if (walls3D is null || walls3D.Length != Corners.Count)
            return;
        var turned = BuildInsideApp.Area(Outline) < 0;
        for (var i = 0; i < Corners.Count; i++)
            PutUp(walls3D[i], i, turned);
        Cover(floor, -height / 2);
        Cover(ceiling, height / 2);
        CutWalls();
    }

    Vector2[] Outline => [.. Corners.Select(Extns.xz)];

    /// <param name="builtHere">Walls that came with the scene count only when somebody has changed them, and know their texture's address
    /// themselves.</param>
    static void TakeLook(SceneObject old, SceneObject wall, bool builtHere)
    {
        var code = old.Get<ObjectProperties>()?.rengi;
        if (!builtHere && code is null or RoomWallDTO.DefaultTexture)
            return;
        if (old.Get<MeshRenderer>() is not { SharedMaterials: { Length: > 0 } materials })
            return;
        wall.Need<MeshRenderer>().SharedMaterials = materials;
        if (wall.Get<ObjectProperties>() is { } record)
            record.rengi = code;
        var look = wall.Get<MaterialChanged>() ?? wall.Add(new MaterialChanged());
        if (old.Get<MaterialChanged>() is { } oldLook)
            look.TakeFrom(oldLook);
        // Whoever changed it has written down what it wears.
        if (!builtHere || look.Changed)
            return;
        var name = materials[0].Name.Replace(" (Instance)", "");
        look.materialURL = materials[0].Shader.Contains("LayeredPBR") ? "Designer_" + name : name;
    }

    void CutWalls()
    {
        if (!cut.Exists())
            return;
        cut.LocalPosition = wallsGO!.LocalPosition + new Vector3(0, height / 2, 0);
        cut.Need<WallCut>().Follow(Outline, height);
    }

    void Cover(SceneObject? surface, float level)
    {
        if (!surface.Exists())
            return;
        surface.Need<MeshRenderer>().Mesh = BuildInsideApp.GenFronXZ(Corners);
        surface.LocalPosition = wallsGO!.LocalPosition + new Vector3(0, level, 0);
        if (surface.Get<BoxCollider>() is not { } old)
            return;
        old.Destroy();
        surface.Add(new BoxCollider { Facing = old.Facing, Outlined = true });
    }

    IEnumerator Announce()
    {
        yield return Wait.PhysicsStep;
        onWallsRebuilded?.Invoke();
    }

    // They go even when the room is hidden before their time has come.
    static IEnumerator DestroyLater(OnWall[] items)
    {
        try
        {
            yield return Wait.Seconds(0.1);
        }
        finally
        {
            DestroyAll(items);
        }
    }

    static void DestroyAll(OnWall[] items)
    {
        foreach (var item in items)
            if (item.Exists())
                item.Object.Destroy();
    }
}
