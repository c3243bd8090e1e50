namespace Engine.Tests.Interface;

public class MirroringTests
{
    [Fact]
    public void What_was_hidden_when_the_reading_direction_changed_follows_when_it_is_shown()
    {
        var world = new World { WindowSize = new(400, 300) };
        var first = Ui.Gap(20);
        var canvas = world.Add(new SceneObject("Canvas", new Canvas()) { Children = { new SceneObject("Row", new Row()) { Children = { first, Ui.Gap(20) } } } });
        canvas.Children[0].Rect.Fill();
        float Left() => world.Interface.PlaceOf(first).Corner.X;
        Assert.Equal(0, Left());
        canvas.Shown = false;
        world.Interface.Mirrored = true;
        world.Interface.Arrange();
        canvas.Shown = true;
        Assert.Equal(380, Left());
    }
}
