using System.Numerics;

namespace Engine;

/// <remarks>Axes are left-handed: +x right, +y up, +z forward. Angles are in degrees and turn about z first, then x, then y.</remarks>
public sealed partial class SceneObject
{
    Vector3 localPosition;
    Quaternion localRotation = Quaternion.Identity;
    Vector3 localScale = Vector3.One;
    Matrix4x4 toWorld = Matrix4x4.Identity;
    Quaternion worldRotation = Quaternion.Identity;
    bool poseIsStale;

    /// <summary>Counts every change of the object's place in the world, so that what depends on it knows when to follow.</summary>
    public int PoseVersion { get; private set; }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            if (localPosition == value)
                return;
            localPosition = value;
            PoseChanged();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            value = Quaternion.Normalize(value);
            if (localRotation == value)
                return;
            localRotation = value;
            PoseChanged();
        }
    }

    /// <summary>A negative part mirrors.</summary>
    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value)
                return;
            localScale = value;
            PoseChanged();
        }
    }

    public Vector3 LocalAngles
    {
        get => Angles.Of(localRotation);
        set => LocalRotation = Angles.Rotation(value);
    }

    public Vector3 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = parent is null ? value : parent.PointToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Settle();
            return worldRotation;
        }
        set => LocalRotation = parent is null ? value : Quaternion.Inverse(parent.Rotation) * value;
    }

    public Vector3 WorldAngles
    {
        get => Angles.Of(Rotation);
        set => Rotation = Angles.Rotation(value);
    }

    /// <summary>The scale that all ancestors give together; exact when none of them is turned against an uneven scale.</summary>
    public Vector3 WorldScale
    {
        get => parent is null ? localScale : parent.WorldScale * localScale;
        set => LocalScale = parent is null ? value : Divide(value, parent.WorldScale);
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Matrix4x4 ToWorld
    {
        get
        {
            Settle();
            return toWorld;
        }
    }

    public Vector3 PointToWorld(Vector3 local) => Vector3.Transform(local, ToWorld);

    public Vector3 PointToLocal(Vector3 world) =>
        Matrix4x4.Invert(ToWorld, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;

    public Vector3 DirectionToWorld(Vector3 local) => Vector3.Transform(local, Rotation);

    /// <summary>The object has left its place in the world. Raised once until somebody asks where it is now.</summary>
    internal event Action? Displaced;

    /// <summary>Turns about the object's own axes.</summary>
    public void Turn(Vector3 angles) => LocalRotation = localRotation * Angles.Rotation(angles);

    public void TurnAround(Vector3 worldPoint, Vector3 worldAxis, float degrees)
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.Normalize(worldAxis), float.DegreesToRadians(degrees));
        Position = worldPoint + Vector3.Transform(Position - worldPoint, turn);
        Rotation = turn * Rotation;
    }

    void Settle()
    {
        if (!poseIsStale)
            return;
        poseIsStale = false;
        var local = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
        local.Translation = localPosition;
        toWorld = parent is null ? local : local * parent.ToWorld;
        worldRotation = parent is null ? localRotation : Quaternion.Normalize(parent.Rotation * localRotation);
    }

    void PoseChanged()
    {
        World?.RequestDraw();
        SpreadPose();
    }

    void SpreadPose()
    {
        PoseVersion++;
        if (poseIsStale)
            return;
        poseIsStale = true;
        Displaced?.Invoke();
        foreach (var child in Children)
            child.SpreadPose();
    }

    /// <summary>For layout, which runs while a picture is being made and must not ask for another one.</summary>
    internal void PlaceInLayout(float x, float y)
    {
        if (localPosition.X == x && localPosition.Y == y)
            return;
        localPosition = localPosition with { X = x, Y = y };
        SpreadPose();
    }

    internal void ScaleInLayout(float scale)
    {
        if (localScale == new Vector3(scale))
            return;
        localScale = new Vector3(scale);
        SpreadPose();
    }

    static Vector3 Divide(Vector3 value, Vector3 by) =>
        new(by.X == 0 ? 0 : value.X / by.X, by.Y == 0 ? 0 : value.Y / by.Y, by.Z == 0 ? 0 : value.Z / by.Z);
}
