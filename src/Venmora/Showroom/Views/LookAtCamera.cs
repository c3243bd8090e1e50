using System.Numerics;
using Engine;
using Venmora.Designer.Measure;

namespace Venmora.Showroom;

/// <summary>A text in the room that stays parallel to the view, and readable from farther away.</summary>
public sealed class LookAtCamera : Component, IPhysicsStep
{
    const float Near = 32,
        Far = 54,
        FromAbove = 48;

    bool measured;

    /// <summary>The text's own size is the one that it has nearby.</summary>
    protected override void OnFirstFrame()
    {
        if (measured || Get<WorldText>() is not { } text)
            return;
        measured = true;
        (text.CharacterSize, text.FontSize) = (text.CharacterSize * text.FontSize / Near, Near);
    }

    void IPhysicsStep.PhysicsStep()
    {
        if (Camera.Main is not { } camera || Get<WorldText>() is not { } text)
            return;
        if (Object.Rotation != camera.Object.Rotation)
            Object.Rotation = camera.Object.Rotation;
        var distance = 2 * Vector3.Distance(Object.Position, camera.Object.Position);
        var above = camera.Get<TBOrbit>() is { isTopView: true };
        if (above)
            text.FontSize = FromAbove;
        else if (distance is > Near and < Far)
            text.FontSize = MathF.Round(distance);
    }
}
