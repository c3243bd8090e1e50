/*
 * Checks that labels and buttons still fit when the window shrinks. Each test opens one visit to
 * the demo server, brings up the panels it is about and then changes language or window size,
 * letting three frames run so that the layout has followed before anything is measured. ReadsWhole
 * compares the width of a label with the width its words need, while the buttons for ticked rooms
 * are held against the edges of the window.
 */
using System.Numerics;
using Engine;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Tests.Workspace;

/// <summary>The workspace in the smallest windows, in every language.</summary>
public sealed class SmallWindowTests(DemoServer demo) : IClassFixture<DemoServer>
{
    [Fact]
    public void Places_titles_and_views_are_read_whole()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        var panels = PanelHandler.Current!;
        foreach (var open in (Action[])[panels.OpenProjectPanel, panels.OpenTaskPanel])
        {
            open();
            foreach (var language in (string[])["TR", "EN", "AR"])
            {
                Translation.Choose(language);
                foreach (var size in (Vector2[])[new(800, 600), new(640, 480), new(520, 900)])
                {
                    visitor.World.WindowSize = size;
                    visitor.Frames(3);
                    visitor.ReadsWhole("Places", "Head", "ViewRow");
                }
            }
        }
    }

    /// <summary>
    /// The guest stays at the sign-in scene and opens his panel from there; the customer signs in
    /// first. The height is held at 1000, so the width alone decides whether the words fit.
    /// </summary>
    [Theory, InlineData("customer"), InlineData("guest")]
    public void Whoever_sees_few_places_reads_all_that_are_named(string who)
    {
        using var visitor = new Visitor(demo);
        if (who == "customer")
            visitor.OpenHome(asCustomer: true);
        else
        {
            visitor.OpenWorkspace();
            PanelHandler.Current!.OpenARandNormalModePanel();
        }
        foreach (var language in (string[])["TR", "EN", "AR"])
        {
            Translation.Choose(language);
            foreach (var width in (int[])[480, 520, 600, 640, 700, 800, 900])
            {
                visitor.World.WindowSize = new Vector2(width, 1000);
                visitor.Frames(3);
                visitor.ReadsWhole("Places", "Foot");
            }
        }
    }

    [Fact]
    public void All_that_can_be_done_with_ticked_rooms_lies_within_the_window()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        visitor.Click("Projelerim");
        visitor.Until(() => visitor.Sees("Demirtaş Evi"));
        visitor.Click("Demirtaş Evi");
        visitor.Until(() => visitor.World.All<RoomCard>().Any());
        // The array holds the cards as they were before the first is ticked, so nothing that
        // ticking changes can disturb the loop.
        foreach (var card in visitor.World.All<RoomCard>().ToArray())
            card.Selector.IsCardSelected = true;
        visitor.Until(() => visitor.Sees("TRY"));
        foreach (var size in (Vector2[])[new(640, 480), new(520, 900)])
        {
            visitor.World.WindowSize = size;
            visitor.Frames(3);
            foreach (var button in visitor.World.Find("SelectionBar")!.All<Button>())
            {
                var (corner, own) = visitor.Ui.PlaceOf(button.Object);
                // Place and size are in the units of the window: at 640 wide, a button of 200 may
                // begin no further right than 440.
                Assert.True(
                    corner.X >= 0 && corner.X + own.X <= size.X && corner.Y + own.Y <= size.Y,
                    $"{button.Object.Name} in a window of {size}"
                );
            }
        }
    }
}
