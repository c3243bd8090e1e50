/*
 * Lists, adds, saves and removes the designs of a room. The handlers reach a room or design
 * through Access, which also checks that the caller may open its project. Add starts a design from
 * the room's textures, while Save puts the sent design in place of the stored one. Number gives
 * the placed objects their ids, both for Save and for the copy of a project. Adding, saving and
 * removing end by touching the project, so that it shows the change.
 */
using LocalServer.Catalogue;
using LocalServer.Http;
using LocalServer.Records;
using LocalServer.Storage;
using Newtonsoft.Json.Linq;

namespace LocalServer.Sales;

static class DesignCalls
{
    record RoomOfProject(int CustomerRoomId, int ProjectId);

    public static void Map(Api api)
    {
        api.Post<RoomOfProject>("/RoomDesigns/GetRoomDesignList", (call, sent) =>
            new Bare(call.Store.TextsOf<Design>(call.Room(sent.CustomerRoomId).Id).Select(text => new JRaw(text)))
        );
        api.Post<Design>("/api/Projects/AddRoomDesign", Add);
        api.Post<Design>("/api/Projects/UpdateRoomDesign", Save);
        api.Get("/api/Projects/RemoveRoomDesign/{id}", Remove);
    }

    /// <summary>
    /// Project, room and textures come from the stored room; only title, description and design
    /// type are taken from the caller.
    /// </summary>
    static object Add(Call call, Design sent)
    {
        var room = call.Room(sent.CustomerRoomId);
        var design = new Design
        {
            Id = call.Store.NextId<Design>(),
            ProjectId = room.ProjectId,
            CustomerRoomId = room.Id,
            Title = sent.Title,
            Description = sent.Description,
            DesignTypeId = sent.DesignTypeId,
            FloorTextureCode = room.FloorTextureCode,
            CeilingTextureCode = room.CeilingTextureCode,
        };
        design.Created(call.Caller);
        call.Touch(room.ProjectId);
        return new JRaw(call.Store.Put(design));
    }

    /// <summary>Takes the design as sent, except for what only the server knows.</summary>
    static object Save(Call call, Design sent)
    {
        // With a stored ModifyNr of 5, a sent 4 is refused, while 5 passes. A sent 0 skips the
        // comparison.
        var stored = call.Design(sent.Id);
        // Whoever saves names the state that he has changed.
        if (sent.ModifyNr > 0 && sent.ModifyNr < stored.ModifyNr)
            throw Failure.Overtaken();
        sent.ProjectId = stored.ProjectId;
        sent.CustomerRoomId = stored.CustomerRoomId;
        sent.ImageUrl = stored.ImageUrl;
        sent.RoomDesignImages = stored.RoomDesignImages;
        sent.CreateDate = stored.CreateDate;
        sent.CreatorId = stored.CreatorId;
        // Set before Changed, so that it starts from the stored number and not from the one sent.
        sent.ModifyNr = stored.ModifyNr;
        sent.Changed(call.Caller);
        // The background photo is sent after the design and is shown only if its time, in whole seconds, is the later one.
        sent.ModifyDate = sent.ModifyDate.AddSeconds(-1);
        Number(call.Store, call.Products, sent, stored.CustomerRoomProducts);
        call.Touch(stored.ProjectId);
        return new JRaw(call.Store.Put(sent));
    }

    /// <summary>Objects are sent without ids: they keep the one that the same object had before.</summary>
    public static void Number(RecordStore store, SalesCatalogue products, Design design, List<PlacedObject> before)
    {
        // Several objects can share a client id and product address, so each pair keeps a queue of
        // ids. If a pair had the ids 7 and 9, three such objects now get 7, 9 and a new one.
        var known = before
            .GroupBy(placed => (placed.ClientObjectId, placed.ProductUrl))
            .ToDictionary(same => same.Key, same => new Queue<int>(same.Select(placed => placed.Id)));
        foreach (var placed in design.CustomerRoomProducts)
        {
            placed.Id =
                known.TryGetValue((placed.ClientObjectId, placed.ProductUrl), out var ids) && ids.TryDequeue(out var id)
                    ? id
                    : store.NextId<PlacedObject>();
            placed.RoomDesignId = design.Id;
            // Only a missing product id is looked up, by code first and then by address. It stays
            // 0 if the catalogue knows neither.
            if (placed.ProductId == 0)
                placed.ProductId = (products.Find(placed.ProductCode) ?? products.Find(placed.ProductUrl))?.Id ?? 0;
            // The choices point to their object by id, so they can be set only once that id is
            // settled.
            foreach (var choice in placed.CustomerRoomProductSelections ?? [])
                choice.CustomerRoomProductId = placed.Id;
        }
    }

    static object Remove(Call call)
    {
        var design = call.Design(call.Number("id"));
        call.MustHaveMade(design);
        call.Store.Remove(design);
        call.Touch(design.ProjectId);
        return "True";
    }
}
