using Engine;
using Venmora.Designer;
using Venmora.Designer.Measure;

namespace Venmora.Products;

/// <remarks>Kitchen units join their run.</remarks>
public partial class ObjectProperties
{
    /// <summary>Brings the unit of a card into the room, to where its run goes on.</summary>
    public void InstantiateKitchenObject(ObjectProperties objProperty) => ProductPlacing.Current?.Choose(objProperty);

    /// <summary>Puts a unit beside another one, on the side on which the run grows.</summary>
    public void PositionKitchenObject(SceneObject col, SceneObject gameObject) =>
        KitchenRun.PositionKitchenObject(col, gameObject, World.Current.Find<KitchenController>("SCRIPTS") is { isPlaceRight: false } ? 1 : -1);
}
