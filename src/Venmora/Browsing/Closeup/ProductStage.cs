using System.Numerics;
using Engine;
using Venmora.Catalog;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;

namespace Venmora.Browsing;

/// <summary>"Scene": a quiet place where one product stands in its real size, and the camera that turns about it.</summary>
sealed class ProductStage
{
    /// <summary>Room left beside the product, and the height that buttons take from the view above and below it.</summary>
    const float Margin = 1.2f,
        Bars = 84;

    const float SunLight = 0.4f,
        FillLight = 0.2f;

    public static readonly Colour Ground = Colour.Hex(0xEBE5DB);

    readonly SceneObject focus = new("FocusCameraHere"),
        backdrop = StageBackdrop.Make(Ground);
    readonly MeshRenderer dressed = new(),
        rest = new() { SharedMaterials = [Dark()] };
    readonly Camera camera = new() { FieldOfView = 36, Background = Ground };
    readonly Sun sun = new() { Colour = Colour.White, Intensity = SunLight },
        fill =
            new()
            {
                Colour = Colour.White,
                Intensity = FillLight,
                Shadows = false,
            };
    readonly SkyLight sky = new()
    {
        Colour = Colour.White,
        Reflections = StudioLights.Make(),
        ReflectionStrength = StudioLights.Strength,
    };
    StagePiece? piece;

    public ProductStage()
    {
        Orbit = new TBOrbit
        {
            target = focus,
            minPitch = 1,
            maxPitch = 85,
            smoothOrbitSpeed = CameraSpeeds.UsualOrbit,
            smoothZoomSpeed = CameraSpeeds.UsualZoom,
        };
        Model = new SceneObject("Model", dressed) { Children = { new SceneObject("Rest", rest) } }.Hidden();
        Object = new SceneObject("Scene")
        {
            Children =
            {
                new SceneObject("Stage") { LocalScale = new Vector3(RoomSpace.Metre), Children = { backdrop, Model } },
                focus,
                new SceneObject("Sky", sky),
                // High enough to come in over the backdrop, and from the side: what runs along boards and panels shows its relief only
                // across.
                new SceneObject("Sun", sun) { LocalAngles = new Vector3(54, 52, 0) },
                new SceneObject("Fill", fill) { LocalAngles = new Vector3(20, 350, 0) },
                new SceneObject("Main Camera", camera, Orbit).Hidden(),
            },
        };
    }

    public SceneObject Object { get; }
    public SceneObject Model { get; }
    public TBOrbit Orbit { get; }

    /// <summary>Somebody looks at it. Its light is there before: a product would first stand in a glare.</summary>
    public bool Seen
    {
        get => camera.Object.Shown;
        set => camera.Object.Shown = value;
    }

    /// <summary>What the product is shown as has no material of its own until this is set.</summary>
    public Material? Material
    {
        set
        {
            dressed.SharedMaterials = value is null ? [] : [value];
            Model.Shown = value is not null;
        }
    }

    /// <summary>All its lights together; 1 is as usual.</summary>
    public float Light
    {
        get => sky.Intensity;
        set
        {
            (sky.Intensity, sky.Fill, sun.Intensity, fill.Intensity) = (value, value, value * SunLight, value * FillLight);
            Measure();
        }
    }

    /// <summary>How smooth the product looks; 1 is as it comes.</summary>
    public float Smoothness
    {
        get => Look("_GlossMapScale");
        set => Change("_GlossMapScale", value);
    }

    /// <summary>How deep its relief looks.</summary>
    public float Relief
    {
        get => Look("_DetailNormalMapScale");
        set => Change("_DetailNormalMapScale", value);
    }

    public float Sharpness
    {
        get => camera.Grading.Sharpness;
        set => camera.Grading = camera.Grading with { Sharpness = value };
    }

    float Look(string property) => dressed.SharedMaterials is [var worn, ..] ? worn.GetNumber(property, 1) : 1;

    // Others may wear the same material.
    void Change(string property, float value) => dressed.Material?.Set(property, value);

    /// <summary>Puts something else on the stage and looks at it from its usual side.</summary>
    public void Stand(StagePiece shown)
    {
        Put(shown);
        Look(shown.Yaw, shown.Pitch);
    }

    /// <summary>The same thing has another size. The camera stays where it is as long as that can be seen well from there.</summary>
    public void Resize(StagePiece shown)
    {
        Put(shown);
        var needed = Needed(Orbit.IdealYaw, Orbit.IdealPitch);
        if (needed > Orbit.IdealDistance || needed < Orbit.IdealDistance / 2.5f)
            Approach(needed);
    }

    void Put(StagePiece shown)
    {
        piece = shown;
        (dressed.Mesh, rest.Mesh) = (shown.Dressed, shown.Rest);
        rest.Object.Shown = shown.Rest is not null;
        focus.Position = Model.PointToWorld(new Vector3(0, shown.Size.Y / 2, 0));
        backdrop.Need<MeshRenderer>().SharedMaterials[0].Colour = LiesFlat(shown) ? Ground : StageBackdrop.BehindUpright;
        Measure();
    }

    /// <summary>The side that one looks at shows the product's own colour.</summary>
    void Measure()
    {
        if (piece is not { Size: var size })
            return;
        var (place, normal) = LiesFlat(piece)
            ? (new Vector3(0, size.Y, 0), Vector3.UnitY)
            : (new Vector3(0, size.Y / 2, -size.Z / 2), -Vector3.UnitZ);
        camera.Meter = new LightMeter(Model.PointToWorld(place), normal, Light);
    }

    static bool LiesFlat(StagePiece piece) => piece.Size.Y < piece.Size.Z;

    /// <summary>Shows all of it from there, at once.</summary>
    public void Look(float yaw, float pitch)
    {
        (Orbit.IdealYaw, Orbit.IdealPitch) = (yaw, pitch);
        (Orbit.Yaw, Orbit.Pitch) = (Orbit.IdealYaw, Orbit.IdealPitch);
        Approach(Needed(yaw, pitch));
        Orbit.Distance = Orbit.initialDistance = Orbit.IdealDistance;
        Orbit.Object.LocalRotation = Angles.Rotation(pitch, yaw, 0);
    }

    /// <summary>The stage has another place in the window.</summary>
    public void Arrange(Vector4 viewport)
    {
        if (camera.Viewport == viewport)
            return;
        camera.Viewport = viewport;
        if (piece is not null)
            Approach(Needed(Orbit.IdealYaw, Orbit.IdealPitch));
    }

    void Approach(float distance)
    {
        (Orbit.minDistance, Orbit.maxDistance) = (distance * 0.3f, distance * 1.6f);
        Orbit.IdealDistance = distance;
    }

    /// <summary>The distance from which every corner is in sight.</summary>
    float Needed(float yaw, float pitch)
    {
        var view = camera.PixelRect;
        var half = MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        var reach = new Vector2(
            half * view.Z / view.W / Margin,
            half * Math.Max(0.5f, 1 - 2 * Bars * Object.World!.Interface.Scale / view.W)
        );
        var (corners, back) = (piece!.Size * RoomSpace.Metre / 2, Quaternion.Inverse(Angles.Rotation(pitch, yaw, 0)));
        var needed = 0f;
        for (var corner = 0; corner < 8; corner++)
        {
            var seen = Vector3.Transform(corners * new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1), back);
            needed = Math.Max(needed, Math.Max(Math.Abs(seen.X) / reach.X, Math.Abs(seen.Y) / reach.Y) - seen.Z);
        }
        return needed;
    }

    static Material Dark()
    {
        var dark = new Material("dark") { Colour = Colour.Hex(0x2B2926) };
        dark.Set("_Glossiness", 0.3f);
        return dark;
    }
}
