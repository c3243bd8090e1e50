using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>What a showroom's package does not bring: daylight, the view through the windows, and what the visitor can do.</summary>
static class ShowroomVisit
{
    public static void Begin(World world, Action leave)
    {
        // A second one would take the first one's colours for those to give back.
        if (world.All<MasterSkinManager>().FirstOrDefault() is { } skin)
            skin.Allowed = true;
        SceneBackgroundScript.KeepOne(world);
        var sun = Daylight.Sun();
        world.Add(Daylight.Sky());
        world.Add(sun);
        if (Camera.Main is not { } camera)
            return;
        (camera.ShowsOutside, camera.Bloom) = (true, Settings.HasBloom);
        Daylight.LetIn(sun, FindWindow(world), camera.Object);
        SceneUserInterface.Instance().Arrive(camera.Object, leave);
    }

    /// <summary>The way into the room from its largest pane with nothing behind it.</summary>
    static float? FindWindow(World world)
    {
        var (largest, inwards) = (0f, (float?)null);
        foreach (var pane in world.All<MeshRenderer>())
        {
            if (pane.Mesh is not { } mesh || !pane.SharedMaterials.Any(material => material.Shader == "Transparent"))
                continue;
            var bounds = mesh.Bounds.Transformed(pane.Object.ToWorld);
            var (size, middle) = (bounds.Size, bounds.Centre);
            var across = size.X < size.Z ? Vector3.UnitX : Vector3.UnitZ;
            var area = Math.Max(size.X, size.Z) * size.Y;
            if (area <= largest)
                continue;
            foreach (var outwards in (ReadOnlySpan<Vector3>)[across, -across])
                if (!world.Space.Cast(new Ray(middle, outwards), out _))
                    (largest, inwards) = (area, float.RadiansToDegrees(MathF.Atan2(-outwards.X, -outwards.Z)));
        }
        return inwards;
    }
}
