/*
 * Checks the parts that the sign-in window is made of: address check, form page, button layout,
 * sliding area, state machine and status messages. The moving parts take their time from World, so
 * the tests run frames of 0.1 and look at the state in between. Since StatusMessage and
 * DataFolder.Current are reached through static members, the constructor sets up a fresh folder
 * for a test and Dispose clears up after it.
 */
using System.Drawing;
using Engine;
using Venmora.SignInKit;

namespace Venmora.Tests.SignInKit;

public sealed class FormTests : IDisposable
{
    readonly World world = new();
    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;

    public FormTests() => _ = new DataFolder(folder);

    /// <summary>
    /// The order matters: the values are closed before their folder is deleted, as an open file
    /// could block the removal or be written again.
    /// </summary>
    public void Dispose()
    {
        new ErrorWatch().End(world);
        DataFolder.Current.Values.Dispose();
        TestFolder.Remove(folder);
    }

    /// <summary>
    /// Blanks around the address are ignored, but one inside is not allowed. There must be exactly
    /// one @ with something before it, and a dot after it that does not follow at once. Nothing
    /// needs to come after the dot, so "a@b." passes.
    /// </summary>
    [Theory]
    [InlineData("a@b.c", true)]
    [InlineData("  a@b.c ", true)]
    [InlineData("a@b.", true)]
    [InlineData("@b.c", false)]
    [InlineData("a@.c", false)]
    [InlineData("a@b@c.d", false)]
    [InlineData("a b@c.d", false)]
    [InlineData("a@bc", false)]
    public void An_address_looks_like_one(string text, bool valid) => Assert.Equal(valid, ServerDataCapture.IsValidEmailFormat(text));

    [Fact]
    public void A_page_says_what_is_wrong_first_and_sends_what_repeats_nothing()
    {
        // R is compared with entry 2, the password, through verify. V has the same type but names
        // no entry, and its "x" raises no complaint.
        var page = new TabbedServerDataCapturePage
        {
            Entries =
            [
                new()
                {
                    label = "N",
                    serverfield = "name",
                    fieldType = eFieldType.Required,
                },
                new()
                {
                    label = "M",
                    serverfield = "mail",
                    fieldType = eFieldType.RequiredEmail,
                },
                new() { label = "P", serverfield = "password" },
                new()
                {
                    label = "R",
                    fieldType = eFieldType.Verify,
                    verify = 2,
                },
                new()
                {
                    label = "V",
                    fieldType = eFieldType.Verify,
                    value = "x",
                },
            ],
        };
        // Gives the label of the first field that is complained about, taken from the first word
        // of the message without its quotes, or an empty text if the page is valid. It also checks
        // that a message appears exactly when validation fails.
        string Problem()
        {
            StatusMessage.ClearStatusMessage();
            var valid = page.ValidateChallengeData();
            Assert.Equal(valid, StatusMessage.Message.Length == 0);
            return StatusMessage.Message.Split(' ')[0].Trim('"');
        }
        // From here one fault is mended at a time, and the complaint moves on in the order of the
        // entries: N empty, M empty, M without a dot, R unlike P, then none.
        Assert.Equal("N", Problem());
        page.Entries[0].value = "n";
        Assert.Equal("M", Problem());
        page.Entries[1].value = "m@m";
        Assert.Equal("M", Problem());
        (page.Entries[1].value, page.Entries[2].value) = ("m@m.m", "p");
        Assert.Equal("R", Problem());
        page.Entries[3].value = "p";
        Assert.Equal("", Problem());
        // Entries without a serverfield, here R and V, are checked on the page but not sent.
        Assert.Equal(["id", "name", "mail", "password"], page.ChallengeToCMLData().Keys()!);
        page.Entries[0].value = "";
        Assert.Equal(["id", "mail", "password"], page.ChallengeToCMLData(allow_empty: false).Keys()!);
    }

    [Fact]
    public void Buttons_share_their_area()
    {
        var page = new TabbedServerDataCapturePage { buttons = ["a", "b", "c"], buttons_area = new RectangleF(10, 20, 300, 60) };
        // Three buttons share 300, so the third starts at 10 + 2 × 100 = 210. A button fills 98
        // percent of its share, which leaves the gap: 98 of 100 here, 19.6 of 20 when stacked.
        Assert.Equal(new RectangleF(210, 20, 98, 60), page.ButtonArea(2));
        page.horizontal_button_layout = false;
        Assert.Equal(new RectangleF(10, 40, 300, 19.6f), page.ButtonArea(1));
    }

    [Fact]
    public void An_area_slides_in_from_one_side_and_out_to_the_other()
    {
        var told = new List<string>();
        var area = new zevSlider
        {
            OnActivating = () => told.Add("comes"),
            OnActivated = () => told.Add("there"),
            OnDeactivating = () => told.Add("goes"),
            OnDeactivated = () => told.Add("gone"),
        };
        // Runs ten frames per second of time. The world goes first, so that Update sees the new
        // time.
        void Go(double seconds)
        {
            for (var i = 0; i < seconds * 10; i++)
            {
                world.Frame(0.1);
                area.Update();
            }
        }
        Go(0.1);
        Assert.Equal(eSlideState.Closed, area.slideState.CurrentState);
        area.targetPos = new RectangleF(100, 50, 400, 300);
        area.Init();
        area.Activate(force: false);
        // The area starts one full width left of its target: 100 - 400 = -300.
        Assert.Equal(-300, area.Pos.X);
        Go(1);
        // X has covered 300 of its 400 while alpha is at one half, so the two do not run in step.
        Assert.Equal((0, 0.5), (area.Pos.X, area.alpha), new Near());
        Go(0.4);
        Assert.Equal((area.targetPos, 1f, eSlideState.Opened), (area.Pos, area.alpha, area.slideState.CurrentState));
        // Activating an open area again has no effect; the list below holds "comes" and "there"
        // just once.
        area.Activate(force: false);
        area.Deactivate(force: false);
        Go(0.6);
        Assert.Equal(eSlideState.Closing, area.slideState.CurrentState);
        Go(0.2);
        Assert.Equal((-300f, 0f, eSlideState.Closed), (area.Pos.X, area.alpha, area.slideState.CurrentState));
        // The first "gone" comes from the update before activation, when the area was found
        // closed.
        Assert.Equal(["gone", "comes", "there", "goes", "gone"], told);
        (area.Slide, area.slideInDirection) = (false, eSlideDirection.Up);
        area.Activate(force: false);
        // Without sliding a single frame is enough to open, whatever direction is set.
        Go(0.1);
        Assert.Equal(eSlideState.Opened, area.slideState.CurrentState);
    }

    /// <summary>
    /// Compares pairs with a tolerance of 0.01 in both parts, since adding up frame times leaves
    /// small rounding errors. The hash is the same for all pairs, because pairs that count as equal
    /// may not differ in it.
    /// </summary>
    sealed class Near : IEqualityComparer<(double, double)>
    {
        public bool Equals((double, double) one, (double, double) other) =>
            Math.Abs(one.Item1 - other.Item1) < 0.01 && Math.Abs(one.Item2 - other.Item2) < 0.01;

        public int GetHashCode((double, double) pair) => 0;
    }

    /// <summary>
    /// Dummy and Logout have no action, so LoginMenu is current from the start, with "m". The
    /// unknown PasswordReset changes nothing and the current action runs again, "m". AccountMenu
    /// gives "a". Coming back to LoginMenu finds the action added last, "n".
    /// </summary>
    [Fact]
    public void The_first_state_with_an_action_is_the_first_to_hold()
    {
        var done = "";
        var machine = new zevStateMachine<KVLStates>();
        machine.AddState(KVLStates.Dummy);
        machine.AddState(KVLStates.Logout);
        machine.AddState(KVLStates.LoginMenu, () => done += "m");
        machine.AddState(KVLStates.AccountMenu, () => done += "a");
        machine.AddState(KVLStates.LoginMenu, () => done += "n");
        machine.PerformAction();
        Assert.False(machine.SetState(KVLStates.PasswordReset));
        machine.PerformAction(KVLStates.PasswordReset);
        machine.PerformAction(KVLStates.AccountMenu);
        machine.PerformAction(KVLStates.LoginMenu);
        Assert.Equal("mman", done);
    }

    [Fact]
    public void Messages_stand_over_the_older_ones_and_go_together()
    {
        void Go(double seconds)
        {
            for (var i = 0; i < seconds * 10; i++)
                world.Frame(0.1);
        }
        StatusMessage.Message = "A";
        Go(1);
        StatusMessage.Message = "B";
        Go(2.5);
        // The newer message stands on top, although A is already 3.5 old.
        Assert.Equal("B\nA\n", StatusMessage.Message);
        Assert.Contains(world.All<Text>(), text => text.Content == "B\nA");
        Go(1);
        // B is gone at an age of 3.5, at which A was still shown. The messages share one end
        // instead of running out one by one.
        Assert.Empty(StatusMessage.Message);
        Assert.DoesNotContain(world.All<Text>(), text => text.Content.Contains('A'));
    }
}
