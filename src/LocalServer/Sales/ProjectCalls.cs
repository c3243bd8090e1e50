/*
 * Lists, shows, adds, copies and removes projects together with their rooms and designs. Mine
 * limits the lists to what the caller may open, and WithRooms fills in what only answers carry.
 * Add, AddQuick and Copy each prepare a project and hand it to Create, which gives it id, code,
 * store and seller and stores it. Rooms and designs are records of their own, so Copy and Remove
 * walk from the project through its rooms to their designs.
 */
using LocalServer.Accounts;
using LocalServer.Http;
using LocalServer.Records;
using LocalServer.Storage;
using Newtonsoft.Json.Linq;

namespace LocalServer.Sales;

static class ProjectCalls
{
    record QuickProject(string? CustomerName, string? CustomerPhone, string? CustomerMail, string? ProjectName, string? Address);

    public static void Map(Api api)
    {
        api.Get("/api/Projects/list", call =>
            Mine(call).OrderByDescending(project => project.CreateDate).Select(project => WithRooms(call.Store, project))
        );
        api.Get("/api/Projects/ListSummary", call => Mine(call).Select(project => Summary(call.Store, project)));
        api.Get("/api/Projects/Detail/Id", call => WithRooms(call.Store, call.Project(call.Number("Id"))));
        api.Post<Project>("/api/Projects/Add", Add);
        api.Post<QuickProject>("/api/Projects/AddQuick", AddQuick);
        // An unknown code gives null here, which Opened turns into a not-found failure.
        api.Get("/api/Projects/SaveAs/{code}", call => Copy(call, call.Opened(call.Store.Of<Project>(call.Text("code")).FirstOrDefault())));
        api.Get("/api/Projects/RemoveProject/{id}", call => Remove(call, call.Project(call.Number("id"))));
    }

    static IEnumerable<Project> Mine(Call call) => call.Store.All<Project>().Where(call.MayOpen);

    static Project WithRooms(RecordStore store, Project project)
    {
        project.CustomerRooms = store.Of<Room>(project.Id);
        foreach (var room in project.CustomerRooms)
        {
            // A type id that is not in the list leaves RoomType null.
            room.RoomType = RoomType.All.FirstOrDefault(type => type.Id == room.RoomTypeId);
            room.RoomDesigns = store.TextsOf<Design>(room.Id).ConvertAll(text => new JRaw(text));
        }
        // Employee is left alone if the project has no seller or the seller is no longer stored.
        if (project.SalesRepId is not null && store.Find<Person>(project.SalesRepId) is { } seller)
            project.Employee = new
            {
                seller.Id,
                seller.FirstName,
                seller.LastName,
                seller.Email,
                seller.Phone,
                IsActive = true,
                seller.StoreId,
            };
        return project;
    }

    static object Summary(RecordStore store, Project project)
    {
        // Without a known creator the owner's name is empty and the type 0. The type is 1 only for
        // a creator who is found and is not staff, since comparing null with false gives false.
        var maker = project.CreatorId is null ? null : store.Find<Person>(project.CreatorId);
        return new
        {
            Id = project.Id.ToString(),
            project.ProjectCode,
            project.ProjectName,
            project.ProjectStatusId,
            project.StoreId,
            project.ProjectDescription,
            project.CustomerAddressId,
            project.CreateDate,
            project.CreatorId,
            project.ModifyNr,
            project.ModifyDate,
            project.ModifierId,
            project.CustomerId,
            project.SalesRepId,
            ProjectOwner = maker?.FullName ?? "",
            ProjectOwnerType = maker?.IsStaff == false ? 1 : 0,
            project.CustomerName,
            project.CustomerPhone,
            project.CustomerMail,
        };
    }

    static object Add(Call call, Project sent)
    {
        // Staff name the customer. Anyone else gets the project for himself, whatever customer was
        // sent.
        var customer = call.Store.Find<Person>(call.Caller.IsStaff ? sent.CustomerId ?? "" : call.Caller.Id)
            ?? throw Failure.NotFound("customer");
        // Called only for its checks: it fails if the address is unknown or belongs to somebody
        // whom the caller may not serve. The id 0 stands for no address.
        if (sent.CustomerAddressId != 0)
            CustomerCalls.Address(call, sent.CustomerAddressId);
        return Create(
            call,
            new Project
            {
                ProjectName = sent.ProjectName,
                ProjectDescription = sent.ProjectDescription,
                ProjectStatusId = sent.ProjectStatusId,
                CustomerAddressId = sent.CustomerAddressId,
                CustomerId = customer.Id,
                CustomerName = customer.FullName,
                CustomerPhone = customer.Phone,
                CustomerMail = customer.Email,
            }
        );
    }

    static object AddQuick(Call call, QuickProject sent)
    {
        // For staff, a customer with the same e-mail address is used again, and a new one is made
        // only if there is none. A customer who calls is always the customer himself.
        var customer = call.Caller.IsStaff ? People.ByEmail(call.Store, sent.CustomerMail) ?? NewCustomer(call, sent) : call.Caller;
        var address = new Address
        {
            Id = call.Store.NextId<Address>(),
            CustomerId = customer.Id,
            AddressTitle = sent.ProjectName,
            Address1 = sent.Address ?? "",
            Phone = sent.CustomerPhone,
        };
        call.Store.Put(address);
        // Name, phone and mail are kept in the project as they were typed, even if a stored
        // customer with other details was found.
        return Create(
            call,
            new Project
            {
                ProjectName = sent.ProjectName,
                ProjectStatusId = 1,
                CustomerAddressId = address.Id,
                CustomerId = customer.Id,
                CustomerName = sent.CustomerName,
                CustomerPhone = sent.CustomerPhone,
                CustomerMail = sent.CustomerMail,
            }
        );
    }

    /// <summary>Sent for a customer whose number nobody knows, as a quick project needs one. His offers do not print it.</summary>
    const string UnknownPhone = "01234567890";

    /// <summary>
    /// The last space parts the names: "Anna Maria Lee" becomes "Anna Maria" and "Lee". A single
    /// word is taken as the first name, with an empty last name.
    /// </summary>
    static Person NewCustomer(Call call, QuickProject sent)
    {
        var names = (sent.CustomerName ?? "").Trim();
        var gap = names.LastIndexOf(' ');
        return People.Add(
            call.Store,
            new Person
            {
                FirstName = gap < 0 ? names : names[..gap].Trim(),
                LastName = gap < 0 ? "" : names[(gap + 1)..],
                Email = sent.CustomerMail,
                Phone = sent.CustomerPhone == UnknownPhone ? null : sent.CustomerPhone,
                Lang = call.Caller.Lang,
            }
        );
    }

    static Project Create(Call call, Project project)
    {
        // The id comes first because the code is made from it: 42 gives "VN-00042". An id of more
        // than five digits is written in full.
        project.Id = call.Store.NextId<Project>();
        project.ProjectCode = $"VN-{project.Id:00000}";
        // The caller's store goes first. If he has none, the project keeps the store it came with,
        // which for a copy is that of its source.
        project.StoreId = call.Caller.StoreId ?? project.StoreId;
        // Set anew for a copy too, so one that a customer makes has no seller.
        project.SalesRepId = call.Caller.IsStaff ? call.Caller.Id : null;
        project.Created(call.Caller);
        // Stored before WithRooms adds the parts meant for the answer to the same object.
        call.Store.Put(project);
        return WithRooms(call.Store, project);
    }

    static object Copy(Call call, Project project)
    {
        // Must be read before Create changes project.Id, which would make this search look for the
        // rooms of the new project.
        var rooms = call.Store.Of<Room>(project.Id);
        // If "Villa" and "Villa (2)" are among the projects that the caller may open, the loop
        // passes "Villa (2)" and ends at "Villa (3)". The number is always added to the first
        // name, so the suffixes do not pile up.
        var (name, others) = (project.ProjectName, Mine(call).Select(other => other.ProjectName).ToHashSet());
        for (var number = 2; others.Contains(project.ProjectName); number++)
            project.ProjectName = $"{name} ({number})";
        project.ModifyNr = 0;
        Create(call, project);
        foreach (var room in rooms)
        {
            // The designs are found by the room's old id, so they are read before the next line
            // replaces it.
            var designs = call.Store.Of<Design>(room.Id);
            room.Id = call.Store.NextId<Room>();
            (room.ProjectId, room.CreatorId) = (project.Id, call.Caller.Id);
            // Comes after the new room id, as Numbered is given the room along with its walls.
            room.CustomerRoomWalls = RoomCalls.Numbered(call.Store, room, room.CustomerRoomWalls);
            call.Store.Put(room);
            foreach (var design in designs)
            {
                design.Id = call.Store.NextId<Design>();
                (design.ProjectId, design.CreatorId) = (project.Id, call.Caller.Id);
                design.CustomerRoomId = room.Id;
                // With no earlier objects to match, each placed object gets a new id, so the copy
                // shares none with its source.
                DesignCalls.Number(call.Store, call.Products, design, []);
                call.Store.Put(design);
            }
        }
        return "True";
    }

    static object Remove(Call call, Project project)
    {
        call.MustHaveMade(project);
        var store = call.Store;
        // Each design and room is removed by itself, from the bottom up, with the project last.
        foreach (var room in store.Of<Room>(project.Id))
        {
            foreach (var design in store.Of<Design>(room.Id))
                store.Remove(design);
            store.Remove(room);
        }
        store.Remove(project);
        return "True";
    }
}
