using System.Collections;
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Offers;

/// <remarks>Products that do not stand in a design: they come from a search, from the library or by their codes.</remarks>
public sealed partial class OfferSystem
{
    /// <summary>Absent where customers read what is offered: the design, or what was saved for them.</summary>
    internal OfferSearch? Search { get; private set; }

    /// <summary>Whether rows can be taken out. Who may add them may do so too, whatever he may change of their prices.</summary>
    internal bool MayRemove => MayChange || Search is not null;

    /// <summary>Gives the offer ways to add products.</summary>
    /// <param name="library">Lies beside the rows.</param>
    internal void AddSearch(SceneObject? library = null)
    {
        if (library is not null)
            page.AddLibrary(library);
        Search = new OfferSearch(this, page);
        page.Tools.Shown = true;
    }

    /// <summary>A card of the library was chosen.</summary>
    public void Choose(ObjectProperties product)
    {
        if (!Reachability.IsReachable)
            NoInternetConnection();
        else if (product.GroupedObject)
            AddObject(product);
        else
            Run(product.OfferSceneExternalSystemConnection());
    }

    internal IEnumerator AddFromLibrary(ObjectProperties product)
    {
        var visit = closings;
        yield return product.AskDetails();
        if (visit != closings)
            yield break;
        if (product.Answer == DetailsAnswer.Known)
        {
            AddObject(product);
            yield return GoToNewRows();
        }
        else if (product.Answer == DetailsAnswer.NotFound)
            Say("Serverda ürün bilgisi bulunamadı.", "The server does not know this product.", "info");
        else
            Say("Ürün bilgisi alınamadı.", "The product cannot be read.", "cloud-off", error: true, () => Choose(product));
    }

    /// <summary>They have their places when the frame ends.</summary>
    internal IEnumerator GoToNewRows()
    {
        yield return Wait.FrameEnd;
        page.GoToEnd();
    }

    IEnumerator AddLine(ObjectProperties product)
    {
        while (isOpening)
            yield return null;
        Add([LineOf(product)]);
    }

    /// <summary>The members of a set, in its order. A code that occurs several times is asked for once.</summary>
    internal IEnumerator AddGroup(IReadOnlyList<string> codes)
    {
        var visit = closings;
        var members = codes.Distinct().ToDictionary(code => code, code => new ObjectProperties { kodu = code });
        foreach (var asked in members.Values.Select(member => Run(member.AskDetails())).ToArray())
            yield return asked;
        while (isOpening)
            yield return null;
        // By now another offer may be open.
        if (visit != closings)
            yield break;
        Add(codes.Select(code => members[code]).Where(member => member.Answer == DetailsAnswer.Known).Select(LineOf));
        var missing = members.Values.Where(member => member.Answer != DetailsAnswer.Known).Select(member => member.kodu).ToArray();
        if (missing.Length > 0)
            Say($"Eklenemedi: {string.Join(", ", missing)}", $"Not added: {string.Join(", ", missing)}", "cloud-off", error: true, () =>
                Run(AddGroup([.. codes.Where(missing.Contains)]))
            );
    }
}
