using Engine;

namespace Venmora.Designer;

/// <summary>Lets a product follow the pointer.</summary>
public sealed partial class TBDragToMove : Component
{
    public float MovementSpeed { get; set; } = 60;
}
