using Engine;

namespace Venmora.Designer;

/// <summary>Marks a product for as long as it lies on it. Materials stay as they are.</summary>
public sealed class ObjectSelected : Component
{
    protected override void OnEnabled() => ProductMark.Show(Object);

    protected override void OnDisabled() => ProductMark.Show(Object);
}

/// <summary>The same for a member of the group that is being put together.</summary>
public sealed class ObjectGrouped : Component
{
    protected override void OnEnabled() => ProductMark.Show(Object);

    protected override void OnDisabled() => ProductMark.Show(Object);
}

static class ProductMark
{
    /// <summary>What lies on this layer belongs to the selection, not to the product.</summary>
    const int Untinted = 31;

    /// <summary>A selected member of a group looks like the other members, and a part like the whole that is marked.</summary>
    public static void Show(SceneObject product)
    {
        var grouped = product.Nearest<ObjectGrouped>() is not null;
        var marked = product.World is not null && (grouped || product.Nearest<ObjectSelected>() is not null);
        // Hidden parts too: a door model that is shown meanwhile belongs to the product.
        foreach (var part in product.All<MeshRenderer>(hiddenToo: true))
        {
            if (part.Object.Layer == Untinted)
                continue;
            part.Tint = marked ? Palette.AccentLine.WithOpacity(0.13f) : Colour.Clear;
            part.Outline = marked ? Palette.AccentLine : Colour.Clear;
            part.Dashed = grouped;
        }
    }

    /// <summary>Points out a product that is not selected; a clear colour ends that.</summary>
    public static void Outline(SceneObject product, Colour colour)
    {
        foreach (var part in product.All<MeshRenderer>(hiddenToo: true))
            part.Outline = colour;
    }
}
