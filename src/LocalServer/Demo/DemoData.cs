using LocalServer.Accounts;
using LocalServer.Catalogue;
using LocalServer.Http;
using LocalServer.Records;
using LocalServer.Sales;
using LocalServer.Storage;

namespace LocalServer.Demo;

/// <summary>What a new server shows: a store with customers, projects made from the furnished rooms, offers, tasks and showcases.</summary>
sealed class DemoData
{
    record Entry(
        string Name,
        string Customer,
        string Address,
        int Hours,
        int Status,
        string[] Rooms,
        bool Empty,
        int? Offer,
        bool Mixed,
        string Description
    );

    record TaskEntry(string Title, string Description, string[] To, int Type, int Process, int State, int Due);

    record LibraryItem(string ID, bool IncludeToProposal);

    static readonly string[] showcaseRooms =
    [
        "calisma_avlu",
        "mutfak_orman",
        "salon_ocakbasi",
        "yatak_ruya",
        "mutfak_adacayi",
        "salon_kiyi",
    ];

    readonly RecordStore store;
    readonly SalesCatalogue products;
    readonly string contentFolder;
    readonly Dictionary<string, DemoRoom> rooms;
    readonly Dictionary<string, string> files = [];
    readonly HashSet<string> offered;
    readonly Person seller;
    readonly DateTime now = DateTime.Now;

    DemoData(RecordStore store, SalesCatalogue products, string contentFolder)
    {
        this.store = store;
        this.products = products;
        this.contentFolder = contentFolder;
        rooms = Json.Read<List<DemoRoom>>(new Articles(contentFolder).Rooms).ToDictionary(room => room.Code);
        offered = Json.Read<List<LibraryItem>>(
                File.ReadAllText(Path.Combine(contentFolder, "server", "files", "Bundles", "Android", "nesneler.txt"))
            )
            .Where(item => item.IncludeToProposal)
            .Select(item => item.ID)
            .ToHashSet();
        DemoPeople.Fill(store, products);
        seller = People.ByEmail(store, DemoPeople.Accounts().First(account => account.IsStaff).User)!;
    }

    public static void Fill(RecordStore store, SalesCatalogue products, string contentFolder)
    {
        var data = new DemoData(store, products, contentFolder);
        // The oldest first, as they would have come.
        foreach (var entry in Json.Read<List<Entry>>(Resources.Text("projects.json")).OrderByDescending(entry => entry.Hours))
            data.AddProject(entry);
        foreach (var entry in Json.Read<List<TaskEntry>>(Resources.Text("tasks.json")))
            data.AddTask(entry);
        data.AddShowcases();
    }

    void AddProject(Entry entry)
    {
        var customer = People.ByEmail(store, entry.Customer)!;
        var address = new Address
        {
            Id = store.NextId<Address>(),
            CustomerId = customer.Id,
            AddressTitle = entry.Name,
            Address1 = entry.Address,
            Phone = customer.Phone,
        };
        store.Put(address);

        var first = rooms[entry.Rooms[0]];
        var project = new Project
        {
            Id = store.NextId<Project>(),
            ProjectName = entry.Name,
            ProjectDescription = entry.Description,
            ProjectStatusId = entry.Status,
            StoreId = seller.StoreId,
            SalesRepId = seller.Id,
            CustomerId = customer.Id,
            CustomerAddressId = address.Id,
            CustomerName = customer.FullName,
            CustomerPhone = customer.Phone,
            CustomerMail = customer.Email,
            ProjectImages = Pictures(first, entry.Empty),
        };
        project.ProjectCode = $"VN-{project.Id:00000}";
        Date(project, entry.Hours);
        store.Put(project);

        foreach (var code in entry.Rooms)
            AddRoom(project, rooms[code], customer.SpeaksTurkish, entry);
        if (entry.Offer is { } discount)
            AddOffers(project, first, discount, entry);
    }

    void AddRoom(Project project, DemoRoom source, bool turkish, Entry entry)
    {
        var room = new Room
        {
            Id = store.NextId<Room>(),
            ProjectId = project.Id,
            CustomerAddressId = project.CustomerAddressId,
            Description = source.Purpose.In(turkish),
            RoomTypeId = source.TypeId,
            FloorTextureCode = source.Floor,
            CeilingTextureCode = source.Ceiling,
            ProjectImages = Pictures(source, entry.Empty),
        };
        room.CustomerRoomWalls = RoomCalls.Numbered(store, room, source.WallRecords());
        Date(room, entry.Hours);
        store.Put(room);
        if (entry.Empty)
            return;

        foreach (var design in DesignsOf(source, turkish))
        {
            design.Id = store.NextId<Design>();
            design.ProjectId = project.Id;
            design.CustomerRoomId = room.Id;
            design.ImageUrl = FileOf(source.Picture);
            design.RoomDesignImages = [];
            DesignCalls.Number(store, products, design, []);
            Date(design, entry.Hours);
            store.Put(design);
        }
    }

    /// <summary>
    /// Designs that the program has saved lie beside the demo's lists, named after their room, as "room.json" or
    /// "room.2.json". Without one a room has its walls and surfaces only.
    /// </summary>
    static List<Design> DesignsOf(DemoRoom room, bool turkish)
    {
        var saved = Resources
            .Names("designs")
            .Where(name => name["designs/".Length..].Split('.')[0] == room.Code)
            .Select(name => Json.Read<Design>(Resources.Text(name)))
            .ToList();
        if (saved.Count == 0)
            saved =
            [
                new Design
                {
                    FloorTextureCode = room.Floor,
                    CeilingTextureCode = room.Ceiling,
                    ObjectText = room.Area,
                },
            ];
        foreach (var (index, design) in saved.Index())
            (design.Title, design.Description) = (room.Name.In(turkish) + (index > 0 ? $" {index + 1}" : ""), room.Description.In(turkish));
        return saved;
    }

    /// <summary>One for each currency, unless somebody has put all into one.</summary>
    void AddOffers(Project project, DemoRoom room, int discount, Entry entry)
    {
        var sold = room.Products.Where(product => offered.Contains(product.Code)).Select(product => products.Find(product.Code)!);
        foreach (var offer in sold.GroupBy(product => entry.Mixed ? "" : product.CurrencyCode))
            AddOffer(project, offer, discount, entry.Hours);
    }

    void AddOffer(Project project, IEnumerable<Product> sold, int discount, int hours)
    {
        var id = store.NextId<Proposal>();
        var items = sold.GroupBy(product => product.Id)
            .Select(
                (same, index) =>
                {
                    var product = same.First();
                    var price = product.SalesPrice ?? product.Price;
                    return new ProposalItem
                    {
                        Id = store.NextId<ProposalItem>(),
                        ProposalId = id,
                        DisplayOrder = index,
                        ProductId = product.Id,
                        Quantity = same.Count(),
                        Price = product.Price,
                        SalesPrice = price,
                        SalesType = product.SalesType,
                        TotalPrice = price * same.Count(),
                        CurrencyCode = product.CurrencyCode,
                    };
                }
            )
            .ToList();
        var total = items.Sum(item => item.TotalPrice);
        var proposal = new Proposal
        {
            Id = id,
            Title = project.ProjectName,
            CustomerId = project.CustomerId,
            StoreId = project.StoreId,
            OrderDate = now.AddHours(-hours),
            DueDate = now.Date.AddHours(-hours).Date.AddDays(30),
            Code = $"{now.AddHours(-hours).Year}-{id:0000}",
            ProposalItems = items,
            TotalPrice = total,
            TotalSalesPrice = total * (100 - discount) / 100,
            DocumentKey = Guid.NewGuid().ToString("N"),
        };
        Date(proposal, hours);
        store.Put(proposal);
    }

    void AddTask(TaskEntry entry)
    {
        var task = new Assignment
        {
            Id = Guid.NewGuid(),
            Title = entry.Title,
            Description = entry.Description,
            AssignedTo = string.Join(',', entry.To.Select(email => People.ByEmail(store, email)!.Id)),
            StartDate = now.Date,
            DueDate = now.Date.AddDays(entry.Due),
            TaskTypeId = entry.Type,
            TaskProcessTypeId = entry.Process,
            State = entry.State,
        };
        Date(task, 24);
        store.Put(task);
    }

    void AddShowcases()
    {
        foreach (var room in showcaseRooms.Select(code => rooms[code]))
        {
            var design = store.All<Design>().First(design => design.ImageUrl == FileOf(room.Picture));
            var showcase = ShowcaseMaker.Make(store, store.Find<Room>(design.CustomerRoomId)!, design, room.Name.Tr);
            (showcase.Notes, showcase.EnglishTitle, showcase.EnglishNotes) = (room.Description.Tr, room.Name.En, room.Description.En);
            Date(showcase, 24);
            store.Put(showcase);
        }
    }

    void Date(Audited record, int hours)
    {
        record.Created(seller);
        record.CreateDate = record.ModifyDate = now.AddHours(-hours);
    }

    /// <summary>A room that is not designed yet is shown by its plan.</summary>
    List<ProjectImage> Pictures(DemoRoom room, bool empty) =>
        (empty ? [room.Plan] : new[] { room.Picture, room.Plan })
            .Select(path => new ProjectImage
            {
                Id = store.NextId<ProjectImage>(),
                Title = path == room.Plan ? "Plan" : room.Name.Tr,
                ImageUrl = FileOf(path),
                CreateDate = now,
                CreatorId = seller.Id,
            })
            .ToList();

    string FileOf(string path)
    {
        if (!files.TryGetValue(path, out var key))
        {
            files[path] = key = store.ReserveFile(seller.Id);
            store.FillFile(key, seller.Id, File.ReadAllBytes(Path.Combine(contentFolder, path)));
        }
        return PictureCalls.Download + key;
    }
}
