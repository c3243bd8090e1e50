/*
 * Checks that elements in a scrolled list get their contents only once they come into view. Item
 * builds an element whose WhenSeen callback adds a label, so a test reads from the number of
 * children whether it was seen. Scrolling takes effect at the next Arrange.
 */
using System.Numerics;

namespace Engine.Tests.Layout;

public sealed class LateContentTests
{
    [Fact]
    public void Long_lists_make_their_elements_contents_when_those_come_into_view()
    {
        var world = new World { WindowSize = new Vector2(400, 300) };
        var list = new SceneObject("List", new Grid { Columns = 1, CellHeight = 100 });
        var view = new SceneObject("View", new ScrollView()) { Children = { list } };
        view.Rect.Fill();
        world.Add(new SceneObject("Canvas", new Canvas()) { Children = { view } });
        world.Interface.Arrange();

        // Elements that come later, and have never been asked for their rectangle, get their place as well.
        for (var i = 0; i < 50; i++)
            list.Children.Add(Item(i));
        world.Interface.Arrange();
        Assert.Equal(5000, list.Rect.Size.Y);
        // Three rows of 100 fill the window's 300, and a fourth is allowed for one that only
        // touches the edge.
        Assert.InRange(list.Children.Count(item => item.Children.Count > 0), 3, 4);
        Assert.Equal(new Vector2(400, 20), list.Children[1].Children[0].Rect.Size);

        view.Need<ScrollView>().Offset = 2000;
        world.Interface.Arrange();
        // At offset 2000 the window shows 2000 to 2300, so row 21 is in it, while row 10 was
        // jumped over.
        Assert.Single(list.Children[21].Children);
        Assert.Empty(list.Children[10].Children);
    }

    [Fact]
    public void An_element_that_is_looked_for_out_of_sight_has_its_contents_when_it_comes_into_view()
    {
        var world = new World { WindowSize = new Vector2(400, 300) };
        var wanted = Item(1);
        var groups = new SceneObject("Groups", new Column())
        {
            Children =
            {
                new SceneObject("First") { Rect = { Height = 900 } },
                new SceneObject("Second", new Column()) { Children = { wanted } },
            },
        };
        wanted.Rect.Height = 100;
        var view = new SceneObject("View", new ScrollView()) { Children = { groups } };
        view.Rect.Fill();
        world.Add(new SceneObject("Canvas", new Canvas()) { Children = { view } });

        // Asking for the place while the element lies at 900, below the window, must not use up
        // its later chance to be seen.
        world.Interface.PlaceOf(wanted);
        view.Need<ScrollView>().Offset = float.MaxValue;
        world.Interface.Arrange();
        Assert.Single(wanted.Children);
    }

    static SceneObject Item(int number)
    {
        // The callback captures the variable, which is assigned before the callback runs.
        SceneObject item = null!;
        return item = new SceneObject($"{number}", new WhenSeen(() => item.Children.Add(Ui.Label("Text", $"{number}"))), new Column());
    }
}
