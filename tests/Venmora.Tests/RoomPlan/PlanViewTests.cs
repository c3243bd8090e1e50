/*
 * Checks how a plan is fitted into the visible paper and how far it can be zoomed out. On the plan
 * y grows upwards and on the paper downwards, so a room from (0, 0) to (width, -depth) has its
 * first corner at the upper left.
 */
using System.Numerics;
using Venmora.RoomPlan;

namespace Venmora.Tests.RoomPlan;

public class PlanViewTests
{
    /// <summary>The smallest window, whose tools cover 62 pixels beside the ruler.</summary>
    [Theory, InlineData(460, 390), InlineData(820, 650), InlineData(1500, 400), InlineData(300, 1500)]
    public void A_plan_of_any_size_is_shown_whole_beside_the_tools_of_a_small_window(float width, float depth)
    {
        var view = new PlanView { Size = new Vector2(355, 432), Covered = new(22, 22, 0, 0) };
        view.Fit(new Vector2(0, -depth), new Vector2(width, 0));
        var (corner, other) = (view.ToPaper(Vector2.Zero), view.ToPaper(new Vector2(width, -depth)));
        // After 22 of ruler, 62 of tools and margins of 30, the plan has 211 × 350 pixels left.
        Assert.InRange(corner.X, 22 + 62 + 30, other.X);
        Assert.InRange(corner.Y, 22 + 30, other.Y);
        Assert.InRange(other.X, corner.X, view.Size.X - 30);
        Assert.InRange(other.Y, corner.Y, view.Size.Y - 30);
    }

    [Fact]
    public void Zooming_out_ends_at_its_smallest_scale_or_where_the_whole_plan_was_shown()
    {
        var view = new PlanView { Size = new Vector2(355, 432) };
        view.Fit(Vector2.Zero, new Vector2(1500, 400));
        var whole = view.Scale;
        view.Zoom(whole / 2, default);
        Assert.Equal(whole, view.Scale);
        // The lower limit depends on the scale in force: the fitted view could not shrink further,
        // but after going to 1 the way out ends at Smallest.
        view.Zoom(1, default);
        view.Zoom(0.1f, default);
        Assert.Equal(PlanView.Smallest, view.Scale);
    }
}
