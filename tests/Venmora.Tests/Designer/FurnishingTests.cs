/*
 * Plays a user who furnishes a room against the demo server, and checks where products end up,
 * what is selected and what the program says. Furnisher holds the tools for this: it opens the
 * designer with a room, turns metres into points on the screen and feeds the input in event by
 * event, with a frame after each. Place carries most tests: it chooses a card, waits until the
 * program is ready, clicks, and returns the product that was not there before. The program changes
 * only as frames pass, so a test runs frames or waits for a condition before it reads a result.
 * FloatingControlsTests uses Furnisher as well.
 */
using System.Numerics;
using Engine;
using LocalServer.Content;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Designer;

/// <summary>Somebody furnishes a room of 6 × 4 m. Places are in metres from its middle, on the floor.</summary>
public sealed class FurnishingTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Owns the Visitor and with it the running program, so it has to be disposed of. In the usual
    /// room x goes from -3 to 3 and z from -2 to 2: the corner given as (6, 0, 4) lies at (3, 0,
    /// 2).
    /// </summary>
    internal sealed class Furnisher : IDisposable
    {
        /// <param name="device">The folder of a device that is used again.</param>
        public Furnisher(DemoServer demo, List<Vector3>? corners = null, float height = 2.8f, string? device = null)
        {
            // The order counts. The catalogue must have arrived before Card can look up a code,
            // the designer's scene must be open before Gui finds anything in it, and height and
            // corners are set before the walls are built from them.
            Visitor = new Visitor(demo, device, leaves: device is not null);
            Visitor.OpenHome();
            Visitor.Until(() => Session.KatalogDownloadIsFinished);
            Session.Select(null, new CustomerRoomDTO { Description = "Salon" }, null);
            World.OpenScene(SceneNames.Designer);
            Visitor.Frames(3);
            Gui.Room.height = height;
            Gui.Bench.Plan.Apartment.SetCorners(corners ?? [new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)]);
            Gui.Bench.Plan.UpdateWallsOn3DScene();
            // He can click anywhere in it.
            Gui.Views.ShowWhole();
            // Gives the view time to come to rest, since points on the screen depend on the
            // camera.
            Visitor.Frames(200);
        }

        /// <summary>He is somewhere in the program already.</summary>
        public Furnisher(Visitor visitor) => Visitor = visitor;

        /// <summary>
        /// The properties below look their object up anew at each access, so they follow the
        /// program into another scene. Products leaves out the members of a set, whose parent is
        /// the set and not the scene. Message is empty when no toast is shown.
        /// </summary>
        public Visitor Visitor { get; }
        public World World => Visitor.World;
        public Repository Session => Repository.Current;
        public GUIScript Gui => World.Find<GUIScript>("SCRIPTS")!;
        public TouchControl Touch => TouchControl.instance!;
        public Appartment Room => Gui.Room;
        public SceneObject[] Products => [.. World.Tagged(PlacedProducts.Tag).Where(item => item.Parent?.Tag == "Scene")];
        public IEnumerable<string> WallDistances => World.All<WallDistances>().Single().Lengths.Select(length => length.Text);
        public string Message => World.Interface.Overlay.Child("Toast")?.FirstBelow<Text>()?.Content ?? "";

        public ObjectProperties Card(string code)
        {
            // Looks in the main library first and then in the other one, and passes on which it
            // was. The code must be in one of the two.
            var (tree, other) = Session.VenmoraObjectLibraryTree.findNode(code) is { } found
                ? (found, false)
                : (Session.VenmoraOtherObjectLibraryTree.findNode(code)!, true);
            var card = new ObjectProperties();
            card.Fill(tree, other);
            return card;
        }

        public Vector2 OnScreen(float x, float y, float z)
        {
            // Takes metres in the room through world coordinates to the screen and drops the
            // depth. The result holds only until the camera moves.
            var at = Camera.Main!.WorldToScreen(Room.Object.PointToWorld(new(x, y, z)));
            return new(at.X, at.Y);
        }

        public void Do(InputKind kind, Vector2 at, MouseButton button = MouseButton.Left)
        {
            // One event to a frame, so that a press and its release are never handled in the same
            // frame.
            World.Input.Add(new InputEvent(kind) { Position = at, Button = button });
            Visitor.Frames(1);
        }

        /// <summary>A point at which the product can be touched, near its middle.</summary>
        public Vector2 OnScreen(SceneObject product)
        {
            // The tools have to find their place first.
            Visitor.Frames(2);
            // The bare middle may be hidden by another product or by a tool, so points around it
            // are tried as well.
            var middle = Camera.Main!.WorldToScreen(product.Need<BoxCollider>().Middle);
            // A grid of 17 × 17 = 289 points, 6 pixels apart and up to 48 away along each axis,
            // nearest first. The first one where the picker meets the product and no interface
            // lies over it is taken. If there is none, the result is the default vector, which a
            // caller can test for.
            var around =
                from x in Enumerable.Range(-8, 17)
                from y in Enumerable.Range(-8, 17)
                orderby x * x + y * y
                select new Vector2(middle.X + x * 6, middle.Y + y * 6);
            return around.FirstOrDefault(at => Touch.Need<ScreenPicker>().Pick(at, out _) == product && !World.Interface.Covers(at));
        }

        public void Click(Vector2 at)
        {
            Do(InputKind.Press, at);
            Do(InputKind.Release, at);
        }

        /// <summary>
        /// The height comes last here, unlike in OnScreen: Click(0, 1.5f, 1) is x = 0, z = 1.5 and
        /// one metre above the floor.
        /// </summary>
        public void Click(float x, float z, float y = 0) => Click(OnScreen(x, y, z));

        public void Drag(Vector2 from, Vector2 to, MouseButton button = MouseButton.Left)
        {
            // Twenty steps of a twentieth each: over 200 pixels the pointer moves 10 at a time, so
            // the program sees a movement and not a jump. The frames before the release let what
            // is dragged catch up with the pointer.
            Do(InputKind.Press, from, button);
            for (var i = 1; i <= 20; i++)
                Do(InputKind.Move, Vector2.Lerp(from, to, i / 20f));
            Visitor.Frames(10);
            Do(InputKind.Release, to, button);
        }

        /// <summary>A room that has just been opened is still coming into view: a click would meet something else.</summary>
        void UntilCameraRests()
        {
            // Runs frames until one passes without a change of the camera. The loop starts from a
            // default pose, whose rotation of four zeros no real camera has, so at least one frame
            // runs.
            static (Vector3, Quaternion) Pose() => (Camera.Main!.Object.Position, Camera.Main.Object.Rotation);
            for (var seen = default((Vector3, Quaternion)); seen != Pose(); Visitor.Frames(1))
                seen = Pose();
        }

        /// <param name="priced">Goes on when the backend has told the price: one that comes later makes the design unsaved.</param>
        public SceneObject Place(string code, float x, float z, bool priced = true)
        {
            // What was there before is remembered, because the new product is recognised only by
            // not being among it.
            var (before, card) = (Products, Card(code));
            Gui.Placing.Choose(card);
            // Two ways to go on: the hint asks for a click, or the product is there already, as a
            // window that hangs at once.
            Visitor.Until(() => Gui.Bench.Modes.Current is not null && Visitor.Sees("tıklayın") || Products.Length > before.Length);
            UntilCameraRests();
            // A click is made only if the product has not come by itself. Single then fails when
            // none came or more than one.
            if (Products.Length == before.Length)
                Click(x, z);
            var product = Products.Except(before).Single();
            if (!priced)
                return product;
            // For a single product the backend's answer is enough. A grouped one has a price for
            // each part, so its parts are awaited until each has an id from the backend.
            Visitor.Until(() => card.Answer is not DetailsAnswer.NotAsked);
            if (card.Answer is not DetailsAnswer.Known || !card.GroupedObject)
                return product;
            Visitor.Until(() => ProductPrice.PartsOf(product).All(part => part.Need<ObjectProperties>().ProductId > 0));
            Visitor.Frames(2);
            return product;
        }

        /// <summary>
        /// Ends the Visitor too when it was handed in from outside.
        /// </summary>
        public void Dispose() => Visitor.Dispose();
    }

    /// <summary>
    /// Measures the straight distance, not each axis by itself. The usual tolerance is one
    /// centimetre.
    /// </summary>
    static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.01f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"{actual} instead of {expected}");

    [Fact]
    public void Escape_asks_nothing_while_the_view_is_being_turned()
    {
        using var user = new Furnisher(demo);
        // Presses Escape and tells whether the question about saving is then on the screen.
        bool Asks()
        {
            user.Visitor.Press(Key.Escape);
            user.Visitor.Frames(3);
            return user.Visitor.Sees("Çıkmadan önce kaydedilsin mi?");
        }
        // The second Escape takes the question away again. Were it still open, the third answer
        // could be false just because the question was being closed.
        Assert.True(Asks());
        Assert.False(Asks());
        var at = user.World.Interface.Size / 2;
        // The button is pressed and moved but not released, so the view is still being turned when
        // Escape comes.
        user.Do(InputKind.Press, at);
        user.Do(InputKind.Move, at + new Vector2(30, 0));
        Assert.False(Asks());
    }

    [Fact]
    public void A_chosen_card_waits_for_a_click_and_the_product_can_be_moved_at_once()
    {
        using var user = new Furnisher(demo);
        // Keeps the events in the order in which they come; the end of the test compares the whole
        // list.
        List<string> told = [];
        var products = PlacedProducts.Current!;
        products.Placed += item => told.Add("placed " + item.Get<ObjectProperties>()!.kodu);
        products.Moved += (item, _) => told.Add("moved " + item.Get<ObjectProperties>()!.kodu);
        products.Deleting += item => told.Add("deleted " + item.Get<ObjectProperties>()!.kodu);

        var chair = user.Place(Article.Armchair, 0.5f, 0.5f);
        AssertNear(new(0.5f, 0, 0.5f), chair.LocalPosition);
        Assert.Equal((Vector3.One, chair), (chair.LocalScale, user.Touch.selectedObject));
        Assert.Null(user.Gui.Bench.Modes.Current);
        var record = chair.Need<ObjectProperties>();
        // The dimensions are in centimetres, the places in metres.
        Assert.Equal((Article.Armchair, new Vector3(72, 84, 80)), (record.kodu, record.Dimensions));
        user.Visitor.Until(() => record.birimFiyat > 0);

        // The point that was grabbed stays under the pointer, also into the depth.
        var grabbed = user.OnScreen(0.5f, 0.4f, 0.5f);
        // The point of the chair's surface under the pointer, in world units. Below it is shifted
        // by as much as the chair has moved, turned from metres into world units by
        // RoomSpace.Metre, and projected again: it must come out within 2 pixels of where the
        // pointer went.
        var point = Sight.Meet(user.World, Camera.Main!.ScreenRay(grabbed))!.Value.Point;
        var to = user.OnScreen(-1, 0.4f, -0.8f);
        user.Drag(grabbed, to);
        var moved = Camera.Main!.WorldToScreen(point + (chair.LocalPosition - new Vector3(0.5f, 0, 0.5f)) * RoomSpace.Metre);
        Assert.True(Vector2.Distance(to, new(moved.X, moved.Y)) < 2, $"{moved} instead of {to}");
        // Only the place on the floor may change; the chair must not rise with the pointer.
        Assert.Equal(0, chair.LocalPosition.Y, 4);

        // The wheel brings the camera closer; a drag beside the product lets go of it and turns the camera.
        var (distance, yaw) = (user.Gui.Bench.Orbit.IdealDistance, user.Gui.Bench.Orbit.IdealYaw);
        // Compares the ideal distance and yaw, which are what the camera is heading for, so the
        // test need not wait until it gets there.
        user.World.Input.Add(new InputEvent(InputKind.Wheel) { Position = to, Wheel = new(0, 1) });
        user.Drag(user.OnScreen(2, 0, 0), user.OnScreen(1, 0, 0));
        Assert.Equal((true, false), (user.Gui.Bench.Orbit.IdealDistance < distance, user.Gui.Bench.Orbit.IdealYaw == yaw));
        Assert.Null(user.Touch.selectedObject);

        // Selected by code, since the drag beside it had let go of the chair.
        user.Touch.Select(chair);
        user.Gui.Hand.Turn(45);
        Assert.Equal(225, chair.WorldAngles.Y, 2);
        user.Visitor.Press(Key.Escape);
        Assert.False(user.Touch.IsObjectSelected);
        user.Click(user.OnScreen(chair.LocalPosition.X, 0.4f, chair.LocalPosition.Z));
        Assert.Equal(chair, user.Touch.selectedObject);
        user.Gui.Hand.DeleteObject();
        user.Visitor.Frames(2);
        Assert.Empty(user.Products);
        // The drag tells one move although it came in twenty steps, and the turn tells the other.
        // Selecting, Escape and the click add nothing.
        Assert.Equal(
            [$"placed {Article.Armchair}", $"moved {Article.Armchair}", $"moved {Article.Armchair}", $"deleted {Article.Armchair}"],
            told
        );
    }

    [Fact]
    public void What_is_dragged_passes_other_products_and_ends_in_none()
    {
        using var user = new Furnisher(demo);
        var sofa = user.Place(Article.Sofa, 0, 0);
        user.Touch.DeselectObject();
        var chair = user.Place(Article.Armchair, -2.2f, 0);
        // Adds to the point of grip the way on the screen from the chair's present place to x. So
        // it does not matter where on the chair it was grabbed.
        Vector2 To(float x) => user.OnScreen(chair) + user.OnScreen(x, 0.4f, 0) - user.OnScreen(chair.LocalPosition.X, 0.4f, 0);
        // From -2.2 to 2 the way leads straight through the sofa at 0.
        user.Drag(user.OnScreen(chair), To(2));
        AssertNear(new(2, 0, 0), chair.LocalPosition, 0.15f);
        // Aims into the sofa. The chair has to end beside it, close by but touching nothing.
        user.Drag(user.OnScreen(chair), To(0.5f));
        Assert.Null(Standing.Met(chair));
        Assert.InRange(Vector3.Distance(sofa.LocalPosition, chair.LocalPosition), 0.8f, 1.6f);
    }

    [Fact]
    public void Another_card_takes_over_and_Escape_ends_it()
    {
        using var user = new Furnisher(demo);
        // The second card is chosen before the first was placed; that the click below brings a
        // single pouf shows that the first is forgotten.
        user.Gui.Placing.Choose(user.Card(Article.Armchair));
        user.Gui.Placing.Choose(user.Card(Article.Pouf));
        user.Visitor.Until(() => user.Visitor.Sees("tıklayın"));
        // x = -5 lies outside the room, which ends at -3. The refusal leaves the card waiting, so
        // the next click still places it.
        user.Click(user.OnScreen(-5, 0, 0));
        Assert.Empty(user.Products);
        Assert.Contains("sığmıyor", user.Message);
        user.Click(0, 0);
        Assert.Equal(Article.Pouf, Assert.Single(user.Products).Need<ObjectProperties>().kodu);

        user.Gui.Placing.Choose(user.Card(Article.Armchair));
        user.Visitor.Until(() => user.Visitor.Sees("tıklayın"));
        // After Escape the click must place nothing, so the pouf remains the only product.
        user.Visitor.Press(Key.Escape);
        user.Click(1, 0);
        var pouf = Assert.Single(user.Products);

        // By keyboard alone, into the middle of what is seen.
        pouf.LocalPosition = new(2.5f, 0, 1.5f);
        user.Gui.Placing.Choose(user.Card(Article.Armchair));
        user.Visitor.Until(() => user.Visitor.Sees("tıklayın"));
        user.World.Interface.Focus = user.World.Find("PlacingHint/Middle");
        user.Visitor.Press(Key.Enter);
        user.Visitor.Frames(2);
        Assert.Equal(2, user.Products.Length);
    }

    [Fact]
    public void Without_the_server_nothing_is_half_placed()
    {
        using var user = new Furnisher(demo);
        // Lets requests for "/ZAV/" fail. The server is shared by the tests of this class, so the
        // fault has to be cleared again, or later ones would meet it.
        demo.Server.Faults.Add(new Fault("/ZAV/", FaultKind.Fails));
        user.Gui.Placing.Choose(user.Card(Article.Armchair));
        user.Visitor.Until(() => user.Message.Length > 0);
        Assert.Contains("indirilemedi", user.Message);
        // The failure must also end the waiting, so that the same card can be chosen again below.
        Assert.Null(user.Gui.Bench.Modes.Current);
        demo.Server.Faults.Clear();
        user.Place(Article.Armchair, 0, 0);
        Assert.Single(user.Products);
    }

    [Fact]
    public void Where_another_product_stands_the_user_names_a_side_that_has_room()
    {
        using var user = new Furnisher(demo);
        var wardrobe = user.Place(Article.Wardrobe200, 0, 1.9f);
        // The click was at z = 1.9, but the wardrobe moves to the wall at z = 2 and turns its back
        // to it: 2 - 1.699 leaves 0.301 m between its middle and the wall.
        AssertNear(new(0, 0, 1.699f), wardrobe.LocalPosition);
        AssertNear(-Vector3.UnitZ, wardrobe.Forward);

        user.Gui.Placing.Choose(user.Card(Article.BedsideTable));
        user.Visitor.Until(() => user.Visitor.Sees("tıklayın"));
        // One metre up at z = 1.5 the click meets the wardrobe, so the table has no room there and
        // the user is asked for a side.
        user.Click(0, 1.5f, 1);
        user.Visitor.Frames(2);
        Assert.True(user.Visitor.Sees("Burada yer yok"));
        var beside = user.World.Find<ObjectFunctionalities>("SCRIPTS")!;
        var table = beside.InstantiatedObj!;
        // The three parts are evaluated from left to right: the table is hidden, side 3 has no
        // room, and trying it has not brought the table into view.
        Assert.False(table.Shown || beside.SimplePositioning(3) || table.Shown);
        // Side 2 has room: the table stands 1.24 m from the wardrobe's middle towards negative x,
        // with its back to the same wall.
        Assert.True(beside.SimplePositioning(2));
        AssertNear(new(-1.24f, 0, 1.799f), table.LocalPosition);
        user.Visitor.Click("Tamam");
        Assert.False(user.Visitor.Sees("Burada yer yok"));
        Assert.Equal((table, 2), (user.Touch.selectedObject, user.Products.Length));
    }

    [Fact]
    public void Tall_furniture_and_wall_cabinets_keep_out_of_each_other()
    {
        using var user = new Furnisher(demo);
        var fridge = user.Place(Article.FridgeCabinet, 0, 1.9f);
        var cabinet = user.Place(Article.WallCabinet80, 0, 0);
        // The cabinet was wished for at x = 0, where the fridge stands. It may give way to either
        // side, so only the distance counts.
        Assert.Equal(0.7f, Math.Abs(cabinet.LocalPosition.X), 2);
        user.Gui.Placing.Choose(user.Card(Article.LarderCabinet));
        user.Visitor.Until(() => user.Visitor.Sees("tıklayın"));
        // Below the cabinet, where a tall piece would run into it. The refusal leaves the products
        // as they were.
        user.Click(cabinet.LocalPosition.X, 1.6f);
        Assert.Contains("sığmıyor", user.Message);
        Assert.Equal([fridge, cabinet], user.Products);
        // A low one stands below it.
        user.Gui.Placing.Choose(user.Card(Article.BaseCabinet80));
        // The earlier card is still waiting after its refusal, so "tıklayın" may be seen already.
        // The new card's name, with the download message gone, shows that this one is ready.
        user.Visitor.Until(() => user.Visitor.Sees("Alt dolap 80") && !user.Visitor.Sees("indirildi"));
        // CopySign takes the side on which the cabinet came to hang: with the cabinet at -0.7 the
        // click goes to -0.75.
        user.Click(MathF.CopySign(0.75f, cabinet.LocalPosition.X), 1.6f);
        Assert.Equal(3, user.Products.Length);
    }

    [Fact]
    public void A_kitchen_as_wide_as_the_room_fits()
    {
        using var user = new Furnisher(demo);
        // x = 2.9 is at the wall x = 3, which is 4 m long. A kitchen of the same width fits only
        // with its middle at z = 0, so the 0.6 of the click must be corrected to within 2 mm.
        var kitchen = user.Place(Article.KitchenSet, 2.9f, 0.6f);
        Assert.InRange(Math.Abs(kitchen.LocalPosition.Z), 0, 0.002f);
    }

    [Fact]
    public void A_set_is_one_product_until_it_is_taken_apart()
    {
        using var user = new Furnisher(demo);
        var set = user.Place(Article.DiningSet, 0, 0);
        user.Touch.DeselectObject();
        // The seat's point is worked out once and clicked twice: first it stands for the whole
        // set, then for the single chair.
        var chair = set.Children.First(member => member.Name.StartsWith("sandalye"));
        var seat = Camera.Main!.WorldToScreen(chair.Need<BoxCollider>().Middle);
        user.Click(new Vector2(seat.X, seat.Y));
        Assert.Equal(set, user.Touch.selectedObject);
        // From here on a click meets the member itself, whose parent is still the set.
        user.Gui.Hand.LockUnlockSetObjects();
        user.Click(new Vector2(seat.X, seat.Y));
        var member = user.Touch.selectedObject!;
        Assert.Equal(set, member.Parent);
        // Counted before the deletion. The record of the set must lose exactly one entry along
        // with the chair.
        var codes = set.Need<ObjectProperties>().GroupedObjects.Count;
        user.Gui.Hand.DeleteObject();
        user.Visitor.Frames(2);
        Assert.Equal(codes - 1, set.Need<ObjectProperties>().GroupedObjects.Count);
    }

    [Fact]
    public void A_window_hangs_at_once_and_is_dragged_along_the_wall()
    {
        using var user = new Furnisher(demo);
        var window = user.Place(Article.DoubleWindow, 0, 0);
        // Before the middle of the view.
        var hung = window.LocalPosition.X;
        Assert.InRange(hung, -0.5f, 0.5f);
        AssertNear(new(hung, 1.55f, 2), window.LocalPosition);
        user.Drag(user.OnScreen(hung, 1.5f, 2), user.OnScreen(1.2f, 1.5f, 2));
        AssertNear(new(1.2f, 1.55f, 2), window.LocalPosition, 0.02f);
        // The opening in the wall has to move along; a second one would mean that the old hole
        // stayed behind.
        Assert.Single(user.Room.PlaceOf(window.Need<OnWall>())!.Value.Wall.Openings);
        // The window's middle is at 1.2 on a wall from -3 to 3, 420 cm from one end and 180 from
        // the other; 350 and 110 leave 140 for its width. Its middle is 155 cm high in a room of
        // 280; 90 below and 60 above leave 130 for its height.
        Assert.Equal(["350 cm", "110 cm", "90 cm", "60 cm"], user.WallDistances);
    }

    [Fact]
    public void A_door_that_is_put_on_a_wall_that_one_looks_through_is_turned_to()
    {
        using var user = new Furnisher(demo);
        // Aims 5 cm beyond the wall at z = -2, the one that stands between the camera and the
        // room.
        user.Gui.Placing.Begin(user.Card(Article.FlushDoor), Camera.Main!.ScreenRay(user.OnScreen(0, 0, -2.05f)));
        user.Visitor.Until(() => user.Products.Length == 1);
        var door = user.Products[0].Need<OnWall>();
        AssertNear(-Vector3.UnitZ, door.Object.Forward);
        // The door is hung before the view has turned; only the wait below shows that the camera
        // comes round.
        Assert.False(user.Room.FacesCamera(door));
        user.Visitor.Until(() => user.Room.FacesCamera(door));
    }

    [Theory]
    [InlineData(Article.WallCabinet80)]
    [InlineData(Article.FormsPrint)]
    public void What_is_dragged_to_another_wall_hangs_there_as_high_as_before(string code)
    {
        using var user = new Furnisher(demo);
        var hung = user.Place(code, 0, 0);
        // Height and wall are noted before the drag, which changes the wall.
        var (height, wall) = (hung.LocalPosition.Y, user.Room.PlaceOf(hung.Need<OnWall>())!.Value.Wall);
        // The goal is on the wall at x = 3 and 40 cm higher than the product hangs. The height
        // must stay the same nevertheless, to three decimals.
        user.Drag(user.OnScreen(hung), user.OnScreen(3, height + 0.4f, 0.8f));
        Assert.NotEqual(wall, user.Room.PlaceOf(hung.Need<OnWall>())!.Value.Wall);
        Assert.Equal(height, hung.LocalPosition.Y, 3);
    }

    [Fact]
    public void Whoever_types_a_length_goes_on_to_the_next_one_with_tab()
    {
        using var user = new Furnisher(demo);
        var window = user.Place(Article.DoubleWindow, 0, 0).Need<OnWall>();
        // Starts in the width's field and leaves it as it is: each Tab goes on to the next field
        // before a number is typed.
        user.Visitor.Ui.Focus = user.World.Find("OperationPanel")!.Child("Width/Value");
        foreach (var length in (string[])["115", "13", "80"])
        {
            user.Visitor.Press(Key.Tab);
            user.Visitor.Type(length);
        }
        user.Visitor.Press(Key.Enter);
        // The first number has become the height, kept in metres and so multiplied by 100, and the
        // last the distance from the floor in centimetres.
        Assert.Equal((115, 80), ((int)MathF.Round(window.size.Y * 100), window.GetDistenceToDown()));
        // The next keys are the room's, not the field's.
        user.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = Key.LeftControl });
        user.Visitor.Press(Key.Z);
        user.World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = Key.LeftControl });
        Assert.NotEqual(80, window.GetDistenceToDown());
    }

    [Fact]
    public void The_fabrics_of_a_sofa_are_mailed_from_the_room()
    {
        using var here = new Furnisher(demo);
        // Points the mail at the demo server before anything is sent, so that the letter arrives
        // in its outbox.
        MailSettings.Configure(new Settings("none"), demo.Server.Address, demo.Server.MailPort);
        here.Touch.Select(here.Place(Article.Sofa, 0, 0));
        here.Visitor.Frames(2);
        here.Visitor.Click("Malzemeler");
        // Walnut is in the library twice, for products and for walls.
        Assert.Equal(
            [Article.NaturalLinen, Article.ClayVelvet, Article.CreamBoucle, Article.WalnutPanel],
            here.Gui.Textures.textureObjects.Select(texture => texture.ObjectURL)
        );
        Assert.True(here.Visitor.Sees("Doğal Keten"));
        here.Visitor.Click("E-postayla gönder");
        here.Visitor.Type("ayse@demirtas.example");
        here.Visitor.Click("Gönder");
        here.Visitor.Until(() => here.Visitor.Sees("Mail Başarıyla Gönderildi."));
        // The last letter counts, since other tests on the same server may have sent some before.
        Assert.Equal("ayse@demirtas.example", demo.Server.Outbox[^1].To);
        here.Touch.DeselectObject();
        here.Visitor.Frames(2);
        // Without a product neither its materials nor the tool that opens them may be at hand.
        Assert.False(here.Visitor.Sees("Doğal Keten") || here.Gui.Textures.Tool.Need<Button>().Interactable);
    }

    /// <summary>From above: over the table to the free floor beyond, and to the wall at the right, to which it turns its back.</summary>
    [Fact]
    public void Furniture_is_dragged_past_furniture_and_turns_its_back_to_its_new_wall()
    {
        // The view from above has to be at rest before a point on the screen is taken.
        using var user = new Furnisher(demo);
        user.Gui.Views.ShowFromAbove();
        user.Visitor.Frames(100);
        var (table, sofa) = (user.Place(Article.CoffeeTable, 0, 0), user.Place(Article.TwoSeatSofa, 0, 1.8f));
        AssertNear(-Vector3.UnitZ, sofa.Forward);
        // Taken while the sofa stands at its first wall. Undo brings it back there, so the same
        // point serves for the second drag.
        var grip = user.OnScreen(0, 0.4f, sofa.LocalPosition.Z);
        user.Drag(grip, user.OnScreen(0, 0.4f, -1.1f));
        AssertNear(new(0, 0, -1.1f), sofa.LocalPosition, 0.02f);
        Assert.Null(Standing.Met(sofa));
        user.Gui.Bench.History.Undo();
        user.Drag(grip, user.OnScreen(2.8f, 0.4f, 0));
        AssertNear(-Vector3.UnitX, sofa.Forward);
        // The size is in centimetres: dividing by 100 gives metres and by 2 the half, hence 200. A
        // sofa 90 cm deep would stand at 3 - 0.45 = 2.55, its back to the wall.
        Assert.Equal(3 - ProductSize.Of(sofa).Z / 200, sofa.LocalPosition.X, 0.003);
        AssertNear(Vector3.Zero, table.LocalPosition);
    }

    [Fact]
    public void A_new_plan_takes_everything_along_that_fits()
    {
        using var user = new Furnisher(demo);
        var window = user.Place(Article.DoubleWindow, 0, 0);
        var curtain = user.Place(Article.CurtainsWithSheer, 0, 0);
        // The name is read while the curtain still hangs, because the new plan takes it away.
        var (name, sofa) = (curtain.Need<OnWall>().objeninIsmi!, user.Place(Article.Sofa, 2, 1));
        var plan = user.Gui.Bench.Plan;
        // Two and a half metres wide: too narrow for the curtain. The sofa's place now lies outside.
        plan.Apartment.SetCorners([new(0, 0, 0), new(2.5f, 0, 0), new(2.5f, 0, 2.5f), new(0, 0, 2.5f)]);
        plan.UpdateWallsOn3DScene();
        user.Visitor.Frames(20);
        Assert.DoesNotContain(curtain, user.Products);
        // Whoever does something else than answering learns what is gone.
        Assert.Contains(user.Visitor.Words, said => said.Contains(name) && said.Contains("tıklayın"));
        // Escape leaves the question unanswered, and the loss is then told in the message.
        user.Visitor.Press(Key.Escape);
        Assert.Contains(name, user.Message);
        // The sofa stood at x = 2, but the new room ends at 1.25 from its middle, so it must have
        // been moved inside.
        Assert.True(Standing.IsInside(sofa, user.Room));
        Assert.Single(user.Room.PlaceOf(window.Need<OnWall>())!.Value.Wall.Openings);
    }

    [Fact]
    public void Every_product_of_the_libraries_can_be_placed_dragged_turned_and_deleted()
    {
        using var user = new Furnisher(demo, [new(0, 0, 0), new(7, 0, 0), new(7, 0, 7), new(0, 0, 7)]);
        // Collects what goes wrong with each product, so that one faulty article does not hide the
        // others.
        List<string> wrong = [];
        var count = 0;
        foreach (
            var node in user.Session.VenmoraObjectLibraryTree.getAllItems().Concat(user.Session.VenmoraOtherObjectLibraryTree.getAllItems())
        )
        {
            count++;
            var code = node.ID!;
            try
            {
                var product = user.Place(code, 0, 0);
                // Noted before the drag, to tell afterwards whether the product moved.
                var (hangs, place) = (product.Get<OnWall>() is not null, product.LocalPosition);
                if (user.Touch.selectedObject != product)
                    wrong.Add($"{code} is not selected");
                // What hangs must belong to a wall; what stands must be inside the room.
                if (hangs ? user.Room.PlaceOf(product.Need<OnWall>()) is null : !Standing.IsInside(product, user.Room))
                    wrong.Add($"{code} stands at {place}");
                var grip = user.OnScreen(product);
                // The default vector is the answer of OnScreen when it found no point to touch.
                // Such a product is not dragged, so it is also reported as not moved.
                if (grip == default)
                    wrong.Add($"{code} cannot be touched");
                else
                    user.Drag(grip, grip + new Vector2(-60, 0));
                // Less than 10 cm counts as not moved.
                if (Vector3.Distance(place, product.LocalPosition) < 0.1f)
                    wrong.Add($"{code} was not moved from {place}");
                var (angles, scale) = (product.WorldAngles, product.LocalScale);
                user.Gui.Hand.Turn(45);
                // Wall cabinets are mirrored.
                if (Vector3.Distance(angles, product.WorldAngles) < 1 && scale == product.LocalScale)
                    wrong.Add($"{code} was not turned {user.Message}");
                // The deletion is also what empties the room: the next product is placed at the
                // same spot.
                user.Gui.Hand.DeleteObject();
                user.Visitor.Frames(2);
                if (user.Products.Length > 0)
                    wrong.Add($"{code} was not deleted");
            }
            catch (Exception error)
            {
                // An exception ends the loop, because the room may be left in any state and later
                // findings would mean little. The count then tells how far it came.
                wrong.Add($"{code}: {error.Message}");
                break;
            }
        }
        Assert.True(wrong.Count == 0, $"{wrong.Count} of {count}:\n" + string.Join("\n", wrong));
    }

    /// <summary>As the demo's plan has it, with the mouse alone: cards, clicks, the turning tools and drags.</summary>
    [Fact]
    public void The_corner_flat_is_furnished_by_its_plan()
    {
        var plan = FurnishedRoom.ReadAll(LocalServer.Server.DemoRooms).Single(room => room.Code == "salon_yemek_kose");
        // The plan gives corners as pairs; they become points on the floor, x from the first
        // number and z from the second.
        using var user = new Furnisher(demo, [.. plan.Corners.Select(corner => new Vector3(corner[0], 0, corner[1]))], plan.Height);
        user.Gui.Views.ShowFromAbove();
        user.Visitor.Frames(100);
        List<string> wrong = [];
        foreach (var wish in plan.Products)
        {
            // Turns the wish into the room's own coordinates, in which products are placed and
            // compared.
            var place = plan.Place(wish.X, wish.Y, wish.Z);
            var product = user.Place(wish.Code, place.X, place.Z);
            if (user.Visitor.Sees("Burada yer yok"))
                wrong.Add(
                    $"{wish.Code} has no room at {place}: {user.World.Find<ObjectFunctionalities>("SCRIPTS")!.ColidedObject?.Get<ObjectProperties>()?.kodu}"
                );
            if (product.Get<OnWall>() is { } hanging)
            {
                // The plan gives the lower edge of what hangs, while the product's position is its
                // middle. A window 1.3 m high with its edge at 0.9 has its middle at 0.9 + 0.65 =
                // 1.55. The drag then brings it to that height, which a click on the floor cannot
                // name.
                place.Y += hanging.size.Y / 2;
                user.Drag(user.OnScreen(product), user.OnScreen(place.X, place.Y, place.Z));
            }
            var apart = Vector3.Distance(product.LocalPosition, place);
            // Ten centimetres are allowed, and one millimetre for rounding.
            if (apart > 0.101f)
                wrong.Add($"{wish.Code} is {apart:0.00} m away: {product.LocalPosition} instead of {place}");
            user.Touch.DeselectObject();
        }
        Assert.True(wrong.Count == 0, $"{wrong.Count} of {plan.Products.Length}:\n" + string.Join("\n", wrong));
    }
}
