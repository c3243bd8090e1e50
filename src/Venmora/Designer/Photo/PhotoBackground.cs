using System.Numerics;
using Engine;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>
/// A photo of the real room lies behind the drawn one. Walls, floor and ceiling show it, first with a grid by which the user makes them
/// fit; once locked, only products are left before it, and their shadows.
/// </summary>
public sealed class PhotoBackground : Component, ILateUpdate
{
    /// <summary>Metres between the lines of the grid.</summary>
    const float Grid = 0.5f;

    readonly Workbench bench;
    readonly HiddenWalls hidden;
    readonly BackgroundImage behind;

    public PhotoBackground(Workbench bench, HiddenWalls hidden)
    {
        (this.bench, this.hidden) = (bench, hidden);
        bench.Orbit.insider = behind = new BackgroundImage();
        bench.Plan.Opened += Reopen;
        Changed += TellDesign;
        bench.Room.Recentring += by =>
        {
            if (Photo?.Pose is { } pose)
                Photo.Pose = pose with { Position = pose.Position + by * RoomSpace.Metre };
        };
        _ = new SceneObject("BackgroundImage", this);
    }

    public RoomPhoto? Photo
    {
        get => behind.Photo;
        set
        {
            if (behind.Photo == value)
                return;
            behind.Photo = value;
            Changed?.Invoke();
        }
    }

    public bool On { get; private set; }

    /// <summary>The camera stands still and the grid is gone.</summary>
    public bool Locked { get; private set; }

    /// <summary>Something else than the room is looked at now.</summary>
    public bool HasToWait => bench.History.Resting;

    /// <summary>Another photo, or another state.</summary>
    public event Action? Changed;

    (bool On, RoomPhoto? Photo) known;

    /// <summary>No lock is saved, so locking changes nothing in the design.</summary>
    void TellDesign()
    {
        if (known == (On, Photo))
            return;
        known = (On, Photo);
        bench.History.TellChanged();
    }

    TBOrbit Orbit => bench.Orbit;

    /// <summary>Shows the photo with the grid, from where it fits if that is known.</summary>
    public void Begin()
    {
        bench.Modes.LookElsewhere();
        if (Locked)
            Unlock();
        hidden.ShowAgain();
        (On, Orbit.backgroundActive, Orbit.isTopView, behind.Shown) = (true, true, false, true);
        Orbit.Need<Camera>().Parallel = false;
        if (Photo?.Pose is { } pose)
            Orbit.StandAt(pose.Position, pose.Angles, pose.FieldOfView);
        else
            Orbit.BackgroundView();
        Follow();
        Changed?.Invoke();
    }

    /// <summary>Shows the photo where the camera stands, and locks it.</summary>
    public void BeginHere()
    {
        if (On)
            return;
        hidden.ShowAgain();
        (On, Orbit.backgroundActive, Orbit.isTopView, behind.Shown) = (true, true, false, true);
        Orbit.Need<Camera>().Parallel = false;
        Lock();
    }

    /// <summary>Takes the photo away.</summary>
    public void End()
    {
        if (!On)
            return;
        if (Locked)
            Unlock();
        (On, Orbit.backgroundActive, behind.Shown, Photo) = (false, false, false, null);
        Orbit.ResetView();
        Follow();
        Changed?.Invoke();
    }

    public void LockOrUnlock()
    {
        if (!On)
            return;
        if (Locked)
            Unlock();
        else
            Lock();
    }

    void Lock()
    {
        bench.Modes.LookElsewhere();
        // From above there is no photo that the view could fit.
        if (Orbit.isTopView)
            Orbit.ResetView();
        Orbit.Stay();
        if (!Orbit.Locked)
            Orbit.LockUnlockView();
        Locked = true;
        Follow();
        Changed?.Invoke();
    }

    void Unlock()
    {
        if (Orbit.Locked)
            Orbit.LockUnlockView();
        Locked = false;
        Follow();
        Changed?.Invoke();
    }

    /// <summary>After the plan the walls may stand elsewhere, so the user sees whether they still fit.</summary>
    public void Reopen()
    {
        if (!On)
            return;
        if (Locked)
            Unlock();
        else
            Changed?.Invoke();
    }

    void ILateUpdate.LateUpdate() => Follow();

    /// <summary>Whatever is built or looked at meanwhile: camera and surfaces show what they should.</summary>
    void Follow()
    {
        var camera = Orbit.Need<Camera>();
        var room = bench.Room;
        foreach (var wall in room.walls3D ?? [])
        {
            ShowOn(wall);
            wall.Get<BuiltWall>()?.ShowOpenings(!On && !hidden.On);
        }
        ShowOn(room.floor);
        ShowOn(room.ceiling);
        if (room.cut.Exists() && !hidden.On)
            room.cut.Need<MeshRenderer>().Unseen = On;
        // The configurator has the camera to itself.
        if (!On || !Orbit.backgroundActive)
        {
            if (!On && behind.IsSeen)
                behind.LeaveTo(camera);
            return;
        }
        behind.ShowTo(camera, front: Locked);
        camera.BackgroundLines = Locked ? 0 : Grid;
        if (!behind.IsSeen || Photo is not { } photo || !Orbit.Enabled)
            return;
        var pose = new PhotoPose(camera.Object.LocalPosition, camera.Object.LocalAngles, camera.FieldOfView);
        // Whoever leaves in the middle of fitting is asked whether to save it.
        if (
            !Locked
            && photo.Pose is { } before
            && (
                Vector3.Distance(before.Position, pose.Position) > 0.001f
                || Vector3.Distance(before.Angles, pose.Angles) > 0.001f
                || before.FieldOfView != pose.FieldOfView
            )
        )
            bench.History.TellChanged();
        photo.Pose = pose;
    }

    void ShowOn(SceneObject? surface)
    {
        if (surface.Exists())
            surface.Need<MeshRenderer>().ShowsBackground = On && surface.Get<MaterialChanged>() is not { BeforePhoto: true };
    }

    /// <summary>A photo of another place: nothing in the room was dressed for it.</summary>
    public void ForgetDressed()
    {
        foreach (var mark in bench.Room.Object.All<MaterialChanged>(hiddenToo: true))
            mark.BeforePhoto = false;
    }
}
