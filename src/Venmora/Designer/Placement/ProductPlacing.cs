using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Designer;

/// <summary>
/// Brings a product from the library into the room: its package is fetched, then it stands where the user clicks or lets go.
/// </summary>
public sealed class ProductPlacing : Component, IUpdate
{
    /// <summary>Seconds before a download is worth a word.</summary>
    const double Patience = 0.3;

    /// <summary>One card that was chosen, until its product stands in the room.</summary>
    sealed class Wish(ObjectProperties card)
    {
        public readonly ObjectProperties Card = card;
        public SceneObject? Template;

        /// <summary>Where the user has pointed already.</summary>
        public Ray? To;

        /// <summary>The pointer carries the card over the room and has not let go of it.</summary>
        public bool Carried;
    }

    readonly Workbench bench;
    readonly TouchControl touch;
    readonly SettingsPanel settings;
    readonly ObjectFunctionalities beside;
    readonly Mode mode;
    readonly SceneObject middle;
    readonly Text line;
    readonly Dictionary<string, PackageRequest> packages = [];
    readonly SceneObject picture = new(
        "PlacingPicture",
        new Image
        {
            Colour = Palette.Surface,
            Radius = 8,
            Elevation = 2,
        },
        new Column { Padding = 4 }
    )
    {
        Rect = { Width = 72, Height = 54 },
    };
    readonly KitchenRun run;
    readonly MeasureLine_Snap snapping;
    readonly List<ObjectProperties> next = [];
    readonly OfferedChoices offered = new();

    /// <summary>The codes of the products about which the backend is being asked.</summary>
    readonly List<string?> asked = [];
    Wish? current;
    Routine? fetching;
    IDisposable? awaited;
    Vector2 pointedAt;
    SceneObject? inHand;

    /// <summary>How a new product is turned before it meets a wall.</summary>
    Quaternion turned;

    public ProductPlacing(
        Workbench bench,
        TouchControl touch,
        ObjectFunctionalities beside,
        SettingsPanel settings,
        KitchenRun run,
        MeasureLine_Snap snapping
    )
    {
        (this.bench, this.touch, this.beside, this.settings, this.run, this.snapping) = (bench, touch, beside, settings, run, snapping);
        var bar = Bars.Sentence("PlacingHint", null, ("Vazgeç", "Cancel"), () => bench.Modes.End(), icon: "close");
        line = bar.Children[0].Need<Text>();
        // For those who have no pointer.
        middle = Ui.IconButton("Middle", "pin", "", () =>
                PointTo(
                    Camera.Main is { PixelRect: var view } camera
                        ? camera.ScreenRay(new Vector2(view.X + view.Z / 2, view.Y + view.W / 2))
                        : null
                )
            )
            .Says("Görünümün ortasına koy", "Place it in the middle of the view");
        bar.Children.Add(middle);
        middle.Index = 1;
        Picture = new SceneObject("AtPointer") { Children = { picture } }
            .Filling()
            .Hidden();
        mode = new Mode
        {
            Begun = () => { },
            Ended = Forget,
            Bar = bar,
            Pointer = CursorShape.Crosshair,
            LooksAround = true,
            Clicked = tap => PointTo(Camera.Main?.ScreenRay(tap.Position)),
        };
        bench.Products.Placed += AskAgain;
    }

    /// <summary>The product that is to be placed hangs beside the pointer.</summary>
    public SceneObject Picture { get; }

    /// <summary>The product that waits for its place.</summary>
    public ObjectProperties? InHand => bench.Modes.Current == mode ? current?.Card : null;

    /// <summary>The user chose a card: products for walls hang at once, all others wait for a click in the room.</summary>
    public void Choose(ObjectProperties card)
    {
        // Kitchens are clicked together faster than their units arrive.
        if (current is { Template: null, To: null } earlier && run.GoesOn(earlier.Card) && card.ActivateKitchenSystem)
        {
            next.Add(card);
            Await(earlier);
            return;
        }
        next.Clear();
        Begin(card, null);
    }

    /// <summary>
    /// The pointer carries a card over the room: its product stands there as it will when the user lets go. False where it does not fit.
    /// </summary>
    public bool Carry(ObjectProperties card)
    {
        if (current?.Card != card)
        {
            next.Clear();
            Begin(card, null, carried: true);
        }
        return current?.Template is null || Camera.Main is not { } camera || ShowAt(camera.ScreenRay(Object.World!.Input.Pointer));
    }

    /// <summary>The product that the user places, as long as it can be seen in the room.</summary>
    public SceneObject? Seen => over is null && inHand?.Get<OnWall>() is not { rendering: false } ? inHand : null;

    /// <summary>The chosen product is on this device and can be shown.</summary>
    internal bool IsReady => current?.Template is not null;

    /// <summary>The user let go of a card over the room.</summary>
    public void Drop(ObjectProperties card)
    {
        var ray = Camera.Main?.ScreenRay(Object.World!.Input.Pointer);
        if (current is not { Carried: true } wish || wish.Card != card)
            Begin(card, ray);
        else
        {
            wish.Carried = false;
            PointTo(ray);
        }
    }

    /// <summary>The user thought better of it.</summary>
    public void PutBack()
    {
        if (current is { Carried: true })
            Forget();
    }

    /// <param name="to">Where the product goes as soon as it is there; left out, the user is asked.</param>
    public void Begin(ObjectProperties card, Ray? to, bool carried = false)
    {
        // Another card takes over.
        bench.Modes.End();
        Forget();
        beside.DeleteColidedObject();
        touch.DeselectObject();
        current = new Wish(card) { To = to, Carried = carried };
        fetching = Run(DownloadAndCache(current));
    }

    /// <summary>While a package is on its way, a step back gives up what was chosen last.</summary>
    void Await(Wish wish)
    {
        awaited?.Dispose();
        awaited = next is [.., var last]
            ? bench.History.Await(
                () =>
                {
                    next.RemoveAt(next.Count - 1);
                    Await(wish);
                },
                () => Choose(last)
            )
            : bench.History.Await(
                () =>
                {
                    bench.Modes.End();
                    Forget();
                },
                () => Begin(wish.Card, wish.To)
            );
    }

    /// <summary>A product has been chosen and does not stand in the room yet.</summary>
    public bool IsBusy => current is not null;

    void Forget()
    {
        fetching?.Stop();
        (fetching, current) = (null, null);
        Picture.Shown = false;
        TakeAway();
    }

    void TakeAway()
    {
        Mark(null);
        if (inHand.Exists())
            inHand.DestroyNow();
        inHand = null;
    }

    SceneObject? over;

    /// <summary>
    /// Over another product that one is marked, and the new one shows as a picture again: where it goes is asked when it is let go.
    /// </summary>
    void Mark(SceneObject? other)
    {
        if (over == other)
            return;
        if (over.Exists())
            ProductMark.Outline(over, Colour.Clear);
        if (other is not null)
            ProductMark.Outline(other, Palette.AccentLine);
        if (inHand.Exists() && over is null != other is null)
            foreach (var part in inHand.All<Component>(hiddenToo: true))
                if (part is MeshRenderer or ShadowProjector)
                    part.Enabled = other is null;
        over = other;
    }

    /// <summary>The product in which a new one would stand. What hangs has found a free place already.</summary>
    static SceneObject? Under(SceneObject product) => product.Get<OnWall>() is null ? Standing.Met(product) : null;

    /// <summary>Shows the product where it would stand.</summary>
    bool ShowAt(Ray ray)
    {
        var wish = current!;
        inHand ??= Make(wish);
        if (CatalogHandler.BodyFor(wish.Card, ray, inHand) is { } body)
        {
            Mark(body);
            return true;
        }
        if (Stand(inHand, ray))
        {
            Mark(Under(inHand));
            return true;
        }
        TakeAway();
        return false;
    }

    /// <summary>It is in the room, but no other tool knows of it yet.</summary>
    SceneObject Make(Wish wish)
    {
        var product = NewProduct.Make(wish.Template!, wish.Card, Object.World!, settings.Speed.Value);
        product.Tag = "";
        if (product.Get<OnWall>() is { } onWall)
            onWall.ObjectRepeatingMode = true;
        turned = product.LocalRotation;
        bench.Room.Object.Parent!.Children.Add(product);
        return product;
    }

    bool Stand(SceneObject product, Ray ray)
    {
        product.LocalRotation = turned;
        if (!Putting.Put(product, ray, bench.Room))
            return false;
        run.Settle(product);
        snapping.Attract(product);
        return true;
    }

    IEnumerator DownloadAndCache(Wish wish)
    {
        var (address, since) = (PreProcessor.AddressOf(wish.Card.urunSayfaURL ?? "", DownloadType.Object), Object.World!.Clock.Now);
        if (!packages.TryGetValue(address, out var request))
            packages[address] = request = PackageLoader.Current.Load(address, wish.Card.Version);
        try
        {
            if (!request.Done)
                Await(wish);
            while (!request.Done)
            {
                if (Object.World.Clock.Now - since > Patience)
                {
                    Say(
                        $"{wish.Card.objeninIsmi}: %{request.Progress * 100:0} indirildi",
                        $"{wish.Card.objeninIsmi}: {request.Progress * 100:0}% downloaded"
                    );
                    bench.Modes.Begin(mode);
                }
                yield return null;
            }
        }
        finally
        {
            awaited?.Dispose();
            // Nobody waits for it any more.
            if (!request.Done)
                GiveUp(address, request);
        }
        wish.Template = request.Main as SceneObject;
        if (wish.Template is null)
        {
            Log.Warning($"The product {wish.Card.kodu} was not placed: {request.Error}");
            var advice = FailedRequest.Advice(reached: !request.NotReached);
            GiveUp(address, request);
            EndMode();
            Object.World.Interface.Toast(
                $"{Texts.Of("Ürün indirilemedi.", "The product could not be downloaded.")} {advice}",
                "cloud-off",
                error: true
            );
            yield break;
        }
        if (OnThisDevice.Note(wish.Card.kodu))
            PreferenceStore.Flush();
        if (wish.Carried)
            pointedAt = default;
        else if (wish.Template.Get<OnWall>() is not null || wish.To is not null || run.GoesOn(wish.Card))
            Place(wish);
        else
            AskWhere(wish);
    }

    void GiveUp(string address, PackageRequest request)
    {
        packages.Remove(address);
        request.Release();
    }

    void AskWhere(Wish wish)
    {
        Say($"{wish.Card.objeninIsmi}: koyulacağı yere tıklayın.", $"{wish.Card.objeninIsmi}: click where it should stand.");
        foreach (var old in picture.Children.ToArray())
            old.DestroyNow();
        picture.Children.Add(PreviewPicture.Make("Preview", wish.Card.PreviewURL).Sized(grow: 1));
        pointedAt = default;
        bench.Modes.Begin(mode);
        if (Object.World!.Interface.ShowsFocus)
            Object.World.Interface.Focus = middle;
    }

    void IUpdate.Update()
    {
        var (world, at) = (Object.World!, Object.World!.Input.Pointer);
        if (
            current?.Template is null
            || at == pointedAt
            || !current.Carried && bench.Modes.Current != mode
            || Camera.Main is not { } camera
        )
            return;
        pointedAt = at;
        if (world.Interface.Covers(at))
        {
            Picture.Shown = false;
            TakeAway();
            return;
        }
        var fits = ShowAt(camera.ScreenRay(at));
        if (current.Carried)
            return;
        Picture.Shown = Seen is null;
        mode.Pointer = fits ? CursorShape.Crosshair : CursorShape.Forbidden;
        world.Interface.PutAt(picture, world.Interface.ToElement(Picture, at) + new Vector2(14, 14), 72, 54);
    }

    void Say(string turkish, string english) => line.Content = Texts.Of(turkish, english);

    void PointTo(Ray? ray)
    {
        if (current is not { } wish)
            return;
        wish.To = ray;
        if (wish.Template is not null)
            Place(wish);
    }

    void Place(Wish wish)
    {
        if (wish.To is { } at && CatalogHandler.BodyFor(wish.Card, at, inHand) is { } body)
        {
            TakeAway();
            EndMode();
            CatalogHandler.instance!.PutInto(body, wish.Card, at);
            return;
        }
        var world = Object.World!;
        var joins = wish.To is null && run.GoesOn(wish.Card);
        Mark(null);
        var product = inHand ?? Make(wish);
        inHand = null;
        product.Tag = PlacedProducts.Tag;
        var stands =
            wish.To is { } ray ? Stand(product, ray)
            : joins ? run.Join(product)
            : product.Need<OnWall>().HangItself();
        if (!stands)
        {
            var hangs = product.Get<OnWall>() is not null;
            product.DestroyNow();
            wish.To = null;
            if (joins)
            {
                // The run cannot go on there: the user says where it does.
                next.Clear();
                AskWhere(wish);
                return;
            }
            if (hangs)
                OnWall.SayNoRoom(world);
            else
                bench.SayNoRoom();
            if (hangs)
                EndMode();
            else
                AskWhere(wish);
            return;
        }
        if (!joins && wish.To is null)
            run.Settle(product);
        EndMode();
        if (!joins && product.Get<OnWall>() is { } hung && !bench.Room.FacesCamera(hung))
            TurnTo(product);
        // Shadows of new products follow the switch as those of the others do.
        if (!settings.Shadows.On)
            GUIScript.ShowShadow(product, false);
        Run(AskDetails(wish.Card, product));
        if (!joins && Under(product) is { } other)
        {
            CatalogHandler.TellIfRefused(wish.Card, other);
            beside.Ask(product, other, Finish);
        }
        else
            Finish(product);
        if (next is not [var card, ..])
            return;
        next.RemoveAt(0);
        Begin(card, null);
    }

    /// <summary>What hangs on a wall that one looks through would not be seen.</summary>
    void TurnTo(SceneObject product)
    {
        if (bench.Orbit is { Locked: false, backgroundActive: false, isTopView: false } orbit)
            orbit.IdealYaw += Angles.Difference(orbit.IdealYaw, product.WorldAngles.Y);
    }

    void EndMode()
    {
        current = null;
        if (bench.Modes.Current == mode)
            bench.Modes.End();
    }

    void Finish(SceneObject product)
    {
        PlacedProducts.Current?.TellPlaced(product);
        touch.Select(product);
        Run(product.Need<ObjectProperties>().CheckForCollision());
    }

    /// <summary>What was taken back before the answer about it had come knows nothing when it stands in the room again.</summary>
    void AskAgain(SceneObject product)
    {
        var record = product.Need<ObjectProperties>();
        if (!asked.Contains(record.kodu) && ProductPrice.PartsOf(product).Any(part => KnowsNothing(part.Need<ObjectProperties>())))
            Run(AskDetails(record, product));
    }

    static bool KnowsNothing(ObjectProperties record) => record is { Details: null, birimFiyat: 0 };

    IEnumerator AskDetails(ObjectProperties card, SceneObject product)
    {
        asked.Add(card.kodu);
        try
        {
            yield return card.AskDetails();
        }
        finally
        {
            asked.Remove(card.kodu);
        }
        yield return TakeDetails(card, product);
    }

    /// <summary>The product stands there whatever the backend answers, and also when it does not.</summary>
    IEnumerator TakeDetails(ObjectProperties card, SceneObject product)
    {
        // Copies that were made of it meanwhile know as little as it did.
        var alike = Object
            .World!.Tagged(PlacedProducts.Tag, hiddenToo: true)
            .Where(item =>
                item == product
                || item.Get<ObjectProperties>() is { } copy
                    && KnowsNothing(copy)
                    && copy.kodu == card.kodu
                    && copy.GroupedObject == card.GroupedObject
            )
            .ToArray();
        foreach (var item in alike)
        {
            if (!item.Exists() || item.Get<ObjectProperties>() is not { } record)
                continue;
            record.GuestUser = card.Answer == DetailsAnswer.SignedOut;
            if (card.Details is { } details)
                record.Take(details);
            run.TakePrices(item);
            if (record.GroupedObject)
                yield return record.GetPriceForGruopObjectProjectLoad(item, this);
            // What it comes with may cost something too.
            if (card.Details is not null && item.Exists())
                yield return WornChoices.Take(ProductPrice.PartsOf(item), offered, onlyPaid: true);
        }
        card.GuestUser = card.Answer == DetailsAnswer.SignedOut;
        // The design may have been saved without them.
        if (card.Details is not null && alike.Length > 0)
            bench.History.TellCompleted();
    }

    protected override void OnDestroyed()
    {
        foreach (var request in packages.Values)
            request.Release();
    }
}
