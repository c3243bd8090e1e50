using System.Numerics;
using Engine;
using Venmora.Designer;
using Venmora.Products;

namespace Venmora.Catalog;

/// <summary>
/// A quiet place where one product is seen alone and larger than in the room. Whatever changes for it is put back when it ends.
/// </summary>
sealed class ConfiguratorStage
{
    /// <summary>World units per metre. The room has 5.</summary>
    const float Metre = 7;

    /// <summary>Room left beside the product, and around a bar above and below it.</summary>
    const float Margin = 1.15f,
        AroundBar = 28,
        UsualBar = 48;

    public static readonly Colour Ground = Colour.Hex(0xEBE5DB);

    readonly Workbench bench;
    readonly SettingsPanel settings;
    readonly SceneObject place,
        focus = new("ConfiguratorFocus");
    readonly Stack<Action> back = new();
    readonly Texture studio = StudioLights.Make();
    SceneObject? product;
    float fitted,
        bar = UsualBar;

    public ConfiguratorStage(Workbench bench, SettingsPanel settings)
    {
        (this.bench, this.settings) = (bench, settings);
        place = new SceneObject("ConfiguratorPlace")
        {
            LocalPosition = new Vector3(5, -14, -7),
            LocalScale = new Vector3(Metre),
            Children = { StageBackdrop.Make(StageBackdrop.BehindUpright) },
        }.Hidden();
        Object = new SceneObject("ConfiguratorStage") { Children = { place, focus } };
    }

    public SceneObject Object { get; }

    /// <summary>How high the tools below the product are: in narrow windows they stand in two rows.</summary>
    public float Bar
    {
        set
        {
            bar = Math.Max(UsualBar, value);
            FitAgain();
        }
    }

    Camera Camera => bench.Orbit.Need<Camera>();

    public void Begin(SceneObject shown)
    {
        product = shown;
        KeepView();
        if (settings.Edges.On)
        {
            settings.ShowEdges(false);
            back.Push(() => settings.ShowEdges(true));
        }
        // One that the camera saw from behind would stay hidden.
        if (product.Get<OnWall>() is { } hanging)
            hanging.rendering = true;

        AwayFromRoom.Leave(product);
        place.Children.Add(product);
        place.Shown = true;
        back.Push(() => place.Shown = false);
        Stand(product);
        back.Push(shown.Need<ObjectProperties>().ReInstantiatePoint);

        // Only parts that are products of their own can be touched.
        var own = product
            .All<BoxCollider>(hiddenToo: true)
            .Where(box => box.Enabled && box.Object.Nearest<ObjectProperties>()?.Object == product)
            .ToArray();
        foreach (var box in own)
            box.Enabled = false;
        back.Push(() =>
        {
            foreach (var box in own)
                if (box.Exists())
                    box.Enabled = true;
        });

        var room = bench.Room.Object.Parent!;
        room.Shown = false;
        back.Push(() => room.Shown = true);
        ShowUsual();
    }

    /// <summary>The front looks at the user. What hangs on walls has its back behind it, all others face the way that they look.</summary>
    static void Stand(SceneObject product)
    {
        var hangs = product.Get<OnWall>() is not null;
        product.LocalRotation = Angles.Rotation(0, hangs ? 0 : 180, 0);
        var (low, _) = BoundsOf(product);
        product.LocalPosition = new Vector3(0, -low.Y, 0);
    }

    static (Vector3 Low, Vector3 Size) BoundsOf(SceneObject product)
    {
        if (product.Get<BoxCollider>() is not { } box)
            return (Vector3.Zero, Vector3.One);
        var size = box.Size * Vector3.Abs(product.LocalScale);
        return (box.Centre * product.LocalScale - size / 2, size);
    }

    void KeepView()
    {
        var (orbit, camera) = (bench.Orbit, Camera);
        var (target, ground, photo, top, locked) = (orbit.target, orbit.Ground, orbit.backgroundActive, orbit.isTopView, orbit.Locked);
        var (nearest, farthest, height) = (orbit.minDistance, orbit.maxDistance, orbit.OrthographicDistance);
        var parallel = camera.Parallel;
        var half = camera.ParallelSize;
        var picture = camera.BackgroundPicture;
        var above = camera.BackgroundAbove;
        var below = camera.BackgroundBelow;
        var edges = camera.EdgeView;
        var (meter, sky, sun) = (camera.Meter, settings.Light.Daylight, settings.Light.Sun.Object);
        var (mirrored, strength, shines) = (sky.Reflections, sky.ReflectionStrength, sun.Rotation);
        orbit.SavePosition_ObjConf();
        back.Push(() =>
        {
            (orbit.target, orbit.Ground, orbit.backgroundActive, orbit.isTopView, orbit.Locked) = (target, ground, photo, top, locked);
            (orbit.minDistance, orbit.maxDistance, orbit.OrthographicDistance) = (nearest, farthest, height);
            (
                camera.Parallel,
                camera.ParallelSize,
                camera.BackgroundPicture,
                camera.BackgroundAbove,
                camera.BackgroundBelow,
                camera.EdgeView
            ) = (parallel, half, picture, above, below, edges);
            (camera.Meter, sky.Reflections, sky.ReflectionStrength) = (meter, mirrored, strength);
            (sun.Rotation, sun.Need<RoomSun>().Enabled) = (shines, true);
            orbit.ChangePosition_ObjConf();
        });
        (sky.Reflections, sky.ReflectionStrength) = (studio, StudioLights.Strength);
        // In the room it may come through a window behind the product, whose front would lie in the dark.
        (sun.Need<RoomSun>().Enabled, sun.WorldAngles) = (false, RoomSun.Usual);
        (orbit.target, orbit.Ground, orbit.backgroundActive, orbit.Locked) = (focus, null, false, false);
        (orbit.minDistance, orbit.maxDistance) = (Metre, 100);
        (camera.BackgroundPicture, camera.BackgroundAbove, camera.BackgroundBelow, camera.EdgeView) = (null, Ground, Ground, false);
    }

    /// <summary>Straight on, with all of the product in sight.</summary>
    public void ShowUsual()
    {
        bench.Orbit.ResetView_ObjConf();
        Fit();
    }

    /// <summary>The camera is there at once and does not fly through the room.</summary>
    public void Arrive()
    {
        var orbit = bench.Orbit;
        orbit.Distance = orbit.IdealDistance;
        orbit.Yaw = orbit.IdealYaw;
        orbit.Pitch = orbit.IdealPitch;
        orbit.PanOffset = orbit.IdealPanOffset;
    }

    /// <summary>An elevation without perspective, which cannot be turned.</summary>
    public void ShowFront()
    {
        bench.Orbit.FrontView_ObjConf();
        Fit();
    }

    /// <summary>The view has another shape, or the product another size. Whoever has come closer since stays there.</summary>
    public void FitAgain()
    {
        if (Camera.Parallel || bench.Orbit.IdealDistance == fitted)
            Fit();
    }

    void Fit()
    {
        if (product is null)
            return;
        var (_, size) = BoundsOf(product);
        size *= Metre;
        var middle = product.Get<BoxCollider>() is { } box
            ? product.PointToWorld(box.Centre)
            : place.Position + new Vector3(0, size.Y / 2, 0);
        focus.Position = middle;
        // The front shows the colours of the samples, whatever light the room has.
        Camera.Meter = new LightMeter(middle - new Vector3(0, 0, size.Z / 2), -Vector3.UnitZ);
        var view = Camera.PixelRect;
        var half =
            new Vector2(
                size.X * Margin,
                size.Y * view.W / Math.Max(view.W / 2, view.W - 2 * (bar + AroundBar) * Object.World!.Interface.Scale)
            ) / 2;
        var aspect = view.Z / view.W;
        if (Camera.Parallel)
        {
            Camera.ParallelSize = Math.Max(half.Y, half.X / aspect);
            return;
        }
        var reach = MathF.Tan(float.DegreesToRadians(Camera.FieldOfView) / 2);
        bench.Orbit.IdealDistance = size.Z / 2 + Math.Max(half.Y, half.X / aspect) / reach;
        fitted = bench.Orbit.IdealDistance;
    }

    /// <summary>The product stands in the room again, and all is as it was.</summary>
    public void End()
    {
        while (back.TryPop(out var restore))
            restore();
        product = null;
    }
}
