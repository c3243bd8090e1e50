/*
 * Drives the real app offscreen to turn a room plan into a stored design. The constructor signs in
 * a demo staff account and waits for the product and texture libraries; each Save then starts a
 * blank session, opens the designer, furnishes the room, saves it to the backend and reads it back
 * as JSON. Nothing advances by itself: coroutines and scene changes progress only while Step is
 * being called, so all waiting goes through Until. Saves share one app and one current session and
 * must run one after another.
 */
using System.Collections;
using System.Numerics;
using Engine;
using LocalServer;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Venmora;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.Workspace;

namespace DemoDesigns;

/// <summary>Somebody of the staff who furnishes rooms by their plans.</summary>
sealed class Furnisher
{
    /// <summary>Designs of earlier versions hold no choices. This one is there with its own.</summary>
    const string Configured = "mutfak_ceviz";

    readonly App app;

    public Furnisher(App app)
    {
        this.app = app;
        // Lets the app get past its start scene first, so that its own scene change is over before
        // the workspace is opened.
        while (app.World.SceneName is "" or Venmora.Shell.StartScene.Name)
            Step();
        PreferenceStore.SetString("Language", "TR");
        Open(SceneNames.Workspace);
        var (login, seller) = (PanelHandler.Current!.Need<LoginScript>(), Server.DemoAccounts.First(account => account.IsStaff));
        Wait(login.Run(login.LoginToQVSSystem(seller.User, seller.Password)));
        // Place looks products up in the loaded library, so no plan can be furnished before both
        // trees have entries.
        Until(() => Repository.Current.VenmoraObjectLibraryTree.Count > 0 && Repository.Current.VenmoraTextureLibraryTree.Count > 0);
    }

    /// <summary>
    /// Advances the app by a sixtieth of a second of its own time, then sleeps a millisecond so
    /// that work on other threads, such as the server's answers, gets a chance to finish.
    /// </summary>
    void Step()
    {
        app.Loop.Step(1 / 60.0);
        Thread.Sleep(1);
    }

    /// <summary>
    /// Checks the condition before the first step, so a condition already met costs nothing. There
    /// is no time limit: one that never comes true keeps this looping.
    /// </summary>
    void Until(Func<bool> condition)
    {
        while (!condition())
            Step();
    }

    void Wait(IWait step) => Until(() => step.Done);

    /// <summary>
    /// The few steps after the scene's name has changed let its components start before a caller
    /// looks for them.
    /// </summary>
    void Open(string scene)
    {
        app.World.OpenScene(scene);
        Until(() => app.World.SceneName == scene);
        for (var i = 0; i < 5; i++)
            Step();
    }

    /// <summary>The stored design, without what belongs to this one server.</summary>
    public string Save(FurnishedRoom plan)
    {
        var session = Repository.Current;
        // Empty selections detach the session from the room saved before, so that this plan
        // becomes a project of its own.
        session.Select(new ProjectVM(), new CustomerRoomDTO(), new RoomDesignDTO());
        Open(SceneNames.Designer);
        var gui = app.World.Find<GUIScript>("SCRIPTS")!;
        gui.Room.height = plan.Height;
        gui.Room.SetCorners(plan.Outline);
        gui.Bench.Plan.UpdateWallsOn3DScene();
        for (var i = 0; i < 10; i++)
            Step();

        Wait(gui.Run(Furnish(gui, plan)));
        // Gives the furnished room 200 steps, about 3.3 seconds of app time, to settle before it
        // is priced or saved.
        for (var i = 0; i < 200; i++)
            Step();
        if (plan.Code == Configured)
            Wait(gui.Run(WornChoices.Take(app.World.Tagged(PlacedProducts.Tag).SelectMany(ProductPrice.PartsOf), new OfferedChoices())));
        session.BeginProject(plan.Code, "Demo", "", "demo@venmora.example", "");
        Wait(session.Run(session.SaveRoom(false)));
        // A save may end somewhere other than the backend. Such a design could not be read back
        // below, so the run stops with the session's own reason.
        if (session.Saved.Place != SavePlace.Backend)
            throw new InvalidOperationException($"{plan.Code} was not saved: {session.SaveProblem}");
        // Asks the server for the design instead of using the one in memory, so the result is what
        // was really stored. Single also throws unless the room has exactly one design.
        var asking = session.Run(session.Need<RoomDesignRepository>().GetDesigns(session.SelectedRoom!.Id, session.SelectedProject!.Id));
        Wait(asking);
        return WithoutIds(asking.Result!.Record!.Single());
    }

    /// <summary>
    /// Dresses the surfaces, then places the products one at a time. Products are numbered from
    /// 1000 in the plan's order, so the third gets 1002 and the name ObjectItem1002.
    /// </summary>
    IEnumerator Furnish(GUIScript gui, FurnishedRoom plan)
    {
        for (var i = 0; i < plan.Walls.Length; i++)
            yield return Dress(gui.Room.GetWallByIndex(i), plan.Walls[i].Material);
        yield return Dress(gui.Room.floor!, plan.Floor);
        yield return Dress(gui.Room.ceiling!, plan.Ceiling);
        foreach (var (i, wish) in plan.Products.Index())
            yield return Place(gui, plan, wish, 1000 + i);
    }

    /// <summary>
    /// Waits for the material's look and applies it to one surface. A missing material throws, so a
    /// design is not stored with a surface left bare.
    /// </summary>
    static IEnumerator Dress(SceneObject surface, string material)
    {
        var request = new SurfaceLookRequest(material);
        yield return request;
        Surfaces.ApplyTexture(
            surface,
            request.Look ?? throw new InvalidOperationException($"The material {material} is missing: {request.Error}")
        );
    }

    static IEnumerator Place(GUIScript gui, FurnishedRoom plan, FurnishedRoom.Product wish, int number)
    {
        var session = Repository.Current;
        var card = new ObjectProperties();
        card.Fill(
            session.GetSceneObject(wish.Code) ?? throw new InvalidOperationException($"The library lacks {wish.Code}."),
            other: session.VenmoraObjectLibraryTree.findNodeURL(wish.Code) is null
        );
        var package = PackageLoader.Current.Load(PreProcessor.AddressOf(wish.Code, DownloadType.Object), card.Version);
        yield return package;
        // The product is made from the package's main object before the package is released, so
        // these two steps must keep their order.
        var product = NewProduct.Make((SceneObject)package.Main!, card, gui.Object.World!, gui.Settings.Speed.Value);
        package.Release();
        var item = product.Need<ObjectProperties>();
        (item.ObjectID, product.Name) = (number, $"ObjectItem{number}");
        // Null for anything that does not hang on a wall. It decides the height and the turn
        // below: a wish at height 1.4 for a product 0.8 high is placed at 1.8, while a standing
        // product stays at 1.4.
        var hanging = item as OnWall;
        if (hanging is not null)
            hanging.ObjectRepeatingMode = true;
        gui.Room.Object.Parent!.Children.Add(product);
        // Products on walls look into them and hang by their middle.
        product.LocalPosition = plan.Place(wish.X, wish.Y + (hanging?.size.Y ?? 0) / 2, wish.Z);
        // A yaw of 90 becomes 270 for a hanging product and stays 90 for a standing one.
        product.LocalAngles = new Vector3(0, hanging is null ? wish.Yaw : wish.Yaw + 180, 0);
        item.positioned = true;
        yield return item.AskDetails();
        if (item.GroupedObject)
            yield return item.GetPriceForGruopObjectProjectLoad(product, gui);
        // Dresses each renderer of that name, hidden ones included. A name that matches no part is
        // passed over without an error.
        foreach (var (name, material) in wish.Materials ?? [])
        foreach (var part in product.All<MeshRenderer>(hiddenToo: true).Where(part => part.Object.Name == name))
            yield return Dress(part.Object, material);
        // Comes after the materials are on and the details have arrived, so that the parts' prices
        // are taken from the finished product.
        foreach (var part in ProductPrice.PartsOf(product))
            part.Need<ObjectProperties>().TakePriceOfParts();
        PlacedProducts.Current!.TellPlaced(product);
    }

    static string WithoutIds(RoomDesignDTO design)
    {
        // Works on a parsed copy of the JSON, so the design object itself is left as it was.
        // Removing a name that is absent does nothing.
        var kept = JObject.Parse(design.ToJSON());
        foreach (
            var name in (string[])
                [
                    "Id",
                    "ProjectId",
                    "CustomerRoomId",
                    "Title",
                    "Description",
                    "CreateDate",
                    "CreatorId",
                    "ModifyNr",
                    "ModifyDate",
                    "ModifierId",
                    "RoomDesignImages",
                    "ImageUrl",
                    "RespondJson",
                ]
        )
            kept.Remove(name);
        foreach (var placed in kept["CustomerRoomProducts"]!.Cast<JObject>())
        {
            foreach (var name in (string[])["Id", "RoomDesignId", "ProductId", "RespondJson"])
                placed.Remove(name);
            // A product may come without textures, in which case the loop runs over an empty list.
            // The list of products itself has to be present.
            foreach (var texture in placed["CustomerRoomProductTextures"]?.Cast<JObject>() ?? [])
                texture.Remove("ProductId");
        }
        return kept.ToString(Formatting.Indented) + "\n";
    }
}
