/*
 * Plays 25 random steps on two projects: placing, changing the height, saving, breaking and
 * mending the server, leaving, and ending the program. For each project, looks holds the states
 * that may rightly be found when it is opened next. A save narrows that list to one state, each
 * later step adds the state it starts from, and Reopen checks what has opened against the list.
 * The device folder outlives each Furnisher, so what was kept there is found by the next one.
 */
using Engine;
using LocalServer.Http;
using Venmora.Designer;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;
using static Venmora.Tests.Designer.SavingTests;

namespace Venmora.Tests.Designer;

/// <summary>Saving, leaving and ending in any order, with a server that fails in any way: whoever opens a design finds what he saved.</summary>
public sealed class AnyOrderTests(DemoServer demo) : IClassFixture<DemoServer>, IDisposable
{
    readonly string device = Directory.CreateTempSubdirectory("venmora-").FullName;

    /// <summary>
    /// The requests of a save or an opening that a fault can strike, picked at random in the loop.
    /// </summary>
    static readonly string[] steps = ["UpdateRoomDesign", "GetRoomDesignList", "UpdateCustomerRoom", "AddDesignPreviewImage"];

    public void Dispose() => TestFolder.Remove(device);

    /// <summary>
    /// What is compared of a design: the number of products and the height in whole centimetres,
    /// rounded so that 2.55f and its stored value both give 255.
    /// </summary>
    readonly record struct Look(int Products, int Height)
    {
        public static Look Of(Furnisher user) => new(user.Products.Length, (int)MathF.Round(user.Room.height * 100));
    }

    [Theory]
    [InlineData(5)]
    [InlineData(13)]
    [InlineData(27)]
    public void What_was_saved_last_opens(int seed)
    {
        // The seed picks the steps, and done collects them for the message of a failing check.
        var (random, user, done) = (new Random(seed), new Furnisher(demo, device: device), new List<string>());
        try
        {
            int[] projects = [NewProject(user, $"Bir {seed}"), 0];
            user.Session.BeginProject($"İki {seed}", "Deniz Kara", "", "deniz@kara.example", "", apart: true);
            Save(user);
            projects[1] = user.Session.SelectedProject!.Id;
            // How each has looked since it was saved last: a save that waits for its turn takes along what has come meanwhile.
            List<Look>[] looks =
            [
                [Look.Of(user)],
                [Look.Of(user)],
            ];
            var open = 1;

            // Opens one of the two projects, and takes this device's state if the program asks
            // which one is wanted. What is found becomes the one state allowed from then on.
            void Reopen(int next)
            {
                open = next;
                Open(user, projects[open]);
                var room = user.Gui.Need<SessionRoom>();
                user.Visitor.Until(() => room.IsOpen || user.Visitor.Sees("Tasarımın hangi hali açılsın?"));
                if (!room.IsOpen)
                    user.Visitor.Click("Bu cihazdaki");
                UntilOpen(user);
                user.Gui.Views.ShowWhole();
                user.Visitor.Frames(200);
                var now = Look.Of(user);
                done.Add($"{open} has {now}, expected {string.Join(" or ", looks[open])}");
                Assert.True(looks[open].Contains(now), string.Join("\n", done));
                looks[open] = [now];
            }

            for (var step = 0; step < 25; step++)
            {
                // The look is taken before the step changes anything, so it is the state that a
                // save in this step starts with.
                var (what, shown) = (random.Next(9), Look.Of(user));
                looks[open].Add(shown);
                done.Add($"{step}: {what}, saving {user.Session.IsSaving}");
                // At most four poufs, at x = -2, -0.7, 0.6 and 1.9; with four there the step does
                // nothing.
                if (what == 0 && shown.Products < 4)
                    user.Place(Article.Pouf, -2 + shown.Products * 1.3f, 0, priced: false);
                else if (what == 1)
                {
                    user.Gui.Room.height = 2.5f + random.Next(10) * 0.05f;
                    user.Gui.Bench.Plan.UpdateWallsOn3DScene();
                }
                else if (what is 2 or 3 or 4)
                {
                    user.Gui.Saving.Save();
                    looks[open] = [shown];
                }
                else if (what == 5)
                    demo.Server.Faults.Add(new Fault(steps[random.Next(steps.Length)], (FaultKind)random.Next(4), 503));
                else if (what == 6)
                    demo.Server.Faults.Clear();
                else if (what == 7)
                {
                    user.Gui.Leaving.Ask();
                    user.Visitor.Until(() => user.World.SceneName != SceneNames.Designer || user.Visitor.Sees("Kaydetmeden çık"));
                    if (user.World.SceneName == SceneNames.Designer)
                        user.Visitor.Click("Kaydetmeden çık");
                    demo.Server.Faults.Clear();
                    Reopen(random.Next(2));
                }
                else if (what == 8)
                {
                    // The changes must be on the device before the user is disposed, since the
                    // next Furnisher has nothing but that folder and the server to open from.
                    user.Session.KeepChanges();
                    user.Visitor.Until(() => !user.Session.IsKeeping);
                    looks[open] = [shown];
                    demo.Server.Faults.Clear();
                    user.Dispose();
                    user = new Furnisher(demo, device: device);
                    Reopen(random.Next(2));
                }
                // Waiting 0 to 59 frames lets the next step fall into different moments of a
                // running save.
                user.Visitor.Frames(random.Next(60));
            }
        }
        finally
        {
            demo.Server.Faults.Clear();
            user.Dispose();
        }
    }
}
