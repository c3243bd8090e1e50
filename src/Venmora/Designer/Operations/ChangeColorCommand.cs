/*
 * Paints the part's material in the old or the new colour; a part that is gone or has no material
 * counts as done, so the history can move on.
 */
using Engine;

namespace Venmora.Designer;

/// <summary>A part of a product has another colour.</summary>
public sealed class ChangeColorCommand(SceneObject part, Colour before, Colour now) : Command
{
    public bool Undo() => Paint(before);

    public bool Redo() => Paint(now);

    bool Paint(Colour colour)
    {
        if (part.Exists() && part.Get<MeshRenderer>()?.Material is { } material)
            material.Colour = colour;
        return true;
    }
}
