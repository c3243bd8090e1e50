/*
 * Fills the body on the stage, or one pointed at in the room, with fittings from a single library
 * category. A tap in the list, a drag of a picture and a drop in the room all end in AddFitting,
 * which fetches model and details together, joins the part to the body and then learns its
 * properties and prices. That routine goes on when the user leaves the stage, so it compares
 * targetObject with its own body after its waits. Away from the stage it records a history step
 * instead of marking the visit as changed.
 */
using System.Collections;
using Engine;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Catalog;

public sealed partial class CatalogHandler
{
    /// <summary>The category of the library that holds fittings.</summary>
    const string FittingsNode = "Gardrop İçi Aksesuarları";

    /// <summary>Corner bodies take corner fittings, all others the others.</summary>
    static bool IsForCorner(string? address) => address?.Contains("kose", StringComparison.OrdinalIgnoreCase) == true;

    /// <summary>Offers the fittings that the product takes.</summary>
    public void addInnerObject()
    {
        if (targetObject?.Get<ObjectProperties>() is not { } body)
            return;
        // Has to come before ShowsValues is set, because closing clears that flag. It also empties
        // open, so a fetch of values still under way cannot fill this list.
        CloseCatalogPropertiesPanel();
        MakeWay(true);
        canvas.ShowsValues = true;
        values.Begin(Texts.Of("İç donanım", "Fittings"));
        // A missing library or category gives an empty list and ends in the notice below. Both
        // addresses must agree about "kose": a body with "Kose" in its address gets only nodes
        // that have it too, and a missing address counts as no corner.
        var products = (Repository.CurrentOrNone?.VenmoraObjectLibraryTree.findNode(FittingsNode) ?? Enumerable.Empty<VenmoraTreeNode>())
            .Where(node => node.IsItem && IsForCorner(node.NodeObject?.ObjectURL) == IsForCorner(body.urunSayfaURL))
            .ToArray();
        // A tap passes no place, so the fitting stays where PutFirst sets it; a dragged picture
        // brings compartment and height along.
        values.Show([
            .. products.Select(node =>
                (
                    node.NameIn(Texts.Language),
                    node.PreviewURL,
                    (Action)(() => InstantiateInnerObject(node)),
                    (Action<SceneObject>)(picture => Carry(node, picture))
                )
            ),
        ]);
        if (products.Length == 0)
            values.Notice.Say(
                "cabinet",
                Texts.Of("Donanım yok", "No fittings"),
                Texts.Of("Kitaplıkta bu gövdeye uyan bir parça yok.", "The library has nothing that goes into this body.")
            );
    }

    /// <summary>Puts a fitting into the product's first compartment.</summary>
    public void InstantiateInnerObject(VenmoraTreeNode node) => Run(AddFitting(node));

    /// <summary>The pointer takes a fitting to its compartment.</summary>
    void Carry(VenmoraTreeNode node, SceneObject picture) =>
        carrying.ObjectPreview(
            picture,
            () =>
            {
                // The place is read again on release; if the pointer is then over no compartment,
                // nothing is added.
                if (PointedAt is { } place)
                    Run(AddFitting(node, place));
            },
            () => PointedAt is not null
        );

    /// <summary>The body in the room at which somebody points with a fitting from the library.</summary>
    /// <param name="inHand">The fitting, where it is shown at the pointer.</param>
    public static SceneObject? BodyFor(ObjectProperties card, Ray ray, SceneObject? inHand)
    {
        if (FittingOf(card) is null)
            return null;
        // The fitting in hand is left out, or the ray could meet it instead of the body behind it.
        // The climb then stops at the object directly below "Scene": from a door in a wardrobe it
        // arrives at the wardrobe.
        var thing = Sight.Meet(World.Current, ray, except: inHand)?.Object;
        while (thing is { Parent.Tag: not "Scene" })
            thing = thing.Parent;
        return thing?.Get<ObjectProperties>() is { Layer: "1" } body && IsForCorner(body.urunSayfaURL) == IsForCorner(card.urunSayfaURL)
            ? thing
            : null;
    }

    /// <summary>Whoever brings a fitting to a product with compartments that does not take it hears that. Sets come with their own.</summary>
    public static void TellIfRefused(ObjectProperties card, SceneObject product)
    {
        if (FittingOf(card) is null || !Compartments.HasAny(Compartments.BodyOf(product)))
            return;
        var name = PartsPanel.NameOf(product);
        World.Current.Interface.Toast(Texts.Of($"Bu parça “{name}” içine konmaz.", $"This part does not go into “{name}”."), "info");
    }

    static VenmoraTreeNode? FittingOf(ObjectProperties card) =>
        Repository.CurrentOrNone?.VenmoraObjectLibraryTree.findNode(FittingsNode)?.findNode(card.kodu);

    /// <summary>Opens the body and puts the fitting into the compartment at which the user has pointed in the room.</summary>
    public void PutInto(SceneObject body, ObjectProperties card, Ray ray)
    {
        // Read before the catalogue opens, since the ray was aimed at the body as it stood in the
        // room. Without a compartment the place is null and the fitting goes to the first one.
        var place = Compartments.MetBy(ray, body);
        ActivateCatalogCanvas(body);
        if (targetObject != body || FittingOf(card) is not { } node)
            return;
        MakeWay(true);
        Run(AddFitting(node, place));
    }

    (string Compartment, float Height)? PointedAt =>
        targetObject is { } body && Camera.Main is { } camera
            ? Compartments.MetBy(camera.ScreenRay(Object.World!.Input.Pointer), body)
            : null;

    /// <summary>
    /// Needs the body type choice to exist already, so it runs after the selections were created or
    /// taken over; without a choice the width stays.
    /// </summary>
    static void TakeWidth(SceneObject fitting)
    {
        if (fitting.Exists() && CatalogSelection.HolderOf(fitting)?.ChoiceOf(fitting, ProductShape.BodyType)?.SelectionValue is { } width)
            ProductShape.SetWidth(fitting, width);
    }

    /// <param name="into">Absent for the product on the stage.</param>
    IEnumerator AddFitting(VenmoraTreeNode node, (string Compartment, float Height)? wish = null, SceneObject? into = null)
    {
        if ((into ?? targetObject) is not { } body)
            yield break;
        var card = new ObjectProperties();
        card.Fill(node, other: false);
        // Address and version come from the card, so Fill has to run first.
        var request = PackageLoader.Current.Load(PreProcessor.AddressOf(card.urunSayfaURL ?? "", DownloadType.Object), card.Version);
        values.Busy = targetObject == body;
        var visit = before;
        IDisposable? awaited = null;
        var givenUp = false;
        try
        {
            var asking = Run(card.AskDetails());
            // Whoever has gone back into the room meanwhile finds it there as a step of its own.
            while (!asking.Done || !request.Done || targetObject != body && bench.History.Resting)
            {
                // Registered once, as soon as the stage is empty. The first callback ends this run
                // at its next frame; the second starts the addition again and names the body, as
                // targetObject no longer does.
                if (targetObject is null)
                    awaited ??= bench.History.Await(() => givenUp = true, () => Run(AddFitting(node, wish, body)));
                yield return null;
                if (givenUp)
                    yield break;
            }
            awaited?.Dispose();
            if (!body.Exists() || body.World is null)
                yield break;
            if (request.Main is not SceneObject template || card.Answer != DetailsAnswer.Known)
            {
                Log.Warning($"The fitting {card.kodu} was not placed: {request.Error} {card.Answer}");
                var why = card.Answer switch
                {
                    DetailsAnswer.SignedOut => Texts.Of("Önce oturum açın.", "Sign in first."),
                    DetailsAnswer.NotFound => Texts.Of("Serverda ürün bilgisi bulunamadı.", "The server does not know this product."),
                    DetailsAnswer.Failed => FailedRequest.Advice(reached: !card.NotReached),
                    _ => FailedRequest.Advice(reached: !request.NotReached),
                };
                Warn($"{Texts.Of("Parça eklenemedi.", "The part could not be added.")} {why}");
                yield break;
            }
            var fitting = NewProduct.Make(template, card, Object.World!, settings.Speed.Value);
            fitting.LocalAngles = template.LocalAngles;
            // The state has to be taken before Join changes the body. On the stage there is no
            // step, and changed is set instead.
            var step = targetObject == body ? null : new ConfigureCommand(bench.History, body, new ConfiguredState(body));
            Fittings.Join(fitting, body);
            // LearnProperties sets the width only for parts marked as added, so this must precede
            // it.
            fitting.Need<ObjectProperties>().IsAdded = true;
            SetPart(fitting, open: step is null);
            changed = step is null;
            Compartments.PutFirst(fitting, body);
            // PutFirst has already given the part a place; the height is applied only if the
            // wished compartment accepts it.
            if (wish is var (compartment, height))
            {
                if (Compartments.Put(fitting, body, compartment) is { } refused)
                    Warn(refused);
                else
                    Compartments.Lift(fitting, body, height);
            }
            if (step is not null)
                bench.History.Record(step);
            yield return LearnProperties(fitting);
            if (targetObject != body)
            {
                // LearnProperties stops early for a part outside the stage's product, so choices
                // and width are taken here.
                yield return WornChoices.Take([fitting], asked);
                TakeWidth(fitting);
            }
            // The step that brings it back completes it.
            if (!fitting.IsIn(body))
                yield break;
            bench.History.TellCompleted();
            if (targetObject != body)
                yield break;
            // Whoever has opened a list meanwhile, or has come back since, stays where he is.
            if (before == visit && open is null)
                ShowPart(fitting);
            else if (part is not null)
                ShowPropertiesOf(part);
            else if (!parts.Busy)
                ShowParts();
            setPriceText();
            foreach (var property in PropertiesOf(fitting))
                yield return LearnPrice(property);
        }
        finally
        {
            // Reached on early exits too, so the history entry, the busy sign and the package are
            // let go in each case.
            awaited?.Dispose();
            values.Busy = false;
            request.Release();
        }
    }
}
