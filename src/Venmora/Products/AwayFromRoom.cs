using Engine;

namespace Venmora.Products;

/// <summary>
/// A product that is shown somewhere else for a while, as the configurator does. It still belongs to its place in the room, and is saved
/// there.
/// </summary>
public sealed class AwayFromRoom(SceneObject home, Pose place) : Component
{
    /// <summary>Where it stands in the room. Whoever gives it another size meanwhile says so here.</summary>
    public Pose Place { get; set; } = place;

    /// <summary>Takes a product out of the room; whoever does so puts it elsewhere and calls <see cref="Return"/> in the end.</summary>
    public static AwayFromRoom Leave(SceneObject product) => product.Add(new AwayFromRoom(product.Parent!, Pose.Of(product)));

    public void Return()
    {
        PutBack();
        Destroy();
    }

    /// <summary>Does something with the product at its place in the room.</summary>
    public T AtHome<T>(Func<T> act)
    {
        var (stage, there, index) = (Object.Parent, Pose.Of(Object), Object.Index);
        PutBack();
        try
        {
            return act();
        }
        finally
        {
            Object.Parent = stage;
            Object.Index = index;
            there.Give(Object);
        }
    }

    void PutBack()
    {
        Object.Parent = home;
        Place.Give(Object);
    }
}
