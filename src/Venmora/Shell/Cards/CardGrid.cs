using Engine;

namespace Venmora.Shell;

/// <summary>Fills the grid beside it with cards. Of thousands only those near the view are made.</summary>
/// <param name="view">In which the grid is seen.</param>
public sealed class CardGrid(ScrollView view) : Component
{
    /// <summary>Made before it is known how many the view shows.</summary>
    const int Portion = 40;

    IEnumerator<SceneObject>? coming;
    int count;

    Grid Grid => Need<Grid>();

    protected override void OnEnabled()
    {
        view.Moved += Follow;
        view.Object.Rect.SizeChanged += Follow;
        Object.Rect.SizeChanged += Follow;
    }

    protected override void OnDisabled()
    {
        view.Moved -= Follow;
        view.Object.Rect.SizeChanged -= Follow;
        Object.Rect.SizeChanged -= Follow;
    }

    /// <param name="all">Asked for one after the other, while the view comes near them.</param>
    public void Show(int howMany, IEnumerable<SceneObject> all)
    {
        foreach (var old in Object.Children)
            old.Destroy();
        (count, coming) = (howMany, all.GetEnumerator());
        Make(Portion);
    }

    public SceneObject? CardAt(int number)
    {
        Make(number + 1);
        return number < Object.Children.Count ? Object.Children[number] : null;
    }

    void Make(int wanted)
    {
        while (Object.Children.Count < wanted && coming is not null)
        {
            if (coming.MoveNext())
                Object.Children.Add(coming.Current);
            else
                coming = null;
        }
        Grid.Expected = coming is null ? 0 : Math.Max(0, count - Object.Children.Count);
    }

    void Follow()
    {
        if (coming is null || Object.World is not { } world)
            return;
        var above = world.Interface.PlaceOf(view.Object).Corner.Y - world.Interface.PlaceOf(Object).Corner.Y;
        Make(Grid.CellsDownTo(above + 2 * view.Object.Rect.Size.Y));
    }
}
