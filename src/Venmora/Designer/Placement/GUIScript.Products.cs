using Venmora.Products;

namespace Venmora.Designer;

/// <remarks>Placing products and working on the selected one.</remarks>
public sealed partial class GUIScript
{
    public required ProductPlacing Placing { get; init; }
    public required ProductHand Hand { get; init; }

    public void InstantiateObject(ObjectProperties card) => Placing.Choose(card);

    public void DeleteObject() => Hand.Delete();

    /// <param name="direction">0 turns to the right, everything else to the left.</param>
    public void Rotate90(int direction) => Hand.Turn(direction == 0 ? 45 : -45);

    public void LockUnlockSetObjects() => Hand.LockUnlockSetObjects();

    public required ColidedObjectPanel Against { get; init; }

    /// <summary>Changes between sides to choose from and a place along each axis.</summary>
    public void ChangeCollidedObjectPanel() => Against.SimpleView = !Against.SimpleView;
}
