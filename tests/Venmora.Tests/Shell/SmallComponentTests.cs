/*
 * Checks three small things without a server: the display of frame times, the splash screen's
 * change of scene and a distance that ignores height. The first two run in a World that Frames
 * moves on by 0.02 seconds a step.
 */
using System.Numerics;
using Engine;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.Tests.Shell;

public sealed class SmallComponentTests
{
    readonly World world = new();

    [Fact]
    public void Frame_times_are_shown_on_request()
    {
        var manager = new ProjectManagement();
        world.Add(new SceneObject("ProjectManagement", manager));
        var display = new FPSDisplay();
        world.Add(new SceneObject("Display", new Text(), display));
        Frames(5);
        Assert.Equal("", display.text.Content);
        Assert.False(display.text.Catches);
        manager.FPSDisplayActive = true;
        // A step of 0.02 seconds is 20 ms, and 1 / 0.02 gives 50 fps.
        Frames(200);
        Assert.Equal("20.0 ms (50 fps)", display.text.Content);
        manager.Object.DestroyNow();
    }

    [Fact]
    public void The_splash_screen_leads_to_the_designer_after_two_seconds()
    {
        world.DeclareScene(SceneNames.Designer, () => []);
        world.OpenScene("Splash", () => [new SceneObject("Splash", new SplashScreenScript())]);
        // 90 frames make 1.8 seconds, and 15 more make 2.1.
        Frames(90);
        Assert.Equal("Splash", world.SceneName);
        Frames(15);
        Assert.Equal(SceneNames.Designer, world.SceneName);
    }

    /// <summary>
    /// On the ground the points lie 3 and 4 apart, which gives 5.
    /// </summary>
    [Fact]
    public void Heights_do_not_count_from_above() => Assert.Equal(5, new Vector3(1, 100, 1).FlatDistanceTo(new Vector3(4, -7, 5)));

    void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            world.Frame(0.02);
    }
}
