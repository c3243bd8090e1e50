using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>
/// Puts products on the surfaces of a showroom, whoever has chosen them. Of several wishes for the same surface the last one counts.
/// </summary>
/// <param name="owner">Its routines go on when a list is closed.</param>
public sealed class SurfaceDressing(Component owner)
{
    /// <summary>Kinds of products: floors, and models of their own such as doors.</summary>
    const int Floor = 3,
        Model = 4;

    /// <summary>Seconds that a material's pictures may take to be unpacked.</summary>
    const double LongestUnpacking = 3;

    sealed class Wish(MaterialChangerScript surface, Product product, string finish)
    {
        public MaterialChangerScript Surface => surface;
        public Product Product => product;
        public string Finish => finish;

        /// <summary>The share that has arrived.</summary>
        public float Progress { get; set; }
    }

    readonly Dictionary<MaterialChangerScript, Wish> wishes = [];

    /// <summary>
    /// What the visitor has put on, by room and surface. It is there again when he comes back, for as long as he is in the house.
    /// </summary>
    readonly Dictionary<(string Room, string Surface), (string Product, string Finish)> chosen = [];

    /// <summary>
    /// What has been dressed since the visitor brought a product along: from then on his own choice counts there, also when he comes back.
    /// </summary>
    readonly HashSet<(string Room, string Surface)> tried = [];

    /// <summary>Raised whenever the state of a surface's wish has changed.</summary>
    public event Action? Changed;

    /// <summary>Raised when a surface has got what was wanted for it.</summary>
    public event Action<MaterialChangerScript>? Dressed;

    /// <summary>The product that is on its way to a surface, with the share that has arrived.</summary>
    public (Product Product, float Progress)? Coming(MaterialChangerScript surface) =>
        wishes.TryGetValue(surface, out var wish) ? (wish.Product, wish.Progress) : null;

    /// <summary>Something is still on its way.</summary>
    public bool Busy => wishes.Count > 0;

    public bool HasTried(MaterialChangerScript surface) => tried.Contains(PlaceOf(surface));

    /// <summary>The visitor brings something else along, or the same once more.</summary>
    public void ExpectBrought() => tried.Clear();

    static (string Room, string Surface) PlaceOf(MaterialChangerScript surface) => (surface.sceneName, surface.materialChangerID);

    public bool HasChosen(string room) => chosen.Keys.Any(place => place.Room == room);

    /// <summary>The room is as built when it is opened next.</summary>
    /// <param name="room">Absent: all of them.</param>
    public void Forget(string? room = null)
    {
        foreach (var place in chosen.Keys.Where(place => room is null || place.Room == room).ToArray())
            chosen.Remove(place);
    }

    /// <summary>Puts on what the visitor has chosen for the surface before, if it is still sold.</summary>
    public void Restore(MaterialChangerScript surface)
    {
        if (
            chosen.TryGetValue(PlaceOf(surface), out var choice)
            && ProductManagement.SearchSceneProducts(surface.Materials).Find(product => product.Code == choice.Product) is { } product
        )
            Put(surface, product, choice.Finish);
    }

    /// <param name="finish">Empty: as the product comes.</param>
    public Routine Put(MaterialChangerScript surface, Product product, string finish) =>
        surface.isNewImageSystem ? PutPicture(surface, product, product.Layer is Floor or Model ? "" : finish)
        : product.Layer == Model ? PutModel(surface, product)
        : PutMaterial(surface, product, finish);

    /// <param name="ofSeries">The picture was made for comparing a series.</param>
    public Routine PutPicture(MaterialChangerScript surface, Product product, string finish, bool ofSeries = false) =>
        Begin(new Wish(surface, product, finish), wish => ShowPicture(wish, ofSeries));

    public Routine PutMaterial(MaterialChangerScript surface, Product product, string finish) =>
        Begin(new Wish(surface, product, finish), ShowMaterial);

    public Routine PutModel(MaterialChangerScript surface, Product product) => Begin(new Wish(surface, product, ""), HangModel);

    Routine Begin(Wish wish, Func<Wish, IEnumerator> steps)
    {
        wishes[wish.Surface] = wish;
        Changed?.Invoke();
        return owner.Run(steps(wish));
    }

    /// <summary>Surfaces keep what they have.</summary>
    public void Cancel()
    {
        wishes.Clear();
        Changed?.Invoke();
    }

    /// <summary>The finishes in which a product comes.</summary>
    public static string[] FinishesOf(Product product) =>
        (product.UStr3 ?? "").Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    bool IsWanted(Wish wish) => wish.Surface.Exists() && wishes.GetValueOrDefault(wish.Surface) == wish;

    IEnumerator Await(Wish wish, Func<bool> done, Func<float> arrived)
    {
        while (IsWanted(wish) && !done())
        {
            if (arrived() != wish.Progress)
            {
                wish.Progress = arrived();
                Changed?.Invoke();
            }
            yield return null;
        }
    }

    IEnumerator ShowMaterial(Wish wish)
    {
        var request = SurfaceLookRequest.OfCatalogue(
            wish.Product.Code ?? "",
            wish.Finish.Length > 0 ? wish.Finish : null,
            wish.Product.UInt2 ?? 0
        );
        yield return Await(wish, () => request.Done, () => request.Progress);
        var look = IsWanted(wish) ? request.Look : null;
        var missing = request.Done && request.Error.StartsWith("404", StringComparison.Ordinal);
        var (lacksFinish, reached) = (request.Done && request.LacksFinish, !request.NotReached);
        request.Release();
        if (!IsWanted(wish))
            yield break;
        if (look is null)
        {
            if (missing)
                yield return ShowPicture(wish, false);
            else
                Fail(wish, reached);
            yield break;
        }
        // Nothing grey shows meanwhile.
        var (world, since) = (owner.Object.World!, owner.Object.World!.Clock.RealNow);
        yield return Await(wish, () => world.CanShow(look.Material) || world.Clock.RealNow - since > LongestUnpacking, () => 1);
        if (!IsWanted(wish))
            yield break;
        foreach (var renderer in wish.Surface.TargetRenderers)
        {
            if (!wish.Surface.TryGiveBack(renderer, wish.Product, wish.Finish))
                MaterialConvertion.ChangeMaterialScene(renderer, look.Material);
            if (request.Mirrors is { } mirrors && !lacksFinish)
                renderer.Get<RendererPropertiesScene>()?.ShowReflections(mirrors);
        }
        Finish(wish);
        if (lacksFinish)
            world.Interface.Toast(
                Texts.Of(
                    "Yüzey indirilemedi: malzeme olduğu gibi uygulandı.",
                    "The finish could not be downloaded: the material is shown without it."
                ),
                "cloud-off",
                error: true
            );
    }

    IEnumerator ShowPicture(Wish wish, bool ofSeries)
    {
        var surface = wish.Surface;
        var (room, place) = (Uri.EscapeDataString(surface.sceneName), Uri.EscapeDataString(surface.materialChangerID));
        var address = ofSeries
            ? $"{ProjectConfiguration.baseURL}{room}/Template01/{place}/{Uri.EscapeDataString(wish.Product.Code ?? "")}.png"
            : $"{ProjectConfiguration.baseTextureURLScene}{room}/{place}/{Uri.EscapeDataString(NameOf(wish.Product))}.png";
        var request = HttpRequest.GetPicture(ProjectConfiguration.URLAntiCacheRandomizer(address));
        yield return Await(wish, () => request.Done, () => request.Progress);
        if (!IsWanted(wish))
        {
            request.Cancel();
            yield break;
        }
        if (request.Picture is not { } picture)
        {
            Fail(wish, !request.NotReached());
            yield break;
        }
        foreach (var renderer in surface.TargetRenderers)
            if (!surface.TryGiveBack(renderer, wish.Product, wish.Finish))
                MaterialConvertion.ChangeTextureScene(renderer, picture);
        foreach (var plane in surface.surfacePlanes)
            plane.Object.Shown = false;
        if (
            wish.Finish.Length > 0
            && surface.surfacePlanes.Find(plane => plane.Object.Name.Contains(wish.Finish, StringComparison.OrdinalIgnoreCase)) is { } pane
        )
            pane.Object.Shown = true;
        Finish(wish);
    }

    IEnumerator HangModel(Wish wish)
    {
        var request = PackageLoader.Current.Load(
            $"{ProjectConfiguration.baseModelURL}{Uri.EscapeDataString(NameOf(wish.Product))}.VN",
            wish.Product.UInt2 ?? 0
        );
        yield return Await(wish, () => request.Done, () => request.Progress);
        var (model, reached) = (IsWanted(wish) ? (request.Main as SceneObject)?.Copy() : null, !request.NotReached);
        request.Release();
        if (!IsWanted(wish))
            yield break;
        if (model is null || wish.Surface.doorParentTransform is not { } holder)
        {
            Fail(wish, reached);
            yield break;
        }
        LeaveShape(model);
        foreach (var old in holder.Children.ToArray())
            old.Destroy();
        (model.LocalPosition, model.LocalAngles, model.LocalScale) = (default, default, System.Numerics.Vector3.One);
        holder.Children.Add(model);
        Finish(wish);
    }

    /// <summary>
    /// The room has its opening already, so nothing of the product's own behaviour may act on the wall; but what is seen is touched.
    /// </summary>
    static void LeaveShape(SceneObject model)
    {
        foreach (var item in model.Tree().ToArray())
        {
            foreach (var component in item.Components.ToArray())
                if (component is not MeshRenderer)
                    component.Destroy();
            if (item.Get<MeshRenderer>() is not null)
                item.Add(new BoxCollider { Exact = true });
        }
    }

    /// <summary>Packages and pictures are named without regard to the device's language.</summary>
    static string NameOf(Product product) => (product.Code ?? "").ToLowerInvariant();

    void Finish(Wish wish)
    {
        wish.Surface.Wear(wish.Product, wish.Finish);
        chosen[PlaceOf(wish.Surface)] = (wish.Product.Code ?? "", wish.Finish);
        tried.Add(PlaceOf(wish.Surface));
        wishes.Remove(wish.Surface);
        Changed?.Invoke();
        Dressed?.Invoke(wish.Surface);
    }

    /// <param name="reached">Somebody has answered, if with nothing of use.</param>
    void Fail(Wish wish, bool reached)
    {
        wishes.Remove(wish.Surface);
        Changed?.Invoke();
        owner.Object.World!.Interface.Toast(
            $"{Texts.Of($"{wish.Product.Title} yüklenemedi.", $"{wish.Product.Title} could not be loaded.")} {FailedRequest.Advice(reached)}",
            "cloud-off",
            error: true
        );
    }
}
