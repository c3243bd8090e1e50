using System.Collections;
using Engine;
using Newtonsoft.Json;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>
/// Keeps the favourites of who is signed in, for all lists. A touch counts at once; the backend is told of one after the other, and
/// what it refuses is taken back. It outlives the lists, which come and go with their cards.
/// </summary>
public sealed partial class Favourites : Component
{
    const int Emptying = 87,
        NotAdded = 105,
        NoConnection = 106,
        NotRemoved = 107;

    static Favourites? current;

    /// <summary>Touched products, and whether the backend has them among the favourites. Each user has his own.</summary>
    OrderedDictionary<int, bool> touched = [];
    string? touchedBy;
    Routine? loading,
        telling;

    public static Favourites Current => current.OrNone() ?? throw new InvalidOperationException("Nothing keeps the favourites.");

    /// <summary>The backend has not given them.</summary>
    public bool Failed { get; private set; }

    /// <summary>The backend has still to be told of something.</summary>
    public bool Busy => telling is { Done: false };

    protected override void OnCreated()
    {
        Object.World!.KeepAcrossScenes(Object);
        current = this;
    }

    /// <summary>Asks for the favourites of who has signed in, unless they are on their way to him.</summary>
    public Routine Load()
    {
        if (loading is not { Done: false } || askedFor != LoginConfiguration.UserID)
            loading = Run(Ask());
        return loading;
    }

    string? askedFor;

    IEnumerator Ask()
    {
        var user = askedFor = LoginConfiguration.UserID;
        Failed = false;
        var request = LoginConfiguration.Client.Get(LoginConfiguration.GET_FAVORITES, $"{user}");
        yield return request;
        // Meanwhile somebody else may have signed in, or nobody is any more.
        if (user != LoginConfiguration.UserID)
            yield break;
        var found = request.Result<List<ProductShortDetails>>();
        Failed = found is null;
        if (found is not null)
            Keep(user, found);
        ProductManagement.FavoriteList = found ?? Recall(user);
    }

    const string FileName = "Favourites.txt";

    sealed record Kept(string? User, List<ProductShortDetails> Rows);

    static void Keep(string? user, List<ProductShortDetails> rows) =>
        KeptFile.Write(FileName, RecordJson.WriteCompact(new Kept(user, rows)));

    /// <summary>Those of the last time, for when the backend is away.</summary>
    static List<ProductShortDetails>? Recall(string? user)
    {
        try
        {
            return
                KeptFile.Read(FileName) is { Length: > 0 } text
                && RecordJson.Read<Kept>(text) is { Rows: { } rows } kept
                && kept.User == user
                ? rows
                : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    internal static void Forget()
    {
        KeptFile.Delete(FileName);
        // The rest would go to the customer in the next user's name.
        current.OrNone()?.sending?.Stop();
    }

    /// <summary>Adds a product to the favourites, or takes it out.</summary>
    /// <param name="done">Told when the backend has agreed.</param>
    public void Set(Product product, bool wanted, Action? done = null)
    {
        if (!LoginConfiguration.LoggedIn || ProductManagement.IsFavorite(product) == wanted)
            return;
        if (!Reachability.IsReachable)
            Warn(NoConnection);
        // What is on its way does not know of it yet.
        else if (ProductManagement.FavoriteList is null || Failed || loading is { Done: false })
            Run(SetLater(product, wanted, done));
        else
        {
            // What an earlier user is still waiting for holds up nobody else.
            if (touchedBy != LoginConfiguration.UserID)
                (touched, touchedBy, telling) = ([], LoginConfiguration.UserID, null);
            touched.TryAdd(product.Id, !wanted);
            Show(product.Id, product.Title, wanted);
            if (!Busy)
                telling = Errands.Follow(Run(Tell()));
            if (done is not null)
                Run(Say(product, wanted, done));
        }
    }

    /// <param name="done">Told when the backend has agreed, and whether the product is among them now.</param>
    public void Toggle(Product product, Action<bool>? done = null)
    {
        var wanted = !ProductManagement.IsFavorite(product);
        Set(product, wanted, done is null ? null : () => done(wanted));
    }

    /// <summary>Takes every product out, once the user has agreed: nothing brings them back.</summary>
    public void AskToEmpty() =>
        Object.World!.Interface.Ask(
            Texts.Of("Favori listesi boşaltılsın mı?", "Empty the list of favourites?"),
            Texts.Of("Bütün ürünler listeden çıkar. Bu geri alınamaz.", "All products leave the list. This cannot be undone."),
            Texts.Of("Vazgeç", "Cancel"),
            Texts.Of("Boşalt", "Empty"),
            Empty,
            danger: true
        );

    void Empty()
    {
        Object.World!.Interface.Toast(Texts.Of(Emptying), "heart");
        foreach (var product in ProductManagement.FavoriteProducts())
            Set(product, false);
    }

    IEnumerator SetLater(Product product, bool wanted, Action? done)
    {
        var user = LoginConfiguration.UserID;
        yield return Load();
        if (user != LoginConfiguration.UserID)
            yield break;
        if (Failed)
            Warn(wanted ? NotAdded : NotRemoved);
        else
            Set(product, wanted, done);
    }

    IEnumerator Say(Product product, bool wanted, Action done)
    {
        var mine = touched;
        while (mine.ContainsKey(product.Id))
            yield return null;
        if (mine == touched && ProductManagement.FavoriteList is not null && ProductManagement.IsFavorite(product) == wanted)
            done();
    }

    /// <summary>Hands on the address under which the server keeps the favourites as a document.</summary>
    public static void ShareLink() =>
        Device.Current.Sharing.Share(LoginConfiguration.loginURL + LoginConfiguration.SHARE_LINK + LoginConfiguration.UserID);

    static void Show(int id, string? title, bool wanted)
    {
        var rows = ProductManagement.FavoriteList!.Where(row => row.Id != id);
        ProductManagement.FavoriteList = [.. wanted ? rows.Append(new ProductShortDetails { Id = id, Title = title }) : rows];
    }

    IEnumerator Tell()
    {
        var (user, mine) = (LoginConfiguration.UserID, touched);
        while (mine.Count > 0)
        {
            var (id, known) = mine.GetAt(0);
            // The last touch counts, however many there were.
            var row = ProductManagement.FavoriteList!.Find(favourite => favourite.Id == id);
            if (row is not null != known)
            {
                var request = known
                    ? Removal(user, id)
                    : LoginConfiguration.Client.Do(LoginConfiguration.ADD_FAVORITE, $"?userId={user}&productID={id}");
                yield return request;
                if (user != LoginConfiguration.UserID || ProductManagement.FavoriteList is null)
                {
                    mine.Clear();
                    yield break;
                }
                if (!request.Failed)
                    mine[id] = !known;
                else
                {
                    Warn(known ? NotRemoved : NotAdded);
                    TakeBack(request.NotReached() ? [.. touched.Keys] : [id]);
                }
            }
            else
                mine.Remove(id);
        }
        Keep(user, ProductManagement.FavoriteList!);
    }

    static HttpRequest Removal(string? user, int id) =>
        LoginConfiguration.Client.PostJson(
            $"{LoginConfiguration.REMOVE_FAVORITE}?userId={Uri.EscapeDataString(user ?? "")}",
            RecordJson.WritePlain(new ProductFavorite { UserId = user, ProductId = id })
        );

    /// <summary>Shows of these products what the backend knows.</summary>
    void TakeBack(int[] products)
    {
        foreach (var id in products)
        {
            Show(id, ProductManagement.ProductList.FirstOrDefault(product => product.Id == id)?.Title, touched[id]);
            touched.Remove(id);
        }
    }

    void Warn(int text) => Object.World!.Interface.Toast(Texts.Of(text), "warning", error: true);
}
