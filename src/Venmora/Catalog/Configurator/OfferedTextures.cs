using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;

namespace Venmora.Catalog;

/// <summary>
/// Handles and other parts that do not take just any texture take those that the configurator offers for them. It is asked when a texture
/// is about to be put on something, as its answers are needed while the pointer moves.
/// </summary>
sealed class OfferedTextures(Component runner)
{
    /// <summary>The codes of the textures; nothing while they are asked for.</summary>
    readonly Dictionary<(int Product, int Property), string[]?> known = [];

    /// <summary>Asks about what is in the room and not known yet. Only who is signed in gets answers.</summary>
    public void Ask()
    {
        if (string.IsNullOrEmpty(QVSConnectionPool.AccessToken))
            return;
        foreach (var part in Parts)
            if (QuestionAbout(part) is { } question && known.TryAdd(question, null))
                runner.Run(Ask(question));
    }

    IEnumerator Ask((int Product, int Property) question)
    {
        var reply = new OfferedChoices().Values(question.Product, question.Property, 0, null);
        yield return reply;
        if (OfferedChoices.ValuesIn(reply) is { } values)
            known[question] = [.. values.Select(value => ChosenMaterials.TextureOf(value.SelectionId)?.ObjectURL).OfType<string>()];
        else
            known.Remove(question);
    }

    /// <summary>Whether the texture is offered for a part; nothing while that is asked.</summary>
    public bool? Has(SceneObject part, TextureProperties texture) =>
        QuestionAbout(part) is { } question && known.TryGetValue(question, out var codes)
            ? codes?.Any(code => VenmoraTreeNode.IsSame(code, texture.MaterialAddress))
            : false;

    /// <summary>The parts that take the texture, or may do so.</summary>
    public IEnumerable<SceneObject> PartsFor(TextureProperties texture) => Parts.Where(part => Has(part, texture) != false);

    static IEnumerable<SceneObject> Parts =>
        World.Current.Tagged(PlacedProducts.Tag).SelectMany(product => product.All<CatologProperties>()).Select(about => about.Object);

    static (int, int)? QuestionAbout(SceneObject part) =>
        SurfaceRules.IsParticular(part)
        && part.Get<CatologProperties>() is { CatalogProp: var property }
        && part.Nearest<ObjectProperties>() is { ActivateCatalogBus: true, ProductId: > 0 and var product }
            ? (product, property)
            : null;
}
