using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

// While the camera stands still and things move, the picture is kept and only changed where they are.
public sealed partial class SceneDrawer
{
    // Things that have not moved for so long stand. Until then, nobody is to wait for a whole picture between two steps of the hand.
    const double Standing = 0.15;

    // How far around a thing the floor and the walls are darker, in the world.
    const float Around = 0.6f;

    // The outline of a marked thing needs room, too; in pixels.
    const float Outline = 16;

    // Where more than this part of the picture changes, small whole pictures come faster.
    const float MostChanged = 0.5f;

    /// <summary>What has changed in a picture; everything also stands for what is not known.</summary>
    enum News
    {
        Parts,
        Light,
        Everything,
    }

    readonly List<Box> stale = [],
        moving = [];
    bool leavesOut;

    /// <summary>Draws what has changed into the kept picture, where that is all.</summary>
    News DrawChanges(Camera camera, ViewPicture view, double now)
    {
        var surroundings = SurroundingsOf(camera);
        var stays = surroundings == view.Surroundings;
        view.Surroundings = surroundings;
        if (!frugal || !stays || camera.BackgroundPicture is not null || camera.Grading.Sharpness > 0 || !view.Things.AreKnown)
            return News.Everything;

        var things = view.Things;
        var changed = things.Follow(world!.Contents, now);
        if (irradiance.IsComing && !things.AreReshaped && things.Left.Count > 0)
            irradiance.Clear(things.Left);
        if (things.AreReshaped || view.Kept is null && !changed || view.Layers == 0 && view.Kept is null or { IsBeingReplaced: true })
            return News.Everything;
        // The light arrives by itself.
        if (!changed && things.Moving.Count + things.Restyled.Count == 0)
            return News.Light;

        var layer = view.Layers > 0 ? view.Layers - 1 : view.Kept!.Layer;
        var eye = EyeOf(camera, view, layer);
        seen.Gather(world.Contents, eye, findMirror: true);
        stale.Clear();
        moving.Clear();
        FindParts(things.Restyled, eye, view, stale);
        FindParts(things.Moving, eye, view, moving);
        if (AreaOf(stale) + AreaOf(moving) > MostChanged * view.Width * view.Height)
            return News.Everything;

        if (view.Layers > 0)
            Keep(camera, view, eye);
        var kept = view.Kept!;
        foreach (var part in kept.Parts)
            view.Changed = view.Changed.With(part);
        kept.Clear();
        view.Layers = layer;
        // Another camera may have been moving.
        surfaces.IsMoving = false;
        // Shadows that are gone, and those that have come. What moves throws none in the sun: it would change too much of the picture.
        FindParts(things.Stale, eye, view, stale);
        DrawOnly(view, moving: false);
        DrawShadow(PlaceOnSun(layer));
        FindParts(things.Stale, eye, view, stale);
        foreach (var part in stale)
        {
            DrawPart(camera, view, eye, part);
            kept.TakeLight(part);
            darkroom.DevelopPart(camera, view, eye, WhiteOf(camera), part);
            kept.Take(part);
            view.Changed = view.Changed.With(part);
        }
        foreach (var part in moving)
        {
            if (NeedsAll(view, eye, part))
            {
                DrawAll(view);
                DrawPart(camera, view, eye, part);
            }
            else
                DrawMoving(camera, view, eye, part);
            darkroom.DevelopPart(camera, view, eye, WhiteOf(camera), part);
            kept.Parts.Add(part);
            view.Changed = view.Changed.With(part);
        }
        DrawAll(view);
        view.Layers = 0;
        return News.Parts;
    }

    void Forget(ViewPicture view)
    {
        view.Things.Forget();
        if (view.Kept is null)
            return;
        view.ShowFinished();
        worthShowing++;
    }

    /// <summary>Goes on from the last picture of the view at rest.</summary>
    void Keep(Camera camera, ViewPicture view, in Viewpoint eye)
    {
        // Not every picture at rest has been worth showing.
        if (view.Kept is null && !int.IsPow2(view.Layers) && view.Layers != FinishedLayers)
            worthShowing++;
        (view.Kept ??= new KeptPicture(gl, view)).Begin();
        darkroom.ExposeAgain(camera, view, eye, WhiteOf(camera));
        view.Layers = 0;
    }

    void DrawOnly(ViewPicture view, bool moving)
    {
        view.Things.DrawOnly(moving);
        leavesOut = true;
    }

    void DrawAll(ViewPicture view)
    {
        view.Things.DrawAll();
        leavesOut = false;
    }

    /// <summary>Draws all that is seen in a part of the picture.</summary>
    void DrawPart(Camera camera, ViewPicture view, in Viewpoint eye, Box part)
    {
        seen.Gather(world!.Contents, eye, findMirror: true);
        if (seen.Mirror is { } face)
            DrawMirror(camera, view, eye, face);
        Begin(view, part);
        DrawWorld(eye, camera, seen, view.Width, view.Height, view.Layers);
        gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>Draws only what moves, over the light that is there.</summary>
    void DrawMoving(Camera camera, ViewPicture view, in Viewpoint eye, Box part)
    {
        DrawOnly(view, moving: true);
        seenElsewhere.Gather(world!.Contents, eye);
        Begin(view, part);
        DrawThings(eye, camera, seenElsewhere, view.Width, view.Height, view.Layers);
        gl.Disable(EnableCap.ScissorTest);
    }

    void Begin(ViewPicture view, Box part)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, view.SceneFrame);
        gl.Viewport(0, 0, (uint)view.Width, (uint)view.Height);
        Darkroom.Clip(gl, part, view.Height);
    }

    /// <summary>Whether something else lies over what moves: glass before it, or a mirror in which it is seen.</summary>
    bool NeedsAll(ViewPicture view, in Viewpoint eye, Box part)
    {
        Span<Vector3> points = stackalloc Vector3[8];
        if (seen.Mirror is { } mirror)
        {
            Corners(mirror.Bounds, points);
            if (PartOf(points, eye, view).Touches(part))
                return true;
        }
        foreach (var thing in view.Things.SeenThrough)
        {
            Corners(thing, points);
            var cover = PartOf(points, eye, view);
            if (!cover.Touches(part))
                continue;
            foreach (var (space, _, _) in view.Things.Moving)
            {
                if (Along(eye, thing, -1) > Along(eye, space, 1))
                    continue;
                Corners(space, points);
                if (cover.Touches(PartOf(points, eye, view)))
                    return true;
            }
        }
        return false;
    }

    /// <summary>How far away the near end of a space is, by −1, or its far end, by 1.</summary>
    static float Along(in Viewpoint eye, in Bounds space, float end) =>
        Vector3.Dot(space.Centre - eye.Position, eye.Forward) + end * Vector3.Dot(space.Size / 2, Vector3.Abs(eye.Forward));

    /// <summary>Differs when something has changed that is seen all over the picture.</summary>
    ulong SurroundingsOf(Camera camera)
    {
        var contents = world!.Contents;
        var stamp = new Stamp(camera.Version);
        stamp.Add(camera.Object.PoseVersion, world.Quality.Multisampling);
        Add(ref stamp, contents.Suns);
        Add(ref stamp, contents.Lamps);
        Add(ref stamp, contents.Skies);
        return stamp.Value;
    }

    static float AreaOf(List<Box> parts)
    {
        var area = 0f;
        foreach (var part in parts)
            area += part.Area;
        return area;
    }

    /// <summary>
    /// Finds the parts of a view, in pixels from its upper left, in which something can be seen of what fills these spaces: the things with
    /// their shadows, and their mirror pictures.
    /// </summary>
    void FindParts(List<Bounds> spaces, in Viewpoint eye, ViewPicture view, List<Box> parts)
    {
        Span<Vector3> points = stackalloc Vector3[12];
        foreach (var space in spaces)
        {
            Corners(space, points);
            AddParts(points[..(ThrowShadow(space, points[8..]) ? 12 : 8)], eye, view, parts);
        }
    }

    void FindParts(List<ShownThings.Thing> things, in Viewpoint eye, ViewPicture view, List<Box> parts)
    {
        Span<Vector3> points = stackalloc Vector3[8];
        foreach (var thing in things)
        {
            Corners(thing.Own, points);
            foreach (ref var point in points)
                point = Vector3.Transform(point, thing.ToWorld);
            AddParts(points, eye, view, parts);
        }
    }

    void AddParts(Span<Vector3> points, in Viewpoint eye, ViewPicture view, List<Box> parts)
    {
        Add(parts, PartAround(points, eye, view));
        if (seen.Mirror is not { } mirror)
            return;
        // What stands behind a mirror is not seen in it.
        foreach (ref var point in points)
            point -= 2 * MathF.Max(0, Vector3.Dot(point - mirror.Place, mirror.Normal)) * mirror.Normal;
        Span<Vector3> edges = stackalloc Vector3[8];
        Corners(mirror.Bounds, edges);
        Add(parts, PartAround(points, eye, view).Within(PartOf(edges, eye, view)));
    }

    static Box PartAround(ReadOnlySpan<Vector3> points, in Viewpoint eye, ViewPicture view)
    {
        var part = PartOf(points, eye, view);
        if (part.IsEmpty)
            return part;
        var nearest = float.PositiveInfinity;
        foreach (var point in points)
            nearest = MathF.Min(nearest, Vector3.Dot(point - eye.Position, eye.Forward));
        var beside = MathF.Ceiling(Math.Clamp(Around * eye.PixelsAt(nearest), Outline, view.Height));
        var above = MathF.Max(MathF.Ceiling(beside / 2), Outline);
        return new Box(part.Left - beside, part.Top - above, part.Right + beside, part.Bottom + above).Within(
            new Box(0, 0, view.Width, view.Height)
        );
    }

    static void Add(List<Box> parts, Box part)
    {
        if (part.IsEmpty)
            return;
        for (var i = parts.Count - 1; i >= 0; i--)
        {
            if (!parts[i].Touches(part))
                continue;
            part = part.With(parts[i]);
            parts.RemoveAt(i);
            i = parts.Count;
        }
        parts.Add(part);
    }

    static void Corners(in Bounds space, Span<Vector3> points)
    {
        for (var i = 0; i < 8; i++)
            points[i] = new Vector3(
                (i & 1) == 0 ? space.Min.X : space.Max.X,
                (i & 2) == 0 ? space.Min.Y : space.Max.Y,
                (i & 4) == 0 ? space.Min.Z : space.Max.Z
            );
    }

    /// <summary>Finds the end of the shadow that the sun throws. False where it does not shine.</summary>
    bool ThrowShadow(in Bounds space, Span<Vector3> points)
    {
        if (world!.Contents.Suns is not [{ Shadows: true, Intensity: > 0 } sun, ..] || !shadow.FindLit(space, points))
            return false;
        var (way, low, high) = (sun.Object.Forward, irradiance.Corner, irradiance.Corner + irradiance.Size);
        foreach (ref var point in points)
        {
            var far = float.PositiveInfinity;
            for (var axis = 0; axis < 3; axis++)
                if (way[axis] != 0)
                    far = MathF.Min(far, MathF.Max(0, ((way[axis] > 0 ? high : low)[axis] - point[axis]) / way[axis]));
            point += way * far;
        }
        return true;
    }

    static Box PartOf(ReadOnlySpan<Vector3> points, in Viewpoint eye, ViewPicture view)
    {
        var all = new Box(0, 0, view.Width, view.Height);
        var (low, high) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        var toClip = eye.ToClip;
        var behind = 0;
        foreach (var point in points)
        {
            var at = Vector4.Transform(point, toClip);
            if (at.W < 0.01f)
            {
                behind++;
                continue;
            }
            var spot = (new Vector2(at.X, -at.Y) / at.W / 2 + new Vector2(0.5f)) * new Vector2(view.Width, view.Height);
            (low, high) = (Vector2.Min(low, spot), Vector2.Max(high, spot));
        }
        // What reaches behind the eye may be seen anywhere.
        if (behind > 0)
            return behind == points.Length ? default : all;
        return new Box(MathF.Floor(low.X), MathF.Floor(low.Y), MathF.Ceiling(high.X), MathF.Ceiling(high.Y)).Within(all);
    }
}
