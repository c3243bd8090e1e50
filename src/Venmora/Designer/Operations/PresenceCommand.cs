/*
 * Undoes and redoes a product's arrival or removal by taking the same object out of its parent and
 * putting it back at its old index. The two sealed commands only map Undo and Redo onto TakeOut
 * and PutBack in opposite order. Both directions also swap the parent's member data with a stored
 * copy, so they must alternate.
 */
using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>A product has come into the room or left it. It stays the same object, so nothing of it gets lost.</summary>
public abstract class PresenceCommand : Command
{
    readonly ApplicationHistoryStack history;
    readonly SceneObject product,
        home;
    readonly int index;
    readonly ObjectProperties? set;

    // What its set says of its members, as it was when the product last came or went.
    (List<string> Codes, int ShadowAt) members;

    /// <summary>
    /// The product must still have its parent here, because home and index are read once and reused
    /// by PutBack.
    /// </summary>
    private protected PresenceCommand(ApplicationHistoryStack history, SceneObject product)
    {
        (this.history, this.product, home, index) = (history, product, product.Parent!, product.Index);
        set = home.Get<ObjectProperties>();
        members = Members;
    }

    (List<string> Codes, int ShadowAt) Members => set is null ? default : ([.. set.GroupedObjects], set.ChildIndex);

    public abstract bool Undo();
    public abstract bool Redo();

    private protected bool TakeOut()
    {
        if (!product.Exists() || product.World is null)
            return true;
        history.Products.Delete(product);
        SwapMembers();
        return true;
    }

    private protected bool PutBack()
    {
        if (!product.Exists() || !home.Exists())
            return true;
        home.Children.Add(product);
        product.Index = index;
        // On refusal the swap below is skipped, so the stored member data stays ready for another
        // try.
        if (home.Tag == "Scene" && !Standing.Returns(product, history.Room))
        {
            history.Products.Keeper!(product);
            return false;
        }
        SwapMembers();
        history.Products.TellPlaced(product);
        return true;
    }

    void SwapMembers()
    {
        if (set is null)
            return;
        // Read before the assignment overwrites it: with A, B in the set and A stored, the set
        // gets A and the command keeps A, B.
        var now = Members;
        (set.GroupedObjects, set.ChildIndex) = members;
        members = now;
    }
}

public sealed class AddObjectCommand(ApplicationHistoryStack history, SceneObject product) : PresenceCommand(history, product)
{
    public override bool Undo() => TakeOut();

    public override bool Redo() => PutBack();
}

public sealed class RemoveObjectCommand(ApplicationHistoryStack history, SceneObject product) : PresenceCommand(history, product)
{
    public override bool Undo() => PutBack();

    public override bool Redo() => TakeOut();
}
