using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

// While the camera stands still and things move, only the parts of the picture around them are drawn anew.
public sealed partial class SceneDrawer
{
    // Things that have not moved for so long stand. Until then, nobody is to wait for a whole picture between two steps of the hand.
    const double Standing = 0.15;

    // How far around a thing the floor and the walls are darker, in the world.
    const float Around = 0.8f;

    // Where larger parts change, nothing is gained.
    const float MostChanged = 0.6f;

    // Parts have to come faster than whole pictures, also on machines that can only draw those in a small size.
    const float PartsScale = 0.7f;

    /// <summary>The sun's shadow is without the moving things just now.</summary>
    bool leavesOut;

    /// <summary>Draws what moves into the kept picture. False when the picture has to be drawn as a whole.</summary>
    bool DrawMoving(Camera camera, ViewPicture view, int layers, ulong surroundings, double now)
    {
        var kept = view.Kept;
        if (!frugal || camera.BackgroundPicture is not null || camera.Grading.Sharpness > 0 || !kept.Things.Follow(world!.Contents, surroundings)) return false;
        var eye = Viewpoint.Of(camera, view.Width / (float)view.Height) with { Height = view.Height };
        seen.Gather(world.Contents, eye, findMirror: true);
        var left = PartsAround(kept.Things.Left, eye, view);
        DrawShadow(0);
        var parts = PartsAround(kept.Things.Now, eye, view);
        if (parts.First.Area + parts.Second.Area > MostChanged) return false;
        if (!view.ShowsParts)
        {
            if (layers == 0) return false;
            (kept.Layers, kept.CleanedLayers, kept.HasDepth, kept.HasGround) = (layers, layers, false, false);
            // Not every layer has been worth showing.
            if (!int.IsPow2(layers) && layers != FinishedLayers) worthShowing++;
        }
        if (!kept.Things.Left.IsNone)
        {
            if (left.First.Area + left.Second.Area > MostChanged) return false;
            // What had been begun there is not finished: it starts anew, together with the rest.
            kept.Unclean = kept.CleanedLayers < kept.Layers ? (kept.Unclean.First.With(left.First), kept.Unclean.Second.With(left.Second)) : left;
            (kept.CleanedLayers, kept.HasGround) = (0, false);
            kept.Things.Cleaned();
        }
        CleanNext(camera, view);
        if (!kept.HasGround || !Holds(kept.Ground.First, parts) || !Holds(kept.Ground.Second, (parts.Second, default))) DrawGround(camera, view, parts);
        view.DrawAt(kept.Scale);
        pace.Begin();
        DrawParts(camera, view, parts);
        pace.End(now, mayRise: false);
        return true;
    }

    static bool Holds(Box box, (Box One, Box Other) parts) => parts.One.IsEmpty || box.With(parts.One) == box;

    /// <summary>
    /// Draws the surroundings as quickly as the things that move, but without them. What differs between the two is what these things do to
    /// their surroundings: only that is added to the kept picture, which keeps its sharpness.
    /// </summary>
    void DrawGround(Camera camera, ViewPicture view, (Box First, Box Second) parts)
    {
        // With room to move in.
        static Box Grown(Box box) => box.IsEmpty ? box : new Box(box.Left - 0.1f, box.Top - 0.1f, box.Right + 0.1f, box.Bottom + 0.1f).Within(new Box(0, 0, 1, 1));
        var kept = view.Kept;
        kept.Ground = (Grown(parts.First), Grown(parts.Second));
        kept.HasGround = true;
        kept.Scale = Math.Min(1, pace.Scale * PartsScale / MathF.Sqrt(parts.First.Area + parts.Second.Area + 1e-6f));
        view.DrawAt(kept.Scale);
        view.TakeDepthBack();
        LeaveOut(view, true);
        DrawPart(camera, view, kept.Ground.First, 0, moving: true);
        DrawPart(camera, view, kept.Ground.Second, 0, moving: true);
        LeaveOut(view, false);
        view.KeepGround();
    }

    void LeaveOut(ViewPicture view, bool out_)
    {
        view.Kept.Things.LeaveOut(out_);
        leavesOut = out_;
    }

    /// <summary>One more layer of what lies behind the things that have begun to move.</summary>
    void CleanNext(Camera camera, ViewPicture view)
    {
        var kept = view.Kept;
        if (kept.CleanedLayers < kept.Layers)
        {
            view.DrawAt(1);
            if (kept.HasDepth) view.TakeDepthBack();
            LeaveOut(view, true);
            DrawPart(camera, view, kept.Unclean.First, kept.CleanedLayers);
            DrawPart(camera, view, kept.Unclean.Second, kept.CleanedLayers);
            LeaveOut(view, false);
            kept.CleanedLayers++;
            kept.HasDepth = false;
            view.Changed = view.Changed.With(kept.Unclean.First).With(kept.Unclean.Second);
        }
        if (kept.HasDepth) return;
        view.KeepDepth();
        kept.HasDepth = true;
    }

    void DrawParts(Camera camera, ViewPicture view, (Box First, Box Second) parts)
    {
        TakeDepthBack(view, parts.First);
        TakeDepthBack(view, parts.Second);
        view.Kept.Things.Mark(true);
        DrawPart(camera, view, parts.First, 0, moving: true);
        DrawPart(camera, view, parts.Second, 0, moving: true);
        view.Kept.Things.Mark(false);
        if (view.ShowsParts) view.Changed = view.Changed.With(view.Parts.First).With(view.Parts.Second);
        view.Changed = view.Changed.With(parts.First).With(parts.Second);
        (view.Parts, view.PartsShare, view.ShowsParts) = (parts, view.Part, true);
    }

    /// <summary>Corners look for what stands around a part.</summary>
    void TakeDepthBack(ViewPicture view, Box part)
    {
        if (part.IsEmpty) return;
        Clip(gl, part, view.DrawnWidth, view.DrawnHeight, margin: view.DrawnHeight / 8);
        view.TakeDepthBack();
        gl.Disable(EnableCap.ScissorTest);
    }

    void DrawPart(Camera camera, ViewPicture view, Box part, int layer, bool moving = false)
    {
        if (part.IsEmpty) return;
        view.Layers = layer;
        DrawLayer(camera, view, moving, part);
        view.Layers = 0;
    }

    /// <summary>Goes on after things have been moved, until they stand. True when it is still too early for the whole picture.</summary>
    bool AwaitStanding(Camera camera, ViewPicture view, double now, out bool more)
    {
        more = true;
        if (!view.ShowsParts || now - view.ChangedAt >= Standing && !lightField.IsComing) return false;
        var kept = view.Kept;
        if (kept.CleanedLayers < kept.Layers) CleanNext(camera, view);
        // The light asks for a new picture when it has come.
        else more = now - view.ChangedAt < Standing;
        return true;
    }

    /// <summary>The parts of a view, from its upper left, in which something can be seen of what fills a space: itself with its shadows, and its mirror picture.</summary>
    (Box First, Box Second) PartsAround(in Bounds space, in Viewpoint eye, ViewPicture view)
    {
        if (space.IsNone) return default;
        Span<Vector3> points = stackalloc Vector3[12];
        Corners(new Bounds(space.Min - new Vector3(Around, Around / 2, Around), space.Max + new Vector3(Around, Around / 2, Around)), points);
        ThrowShadow(space, ref points);
        var first = PartOf(points, eye, view);
        if (seen.Mirror is not { } mirror) return (first, default);
        // What stands behind a mirror is not seen in it.
        foreach (ref var point in points) point -= 2 * MathF.Max(0, Vector3.Dot(point - mirror.Place, mirror.Normal)) * mirror.Normal;
        var second = PartOf(points, eye, view);
        Corners(mirror.Bounds, points);
        second = second.Within(PartOf(points[..8], eye, view));
        if (second.IsEmpty) return (first, default);
        return first.Touches(second) ? (first.With(second), default) : (first, second);
    }

    static void Corners(in Bounds space, Span<Vector3> points)
    {
        for (var i = 0; i < 8; i++)
            points[i] = new Vector3((i & 1) == 0 ? space.Min.X : space.Max.X, (i & 2) == 0 ? space.Min.Y : space.Max.Y, (i & 4) == 0 ? space.Min.Z : space.Max.Z);
    }

    /// <summary>The last four points become the end of the shadow that the sun throws; where it does not shine there are none.</summary>
    void ThrowShadow(in Bounds space, ref Span<Vector3> points)
    {
        if (world!.Contents.Suns is not [{ Shadows: true, Intensity: > 0 } sun, ..] || !shadow.FindLit(space, points[8..]))
        {
            points = points[..8];
            return;
        }
        var (way, low, high) = (sun.Object.Forward, lightField.Corner, lightField.Corner + lightField.Size);
        foreach (ref var point in points[8..])
        {
            var far = float.PositiveInfinity;
            for (var axis = 0; axis < 3; axis++)
                if (way[axis] != 0) far = MathF.Min(far, MathF.Max(0, ((way[axis] > 0 ? high : low)[axis] - point[axis]) / way[axis]));
            point += way * far;
        }
    }

    static Box PartOf(ReadOnlySpan<Vector3> points, in Viewpoint eye, ViewPicture view)
    {
        var (low, high) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        var toClip = eye.ToClip;
        foreach (var point in points)
        {
            var at = Vector4.Transform(point, toClip);
            // What reaches behind the eye may be seen anywhere.
            if (at.W < 0.01f) return new Box(0, 0, 1, 1);
            var spot = new Vector2(at.X, -at.Y) / at.W / 2 + new Vector2(0.5f);
            (low, high) = (Vector2.Min(low, spot), Vector2.Max(high, spot));
        }
        (low, high) = (low - view.Seam, high + view.Seam);
        return new Box(low.X, low.Y, high.X, high.Y).Within(new Box(0, 0, 1, 1));
    }

    /// <summary>Keeps drawing to a part of the view, in a picture of any size.</summary>
    /// <param name="margin">Pixels around it.</param>
    internal static void Clip(GL gl, Box? part, int width, int height, int margin = 0)
    {
        if (part is not { } box) return;
        var (left, bottom) = (Math.Max(0, (int)(box.Left * width) - margin), Math.Max(0, (int)((1 - box.Bottom) * height) - margin));
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(left, bottom, (uint)Math.Max(0, (int)MathF.Ceiling(box.Right * width) + margin - left), (uint)Math.Max(0, (int)MathF.Ceiling((1 - box.Top) * height) + margin - bottom));
    }
}
