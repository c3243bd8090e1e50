/*
 * Gives GUIScript the materials panel, which its creator has to supply.
 */
namespace Venmora.Designer;

public sealed partial class GUIScript
{
    public required TexturesOnMyObjectScript Textures { get; init; }
}
