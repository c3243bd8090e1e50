namespace LocalServer.Packing;

/// <param name="Path">Below "/Bundles/Android/".</param>
sealed record Package(string Path, Func<byte[]> Build);

/// <summary>All packages that the content folder can give, by their paths.</summary>
sealed class PackageList
{
    const string Products = "ZAV/nesne/",
        Materials = "ZAV/doku/",
        Designer = "Designer_";

    readonly Dictionary<string, Package> packages = new(StringComparer.OrdinalIgnoreCase);
    readonly PictureStore pictures;

    readonly Articles articles;

    public PackageList(ContentLists lists)
    {
        articles = lists.Articles;
        pictures = new PictureStore(lists);

        foreach (var surface in lists.Surfaces.Keys)
            Add(Materials + lists.Articles.NumberOf(surface), p => MaterialPackage.Add(p, lists.Surface(surface)));
        foreach (var product in lists.Products.Values)
            Add(Products + lists.Articles.NumberOf(product.Code), p => new ProductPackage(lists, p).Add(product));
        foreach (var finish in lists.Finishes)
            Add(Materials + finish.Code, p => p.AddFinish(finish));
        foreach (var number in FloorPackage.Numbers)
            Add($"nesne/parkefbx/{number}", p => FloorPackage.Add(p, number));
        foreach (var room in lists.Rooms.Where(r => r.Showroom is not null))
            Add(room.Code, p => new ShowroomPackage(lists, p, room).Add());
        foreach (var path in lists.CardPackages())
            Add(path, p => CardPackage.Add(p, lists.Cards(path)));

        void Add(string path, Action<PackageWriter> fill) =>
            packages.Add(path + PackageStore.Extension, new Package(path + PackageStore.Extension, () =>
                {
                    var package = new PackageWriter(lists, pictures);
                    fill(package);
                    return package.ToBytes();
                }));
    }

    public IReadOnlyCollection<Package> All => packages.Values;

    /// <summary>
    /// Several addresses lead to the same package: the designer's product library puts a word before the name, the consumer catalogue has
    /// folders of its own.
    /// </summary>
    public Package? Find(string path)
    {
        if (path.StartsWith("doku/", StringComparison.OrdinalIgnoreCase) || path.StartsWith("nesne/", StringComparison.OrdinalIgnoreCase))
            path = packages.ContainsKey(path) ? path : "ZAV/" + path;
        foreach (var folder in (string[])[Products, Materials])
            if (path.StartsWith(folder + Designer, StringComparison.OrdinalIgnoreCase))
                path = folder + path[(folder.Length + Designer.Length)..];
        // Designs that were saved before there were numbers name the files.
        return packages.GetValueOrDefault(path)
            ?? packages.GetValueOrDefault(
                path[..(path.LastIndexOf('/') + 1)] + articles.NumberOf(Path.GetFileNameWithoutExtension(path)) + PackageStore.Extension
            );
    }

    /// <summary>Gives their memory back once everything is packed.</summary>
    public void ForgetPictures() => pictures.Clear();
}
