/*
 * Checks the messages that close by themselves and the choice between a wide and an upright form
 * for room creation. The tests build scene objects in a bare World without a server. Time passes
 * only through Pass, which runs frames by hand, so a test states exactly how long something has
 * been shown.
 */
using Engine;
using Venmora.Workspace;

namespace Venmora.Tests.Workspace;

public class FeedbackTests
{
    readonly World world = new() { WindowSize = new(1920, 1200) };

    /// <summary>
    /// Twenty frames make one second, so Pass(1.1) runs 22. Rounding keeps a tiny error in the
    /// product from adding a frame.
    /// </summary>
    void Pass(double seconds)
    {
        for (var i = 0; i < Math.Round(seconds * 20); i++) world.Frame(1 / 20.0);
    }

    [Fact]
    public void A_warning_leaves_after_its_time_from_when_it_was_shown_last()
    {
        var warning = world.Add(new SceneObject("Warning", new KillerScript()));
        Pass(0.5);
        warning.Shown = false;
        warning.Shown = true;
        // That is 1.6 seconds after the first showing but 1.1 after the second, which is the one
        // that counts.
        Pass(1.1);
        Assert.True(warning.Shown);
        Pass(0.2);
        Assert.False(warning.Shown);
    }

    [Theory]
    [InlineData("Answer", false)]
    [InlineData("SavedSuccessFullyPanel", true)]
    public void Answers_close_themselves_but_for_what_was_saved(string name, bool stays)
    {
        var panel = world.Add(new SceneObject(name)).Hidden();
        var feedback = world.Add(new SceneObject("Keeper", new ResponseFeedBackScript { ResponseFeedBack = panel })).Need<ResponseFeedBackScript>();
        // Time spent hidden must not count towards closing.
        Pass(2);
        panel.Shown = true;
        Pass(0.9);
        Assert.True(panel.Shown);
        Pass(0.3);
        Assert.Equal(stays, panel.Shown);
        panel.Shown = true;
        feedback.CloseMe();
        Assert.False(panel.Shown);
    }

    [Fact]
    public void Room_creation_takes_the_form_of_the_window()
    {
        var (wide, upright, canvas) = (new SceneObject("Wide"), new SceneObject("Upright"), new Canvas());
        var creation = new SceneObject("Creation", new RoomCreatePanelScaler { RoomCreateHorizontal = wide, RoomCreateVertical = upright, Canvas = canvas }) { Children = { wide, upright } };
        creation.Rect.Fill();
        world.Add(new SceneObject("InGameUI", canvas) { Children = { creation } });
        // The square window is the edge case: height is not greater than width, so the wide form
        // wins.
        foreach (var (width, height) in new[] { (1920, 1200), (1200, 1920), (1920, 1920) })
        {
            world.WindowSize = new(width, height);
            world.Interface.Arrange();
            Assert.Equal((height > width, height <= width, 0.5f), (upright.Shown, wide.Shown, canvas.Match));
        }
        creation.Shown = false;
        Assert.Equal(0, canvas.Match);
    }
}
