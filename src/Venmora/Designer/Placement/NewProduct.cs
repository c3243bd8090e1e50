using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Makes products for the room from the templates that packages bring.</summary>
static class NewProduct
{
    /// <summary>Free-standing templates are larger than life, as the configurator's stage shows them.</summary>
    const float FromTemplate = 5f / 7;

    /// <summary>A product that is not in the room yet.</summary>
    /// <param name="speed">How fast it follows the pointer.</param>
    public static SceneObject Make(SceneObject template, ObjectProperties card, World world, float speed)
    {
        var product = template.Copy();
        var record = product.Get<ObjectProperties>() ?? product.Add(new ObjectProperties());
        record.TakeFrom(card);
        Number(product, world);
        product.Tag = PlacedProducts.Tag;
        product.LocalScale = template.LocalScale * ((record is OnWall ? 1 : FromTemplate) / RoomSpace.Metre);
        record.ChildIndex = product.Children.ToList().FindIndex(part => part.Get<ShadowProjector>() is not null);
        record.ShadowedObject = record.ChildIndex >= 0;
        ProductSize.Measure(product);
        NumberMembers(product, record);

        if (record is OnWall)
            return product;
        // Templates look the way that the usual view looks: turned round, a product shows its front.
        product.LocalAngles = template.LocalAngles + new Vector3(0, 180, 0);
        var drag = product.Get<TBDragToMove>() ?? product.Add(new TBDragToMove());
        drag.MovementSpeed = speed;
        if (product.Get<TBTwistToRotate>() is null)
            product.Add(new TBTwistToRotate { Sensitivity = -1 });
        return product;
    }

    /// <summary>Gives a product an identity of its own.</summary>
    public static void Number(SceneObject product, World world)
    {
        var id = product.Need<ObjectProperties>().ObjectID = NewId(world);
        product.Name = $"ObjectItem{id}";
    }

    /// <summary>Steps back and saved designs know products by it, so no two in a room may share one.</summary>
    static int NewId(World world)
    {
        var taken = world.Tagged(PlacedProducts.Tag, hiddenToo: true).Select(item => item.Get<ObjectProperties>()?.ObjectID).ToHashSet();
        var id = Random.Shared.Next(10000);
        while (taken.Contains(id))
            id = taken.Count < 10000 ? Random.Shared.Next(10000) : id + 1;
        return id;
    }

    /// <summary>Equal members of a set are told apart by their numbers.</summary>
    static void NumberMembers(SceneObject set, ObjectProperties record)
    {
        if (!record.GroupedObject)
            return;
        for (var i = 0; i < set.Children.Count; i++)
        {
            if (set.Children[i].Get<ObjectProperties>() is not { } member)
                continue;
            member.GroupedObjectIndex = i;
            set.Children[i].Name += i;
            ProductSize.Measure(set.Children[i]);
        }
    }
}
