/*
 * Lists, opens and creates showcases. Listing and opening pass each showcase through Told, which
 * picks the texts for the language of the call. Creating has ShowcaseMaker build one from a design
 * and its room, stores it and answers with the new id alone.
 */
using LocalServer.Accounts;
using LocalServer.Http;
using LocalServer.Records;

namespace LocalServer.Sales;

static class ShowcaseCalls
{
    /// <summary>Some programs call every new showcase this.</summary>
    const string AnyTitle = "Vitrin";

    record NewShowcase(int RoomDesignId, string? Title);

    public static void Map(Api api)
    {
        api.GetOpen("/api/scene/GetShowCaseList", List);
        api.Get("/api/scene/getSceneList", List);
        api.GetOpen("/api/scene/get/{id}", call =>
            Told(call, call.Store.Find<Showcase>(call.Number("id")) ?? throw Failure.NotFound("scene"))
        );
        api.Post<NewShowcase>("/api/scene/CreateShowCaseFromRoom", (call, sent) =>
        {
            // Every visitor opens it.
            call.Caller.MustBeStaff();
            var design = call.Design(sent.RoomDesignId);
            // No title, or the general one, gives way to the design's; an empty title is kept as
            // sent.
            var title = sent.Title is null or AnyTitle ? design.Title : sent.Title;
            var showcase = ShowcaseMaker.Make(call.Store, call.Room(design.CustomerRoomId), design, title);
            showcase.Created(call.Caller);
            call.Store.Put(showcase);
            return new { showcase.Id };
        });
    }

    static Showcase Told(Call call, Showcase showcase)
    {
        // Title and notes fall back separately when their English text is null. Only the object
        // just read changes; it is not put back into the store.
        if (call.Language != "TR")
            (showcase.Title, showcase.Notes) = (showcase.EnglishTitle ?? showcase.Title, showcase.EnglishNotes ?? showcase.Notes);
        return showcase;
    }

    static object List(Call call) =>
        call
            .Store.All<Showcase>()
            .Select(showcase => Told(call, showcase))
            .Select(showcase => new
            {
                showcase.Id,
                showcase.SceneType,
                showcase.RoomTypeId,
                showcase.Title,
                showcase.ImageUrl,
            });
}
