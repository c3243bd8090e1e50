using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>
/// Lets things in the room answer the pointer, unless the interface lies above them. A drag turns the view and touches nothing.
/// </summary>
public sealed class ScenePointer : Component, IUpdate, ITapped
{
    SceneObject? over;

    /// <summary>What answers under the pointer.</summary>
    public ITouched? Under { get; private set; }

    void IUpdate.Update()
    {
        var world = Object.World!;
        var covered = world.Interface.Covers(world.Input.Pointer);
        var now = covered || world.Gestures.Touching.Count > 0 ? null : Meet(world.Input.Pointer);
        Under = now is null ? null : AnswerOf(now);
        world.Interface.CursorOverScene = now?.Nearest<IShowsCursor>()?.Cursor ?? (Under is null ? CursorShape.Arrow : CursorShape.Hand);
        if (now == over)
            return;
        Tell(over, PointerKind.Leave);
        over = now;
        Tell(over, PointerKind.Enter);
    }

    protected override void OnDisabled()
    {
        (over, Under) = (null, null);
        if (Object.World is { } world)
            world.Interface.CursorOverScene = CursorShape.Arrow;
    }

    /// <summary>Raised when something was touched that does not answer.</summary>
    public event Action? Missed;

    void ITapped.OnTap(TapGesture tap)
    {
        if (!Enabled || !Object.ShownInTree)
            return;
        if (Meet(tap.Position) is { } met && AnswerOf(met) is { } answer)
            answer.OnTouch();
        else
            Missed?.Invoke();
    }

    /// <summary>Outside the view the room goes on, but nobody points there.</summary>
    SceneObject? Meet(Vector2 pointer) =>
        Camera.Main is { } camera && Shows(camera.PixelRect, pointer) && Object.World!.Space.Cast(camera.ScreenRay(pointer), out var hit)
            ? hit.Object
            : null;

    static bool Shows(Vector4 view, Vector2 at) => at.X >= view.X && at.Y >= view.Y && at.X <= view.X + view.Z && at.Y <= view.Y + view.W;

    /// <summary>The surface that a part belongs to, or the nearest thing around it that answers.</summary>
    ITouched? AnswerOf(SceneObject part)
    {
        if (part.Get<MeshRenderer>() is { } renderer && part.Get<RendererPropertiesScene>() is not null)
            foreach (var surface in Object.World!.All<MaterialChangerScript>())
                if (surface.TargetRenderers.Contains(renderer))
                    return surface;
        return part.Nearest<ITouched>();
    }

    static void Tell(SceneObject? item, PointerKind kind)
    {
        if (!item.Exists())
            return;
        foreach (var component in item.Components)
            if (component is IPointer listener)
                listener.OnPointer(new PointerEvent { Kind = kind, Target = item });
    }
}
