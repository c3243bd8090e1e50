using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Places the side bar and gives every page the room that it leaves.</summary>
static class WorkspaceLayout
{
    const float BarWidth = 232,
        RailWidth = 64,
        BarHeight = 72;

    /// <summary>What pages leave free at their sides.</summary>
    public static float Margin(WindowShape shape) => shape == WindowShape.Wide ? 32 : 24;

    /// <summary>What a list's bar takes of that margin, so that it runs beside the cards.</summary>
    const float BarRoom = 18;

    /// <summary>The padding of a page whose list reaches over the margin at its end.</summary>
    public static Insets Around(WindowShape shape, float left, float top) => new(left, top, Margin(shape) - BarRoom, 0);

    /// <summary>Keeps a part of such a page clear of the bar.</summary>
    public static SceneObject BesideBar(this SceneObject part)
    {
        part.Need<Group>().Padding = new Insets(0, 0, BarRoom, 0);
        return part;
    }

    public static AdjustScreen For(SceneObject bar, SceneObject[] pages) =>
        new()
        {
            Arrange = shape =>
            {
                var tall = shape == WindowShape.Tall;
                var width = shape == WindowShape.Wide ? BarWidth : RailWidth;
                bar.Rect.Fill();
                (bar.Rect.AnchorMax, bar.Rect.Pivot) = (tall ? Vector2.UnitX : Vector2.UnitY, Vector2.Zero);
                (bar.Rect.Width, bar.Rect.Height) = (tall ? null : width, tall ? BarHeight : null);
                foreach (var page in pages)
                    page.Rect.Fill(left: tall ? 0 : width, bottom: tall ? BarHeight : 0);
            },
        };
}
