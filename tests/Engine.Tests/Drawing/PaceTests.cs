/*
 * Feeds a Pace invented drawing times and checks its scale: ten slow ones bring it to 0.4, times
 * that grow with the square of the scale let it settle near 0.5, and dearer ones bring it back
 * down.
 */
namespace Engine.Tests.Drawing;

public class PaceTests
{
    [Fact]
    public void Pictures_come_back_to_their_size_after_slow_ones() =>
        Stage.Act(stage =>
        {
            var pace = new Pace(stage.Window.Gl, frugal: true);
            for (var i = 0; i < 10; i++)
                pace.Take(0.2);
            Assert.Equal(0.4f, pace.Scale, 0.001f);
            // At half the size they come as often as the display shows them.
            for (var i = 0; i < 40; i++)
                pace.Take(0.011 * Math.Pow(pace.Scale / 0.5, 2));
            Assert.InRange(pace.Scale, 0.47f, 0.52f);
            for (var i = 0; i < 10; i++)
                pace.Take(0.03 * Math.Pow(pace.Scale / 0.5, 2));
            Assert.Equal(0.4f, pace.Scale, 0.001f);
        });
}
