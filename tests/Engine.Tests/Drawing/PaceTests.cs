namespace Engine.Tests.Drawing;

public class PaceTests
{
    [Theory]
    [InlineData(0.019)]
    [InlineData(0.03)]
    public void Pictures_come_back_to_half_the_size_after_slow_ones(double usual) => Stage.Act(stage =>
    {
        var pace = new Pace(stage.Window.Gl, frugal: true);
        for (var i = 0; i < 10; i++) pace.Take(0.2);
        Assert.Equal(0.4f, pace.Scale, 0.001f);
        for (var i = 0; i < 10; i++) pace.Take(usual * Math.Pow(pace.Scale / 0.5, 2));
        Assert.Equal(0.5f, pace.Scale, 0.01f);
        // Where also half the size is slow, it stays smaller.
        for (var i = 0; i < 10; i++) pace.Take(0.08 * Math.Pow(pace.Scale / 0.5, 2));
        Assert.Equal(0.4f, pace.Scale, 0.001f);
    });
}
