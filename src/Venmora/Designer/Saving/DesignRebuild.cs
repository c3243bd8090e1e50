using System.Collections;
using System.Diagnostics;
using Engine;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// Puts a saved design up. Its packages load side by side, and its products take their places in the order of the list. What cannot be had
/// keeps its record, so it is only missing from the picture.
/// </summary>
public sealed class DesignRebuild(Appartment room) : Component
{
    /// <summary>How products move and whether they throw shadows; as usual where nobody can set it.</summary>
    public SettingsPanel? Settings { get; init; }

    /// <summary>Says what is being waited for.</summary>
    public Veil? Veil { get; init; }

    /// <summary>Milliseconds of work after which the window is drawn again.</summary>
    const double Slice = 12;

    readonly List<Routine> dressing = [];
    readonly Dictionary<(string, int), PackageRequest> packages = [];
    bool goesOn;

    /// <summary>The configurator shows what was chosen for a product that came back.</summary>
    public Func<SceneObject, IEnumerator>? ApplyChoices { get; set; }

    float Speed => Settings?.Speed.Value ?? 60;

    /// <summary>Stops waiting for packages. What has not arrived stays in the design.</summary>
    public void GoOn() => goesOn = true;

    /// <summary>Fetches what the walls, the floor and the ceiling wear. They put it on as it arrives.</summary>
    /// <param name="walls">The walls wear what they were saved with; otherwise they only remember it.</param>
    public void DressRoom(CustomerRoomDTO stored, RoomDesignDTO? design, bool walls)
    {
        var looks = WallRecords.Restore(room, stored.CustomerRoomWalls ?? []).ToList();
        if (walls)
            Dress(looks);
        if (design is not null)
            Dress(FloorRecords.Restore(room, design));
    }

    void Dress(IEnumerable<IEnumerator> surfaces)
    {
        foreach (var surface in surfaces)
            dressing.Add(Run(surface));
    }

    /// <summary>Waits until everything wears what it was saved with.</summary>
    public IEnumerator Dressed()
    {
        while (!goesOn && dressing.Exists(routine => !routine.Done))
        {
            if (Veil is { IsUp: true })
                Veil.Show("Duvar dokusu indiriliyor", "Downloading wall texture.");
            yield return null;
        }
        dressing.Clear();
    }

    /// <summary>Downloads and places all objects of a design.</summary>
    public IEnumerator LoadObjects(RoomDesignDTO design)
    {
        goesOn = false;
        Veil?.GoOn = GoOn;
        var records = design.CustomerRoomProducts ?? [];
        foreach (var record in records)
            record.SceneObject = null;
        var free = records.Where(record => !string.IsNullOrEmpty(record.ProductUrl) && record.Owner is null).ToList();
        var inner = records
            .Where(record => record.Owner is not null && record.ProductUrl!.StartsWith(BaseRoomObject.InnerPart, StringComparison.Ordinal))
            .ToList();
        try
        {
            foreach (var record in free.Concat(inner))
                Request(record);
            var learning = Repository.CurrentOrNone is { } session ? Run(session.LearnNumbers(records)) : null;
            while (learning is { Done: false } && !goesOn)
                yield return null;
            var since = Stopwatch.GetTimestamp();
            foreach (var record in free.Concat(inner))
            {
                var request = Request(record);
                while (!request.Done && !goesOn)
                {
                    Veil?.Show($"{TitleOf(record)} indiriliyor.", $"Downloading {TitleOf(record)}");
                    yield return null;
                    since = Stopwatch.GetTimestamp();
                }
                Place(record, request, records);
                if (Stopwatch.GetElapsedTime(since).TotalMilliseconds < Slice)
                    continue;
                yield return null;
                since = Stopwatch.GetTimestamp();
            }
            if (ApplyChoices is { } apply)
                Dress(
                    free.Select(record => record.SceneObject)
                        .OfType<SceneObject>()
                        .Where(product => product.Get<CatalogSelection>() is { SelectionList.Count: > 0 })
                        .Select(apply)
                );
            yield return Dressed();
        }
        finally
        {
            foreach (var request in packages.Values)
                request.Release();
            packages.Clear();
        }
        StandFree();
        var parts = free.Select(record => record.SceneObject)
            .OfType<SceneObject>()
            .SelectMany(ProductPrice.PartsOf)
            .Select(part => part.Need<ObjectProperties>());
        if (!SalesAccount.MustSignIn)
            Run(CurrentPrices.Take(this, [.. parts], new OfferedChoices(), onlyPaid: true));
        TellMissing([.. free.Concat(inner).Where(record => record.SceneObject is null)]);
    }

    /// <summary>
    /// Makes an object from its package. The members of a set come with it; without records they stay as they are packed.
    /// </summary>
    internal void Place(DesignObjectDTO record, PackageRequest request, List<DesignObjectDTO> records)
    {
        if (request.Main is not SceneObject template)
            Log.Warning($"The product \"{record.ProductUrl}\" is missing from the room: {request.Error}");
        else if (record.Owner is not { } owner)
            Place(template, record, records);
        else if (Object.World!.Tagged(PlacedProducts.Tag, hiddenToo: true).Find(item => item.Name == owner) is { } product)
        {
            var part = PutInside(product, template, Card(record, template, records));
            Name(part, record);
            ProductRecord.Place(part, record, DesignRecords.MiddleOf(room));
            ProductRecord.Read(part, record);
            Dress(PartTextures.Restore(part, record));
        }
    }

    internal static string TitleOf(DesignObjectDTO record) =>
        Repository.ArticleOf(record)?.NameIn(Texts.Language) is { Length: > 0 } name ? name
        : string.IsNullOrEmpty(record.ProductTitle) ? record.ProductCode ?? ""
        : record.ProductTitle;

    PackageRequest Request(DesignObjectDTO record)
    {
        var (address, version) = PreProcessor.PackageOf(record)!.Value;
        if (!packages.TryGetValue((address, version), out var request))
            packages[(address, version)] = request = PackageLoader.Current.Load(address, version);
        return request;
    }

    void Place(SceneObject template, DesignObjectDTO record, List<DesignObjectDTO> records)
    {
        var product = NewProduct.Make(template, Card(record, template, records), Object.World!, Speed);
        var item = product.Need<ObjectProperties>();
        Name(product, record);
        if (item is OnWall hanging)
            hanging.ObjectRepeatingMode = true;
        room.Object.Parent!.Children.Add(product);
        var middle = DesignRecords.MiddleOf(room);
        ProductRecord.Place(product, record, middle);
        ProductSize.Measure(product);
        ProductRecord.Read(product, record);
        // A door that was lifted off the floor stays up when it is dragged.
        if (item is OnWall { fromBot: true } door && room.PlaceOf(door) is { } place && place.Y - door.Extent.Y / 2 > 5e-4f)
            door.fromBot = false;
        // A set without records of its members is as it was packed.
        if (item.GroupedObject && records.Exists(member => member.Owner == product.Name))
            ArrangeGroupedObjects(product, records);
        Dress(PartTextures.Restore(product, record, records));
        if (Settings is { Shadows.On: false })
            GUIScript.ShowShadow(product, false);
    }

    /// <summary>Its number is in its name: nothing new may get the same one.</summary>
    static void Name(SceneObject product, DesignObjectDTO record)
    {
        product.Name = record.ClientObjectId ?? product.Name;
        if (int.TryParse(product.Name.Replace("ObjectItem", ""), out var number))
            product.Need<ObjectProperties>().ObjectID = number;
    }

    /// <summary>What the library knows of a product; without it what its record does.</summary>
    static ObjectProperties Card(DesignObjectDTO record, SceneObject template, List<DesignObjectDTO> records)
    {
        var card = new ObjectProperties();
        if (Repository.CurrentOrNone is { } session && Repository.ArticleOf(record) is { } article)
        {
            card.Fill(article, other: session.VenmoraObjectLibraryTree.findNode(article.ID) is null);
            // The article may have got another package since. What stands in the room goes on being made from this one.
            if (session.GetSceneObject(record.Package)?.NodeObject?.ObjectURL != card.urunSayfaURL)
                card.urunSayfaURL = record.Package;
            return card;
        }
        (card.urunSayfaURL, card.objeninIsmi, card.kodu) = (record.Package, record.ProductTitle, record.ProductCode);
        // Its article has left the catalogue.
        card.teklifeDahilEdilecekMi = record.WasForSale(records);
        card.GroupedObjects =
        [
            .. template
                .All<ObjectProperties>(hiddenToo: true)
                .Where(member => member.Object != template)
                .Select(member => member.kodu)
                .OfType<string>(),
        ];
        card.GroupedObject = card.GroupedObjects.Count > 0;
        return card;
    }

    /// <summary>The members of a set have come with it. Those that the user had taken out leave again.</summary>
    internal void ArrangeGroupedObjects(SceneObject set, List<DesignObjectDTO> records)
    {
        var (owner, middle) = (set.Need<ObjectProperties>(), DesignRecords.MiddleOf(room));
        var own = records
            .Where(record => record.Owner == set.Name && record.ProductUrl!.StartsWith(BaseRoomObject.Member, StringComparison.Ordinal))
            .ToList();
        foreach (var member in set.Children.ToArray())
        {
            if (member.Get<ObjectProperties>() is not { } item || member.Tag != PlacedProducts.Tag)
                continue;
            // A copy of a member has its number.
            var same = own.FindAll(record => record.ProductUrl!.Split('/') is [_, _, var index] && index == $"{item.GroupedObjectIndex}");
            if (same.Count == 0)
            {
                if (item.kodu is { } code)
                    owner.GroupedObjects.Remove(code);
                member.DestroyNow();
                continue;
            }
            SceneObject[] products = [member, .. same.Skip(1).Select(_ => ProductTwin.Of(member))];
            foreach (var (product, record) in products.Zip(same))
            {
                if (product != member)
                    Join(product, owner);
                Name(product, record);
                ProductRecord.Place(product, record, middle);
                ProductRecord.Read(product, record);
                owner.GroupedObjectsConfigurator.Add(product);
                Dress(PartTextures.Restore(product, record));
            }
        }
    }

    static void Join(SceneObject copy, ObjectProperties set)
    {
        set.Object.Children.Add(copy);
        if (copy.Need<ObjectProperties>().kodu is { } code)
            set.GroupedObjects.Add(code);
    }

    /// <summary>Puts a part into a product, as the configurator does.</summary>
    internal SceneObject PutInside(SceneObject product, SceneObject template, ObjectProperties card)
    {
        var part = NewProduct.Make(template, card, Object.World!, Speed);
        Fittings.Join(part, product);
        return part;
    }

    /// <summary>Another design may have moved the walls since: whatever is outside now comes back in.</summary>
    void StandFree()
    {
        foreach (var item in PlacedProducts.In(room))
        {
            if (item.Get<OnWall>() is not { } hanging)
            {
                if (OutsidedObjectDetector.Detects(item, room))
                    NearestPlace.Take(item, room);
            }
            else if (room.PlaceOf(hanging) is null)
                hanging.wallChanged();
        }
    }

    void TellMissing(List<DesignObjectDTO> missing)
    {
        if (missing.Count == 0)
            return;
        var names = string.Join(", ", missing.Select(TitleOf).Distinct().Take(3));
        Object.World!.Interface.Toast(
            missing.Count == 1
                ? Texts.Of($"{names} indirilemedi. Tasarımda kalır.", $"{names} could not be downloaded. It stays in the design.")
                : Texts.Of(
                    $"{missing.Count} ürün indirilemedi: {names}. Tasarımda kalırlar.",
                    $"{missing.Count} products could not be downloaded: {names}. They stay in the design."
                ),
            "cloud-off",
            error: true
        );
    }
}
