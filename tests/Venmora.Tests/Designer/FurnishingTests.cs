using System.Numerics;
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Designer;

/// <summary>Somebody furnishes a room of 6 × 4 m. Places are in metres from its middle, on the floor.</summary>
public sealed class FurnishingTests(DemoServer demo) : IClassFixture<DemoServer>
{
    sealed class Furnisher : IDisposable
    {
        public Furnisher(DemoServer demo, List<Vector3>? corners = null)
        {
            Visitor = new Visitor(demo);
            Visitor.OpenHome();
            Visitor.Until(() => Session.VenmoraObjectLibraryTree.Count > 0);
            Session.Select(null, new CustomerRoomDTO { Description = "Salon" }, null);
            World.OpenScene(SceneNames.Designer);
            Visitor.Frames(3);
            Gui.Bench.Plan.Apartment.SetCorners(corners ?? [new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)]);
            Gui.Bench.Plan.UpdateWallsOn3DScene();
            Visitor.Frames(200);
        }

        public Visitor Visitor { get; }
        public World World => Visitor.World;
        public Repository Session => Repository.Current;
        public GUIScript Gui => World.Find<GUIScript>("SCRIPTS")!;
        public TouchControl Touch => TouchControl.instance!;
        public Appartment Room => Gui.Room;
        public SceneObject[] Products => [.. World.Tagged(PlacedProducts.Tag).Where(item => item.Parent?.Tag == "Scene")];
        public string Message => World.Interface.Overlay.Child("Toast")?.FirstBelow<Text>()?.Content ?? "";

        public ObjectProperties Card(string code)
        {
            var (tree, other) = Session.VenmoraObjectLibraryTree.findNode(code) is { } found ? (found, false) : (Session.VenmoraOtherObjectLibraryTree.findNode(code)!, true);
            var card = new ObjectProperties();
            card.Fill(tree, other);
            return card;
        }

        public Vector2 OnScreen(float x, float y, float z)
        {
            var at = Camera.Main!.WorldToScreen(Room.Object.PointToWorld(new(x, y, z)));
            return new(at.X, at.Y);
        }

        void Do(InputKind kind, Vector2 at, MouseButton button = MouseButton.Left)
        {
            World.Input.Add(new InputEvent(kind) { Position = at, Button = button });
            Visitor.Frames(1);
        }

        public void Click(Vector2 at)
        {
            Do(InputKind.Press, at);
            Do(InputKind.Release, at);
        }

        public void Click(float x, float z, float y = 0) => Click(OnScreen(x, y, z));

        public void Drag(Vector2 from, Vector2 to)
        {
            Do(InputKind.Press, from);
            for (var i = 1; i <= 20; i++) Do(InputKind.Move, Vector2.Lerp(from, to, i / 20f));
            Visitor.Frames(10);
            Do(InputKind.Release, to);
        }

        public SceneObject Place(string code, float x, float z)
        {
            var before = Products;
            Gui.InstantiateObject(Card(code));
            Visitor.Until(() => Gui.Bench.Modes.Current is not null && Visitor.Sees("tıklayın") || Products.Length > before.Length);
            if (Products.Length == before.Length) Click(x, z);
            return Products.Except(before).Single();
        }

        public void Dispose() => Visitor.Dispose();
    }

    static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.01f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"{actual} instead of {expected}");

    [Fact]
    public void A_chosen_card_waits_for_a_click_and_the_product_can_be_moved_at_once()
    {
        using var user = new Furnisher(demo);
        List<string> told = [];
        var products = PlacedProducts.Current!;
        products.Placed += item => told.Add("placed " + item.Get<ObjectProperties>()!.kodu);
        products.Moved += (item, _) => told.Add("moved " + item.Get<ObjectProperties>()!.kodu);
        products.Deleting += item => told.Add("deleted " + item.Get<ObjectProperties>()!.kodu);

        var chair = user.Place("koltuk_mese", 0.5f, 0.5f);
        AssertNear(new(0.5f, 0, 0.5f), chair.LocalPosition);
        Assert.Equal((Vector3.One, chair), (chair.LocalScale, user.Touch.selectedObject));
        Assert.Null(user.Gui.Bench.Modes.Current);
        var record = chair.Need<ObjectProperties>();
        Assert.Equal(("koltuk_mese", 72, 84, 80), (record.kodu, record.ölçüx, record.ölçüy, record.ölçüz));
        user.Visitor.Until(() => record.birimFiyat > 0);

        // The point that was grabbed stays under the pointer, also into the depth.
        var grabbed = user.OnScreen(0.5f, 0.4f, 0.5f);
        var point = Sight.Meet(user.World, Camera.Main!.ScreenRay(grabbed))!.Value.Point;
        var to = user.OnScreen(-1, 0.4f, -0.8f);
        user.Drag(grabbed, to);
        var moved = Camera.Main!.WorldToScreen(point + (chair.LocalPosition - new Vector3(0.5f, 0, 0.5f)) * RoomSpace.Metre);
        Assert.True(Vector2.Distance(to, new(moved.X, moved.Y)) < 2, $"{moved} instead of {to}");
        Assert.Equal(0, chair.LocalPosition.Y, 4);

        user.Gui.Rotate90(0);
        Assert.Equal(225, chair.WorldAngles.Y, 2);
        user.Visitor.Press(Key.Escape);
        Assert.False(user.Touch.IsObjectSelected);
        user.Click(user.OnScreen(chair.LocalPosition.X, 0.4f, chair.LocalPosition.Z));
        Assert.Equal(chair, user.Touch.selectedObject);
        user.Gui.DeleteObject();
        user.Visitor.Frames(2);
        Assert.Empty(user.Products);
        Assert.Equal(["placed koltuk_mese", "moved koltuk_mese", "moved koltuk_mese", "deleted koltuk_mese"], told);
    }

    [Fact]
    public void Another_card_takes_over_and_Escape_ends_it()
    {
        using var user = new Furnisher(demo);
        user.Gui.InstantiateObject(user.Card("koltuk_mese"));
        user.Gui.InstantiateObject(user.Card("puf_yuvarlak"));
        user.Visitor.Until(() => user.Visitor.Sees("tıklayın"));
        user.Click(user.OnScreen(-5, 0, 0));
        Assert.Empty(user.Products);
        Assert.Contains("sığmıyor", user.Message);
        user.Click(0, 0);
        Assert.Equal("puf_yuvarlak", Assert.Single(user.Products).Need<ObjectProperties>().kodu);

        user.Gui.InstantiateObject(user.Card("koltuk_mese"));
        user.Visitor.Until(() => user.Visitor.Sees("tıklayın"));
        user.Visitor.Press(Key.Escape);
        user.Click(1, 0);
        Assert.Single(user.Products);
    }

    [Fact]
    public void Without_the_server_nothing_is_half_placed()
    {
        using var user = new Furnisher(demo);
        demo.Server.Faults.Add(new Fault("/ZAV/", FaultKind.Fails));
        user.Gui.InstantiateObject(user.Card("koltuk_mese"));
        user.Visitor.Until(() => user.Message.Length > 0);
        Assert.Contains("indirilemedi", user.Message);
        Assert.Null(user.Gui.Bench.Modes.Current);
        demo.Server.Faults.Clear();
        user.Place("koltuk_mese", 0, 0);
        Assert.Single(user.Products);
    }

    [Fact]
    public void Where_another_product_stands_the_user_names_a_side_that_has_room()
    {
        using var user = new Furnisher(demo);
        var wardrobe = user.Place("govde_gardirop_200", 0, 1.9f);
        AssertNear(new(0, 0, 1.699f), wardrobe.LocalPosition);
        AssertNear(-Vector3.UnitZ, wardrobe.Forward);

        user.Gui.InstantiateObject(user.Card("komodin"));
        user.Visitor.Until(() => user.Visitor.Sees("tıklayın"));
        user.Click(0, 1.5f, 1);
        user.Visitor.Frames(2);
        Assert.True(user.Visitor.Sees("Burada yer yok"));
        var beside = user.World.Find<ObjectFunctionalities>("SCRIPTS")!;
        var table = beside.InstantiatedObj!;
        Assert.False(table.Shown || beside.SimplePositioning(3) || table.Shown);
        Assert.True(beside.SimplePositioning(2));
        AssertNear(new(-1.24f, 0, 1.799f), table.LocalPosition);
        user.Visitor.Click("Tamam");
        Assert.False(user.Visitor.Sees("Burada yer yok"));
        Assert.Equal((table, 2), (user.Touch.selectedObject, user.Products.Length));
    }

    [Fact]
    public void A_set_is_one_product_until_it_is_taken_apart()
    {
        using var user = new Furnisher(demo);
        var set = user.Place("takim_yemek_4", 0, 0);
        user.Touch.DeselectObject();
        var chair = set.Children.First(member => member.Name.StartsWith("sandalye"));
        var seat = Camera.Main!.WorldToScreen(chair.Need<BoxCollider>().Middle);
        user.Click(new Vector2(seat.X, seat.Y));
        Assert.Equal(set, user.Touch.selectedObject);
        user.Gui.LockUnlockSetObjects();
        user.Click(new Vector2(seat.X, seat.Y));
        var member = user.Touch.selectedObject!;
        Assert.Equal(set, member.Parent);
        var codes = set.Need<ObjectProperties>().GroupedObjects.Count;
        user.Gui.DeleteObject();
        user.Visitor.Frames(2);
        Assert.Equal(codes - 1, set.Need<ObjectProperties>().GroupedObjects.Count);
    }

    [Fact]
    public void A_window_hangs_at_once_and_is_dragged_along_the_wall()
    {
        using var user = new Furnisher(demo);
        var window = user.Place("pencere_cift_140", 0, 0);
        AssertNear(new(0, 1.55f, 2), window.LocalPosition);
        user.Drag(user.OnScreen(0, 1.5f, 2), user.OnScreen(1.2f, 1.5f, 2));
        AssertNear(new(1.2f, 1.55f, 2), window.LocalPosition, 0.02f);
        Assert.Single(user.Room.PlaceOf(window.Need<OnWall>())!.Value.Wall.Openings);
        Assert.True(user.Visitor.Sees("110 cm") && user.Visitor.Sees("350 cm") && user.Visitor.Sees("90 cm"));
    }

    [Fact]
    public void The_fabrics_of_a_sofa_are_mailed_from_the_room()
    {
        using var here = new Furnisher(demo);
        MailSettings.Configure(new Settings("none"), demo.Server.Address, demo.Server.MailPort);
        here.Touch.Select(here.Place("kanepe_uclu", 0, 0));
        here.Visitor.Frames(2);
        here.Visitor.Click("Malzemeler");
        // Walnut is in the library twice, for products and for walls.
        Assert.Equal(["keten_dogal", "kadife_kil", "buklet_krem", "panel_ceviz"], here.Gui.Textures.textureObjects.Select(texture => texture.ObjectURL));
        Assert.True(here.Visitor.Sees("Doğal Keten"));
        here.Visitor.Click("Postayla gönder");
        here.Visitor.Type("ayse@demirtas.example");
        here.Visitor.Click("Gönder");
        here.Visitor.Until(() => here.Visitor.Sees("Mail Başarıyla Gönderildi."));
        Assert.Equal("ayse@demirtas.example", demo.Server.Outbox[^1].To);
        here.Touch.DeselectObject();
        here.Visitor.Frames(2);
        Assert.False(here.Visitor.Sees("Malzemeler"));
    }
}
