/*
 * Keeps the poses before and after a movement and gives the product one or the other. The later
 * pose is read on construction, so the command must be created when the movement is complete.
 */
using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>A product stands elsewhere, is turned, mirrored or has another size.</summary>
public sealed class MovementCommand(ApplicationHistoryStack history, SceneObject product, Pose before) : Command
{
    readonly bool inRoom = product.Parent?.Tag == "Scene";
    Pose first = before,
        last = Pose.Of(product);

    public bool Undo() => Go(first);

    public bool Redo() => Go(last);

    bool Go(Pose wanted)
    {
        // A product that is gone or outside the world counts as done, so it does not block the
        // steps before it.
        if (!product.Exists() || product.World is null)
            return true;
        var stood = Pose.Of(product);
        ProductSize.Scale(product, wanted.Scale);
        wanted.Give(product);
        // Members of sets may come back before their set does.
        if (inRoom && !Standing.Returns(product, history.Room))
        {
            // Size and pose both go back before the refusal, so the product stands as the history
            // still says.
            ProductSize.Scale(product, stood.Scale);
            stood.Give(product);
            return false;
        }
        history.Products.TellMoved(product, stood);
        return true;
    }

    public void RoomMoved(Vector3 by)
    {
        if (!inRoom)
            return;
        // Both poses shift with the room, or a later step would put the product where the room was
        // before.
        first = first with { Position = first.Position + by };
        last = last with { Position = last.Position + by };
    }
}
