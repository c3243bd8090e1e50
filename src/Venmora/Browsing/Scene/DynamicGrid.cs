using Engine;

namespace Venmora.Browsing;

/// <summary>Gives the grid beside it two columns of wide pictures, or one on a screen that is held upright.</summary>
public sealed class DynamicGrid : Component
{
    protected override void OnEnabled()
    {
        Object.World!.Interface.ShapeChanged += Follow;
        Follow();
    }

    protected override void OnDisabled()
    {
        if (Object.World is { } world) world.Interface.ShapeChanged -= Follow;
    }

    void Follow() => ChangeGridSize(Object.World!.Interface.Shape == WindowShape.Tall ? 1 : 2);

    public void ChangeGridSize(int columns) => (Need<Grid>().Columns, Need<Grid>().HeightShare) = (columns, 9 / 16f);
}
