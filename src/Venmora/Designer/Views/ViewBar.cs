using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>How the room is looked at: as a whole, from above, or walking through it. The view that is on is marked.</summary>
public sealed class ViewBar : Component, ILateUpdate
{
    readonly Workbench bench;
    readonly Button usual, above;

    public ViewBar(Workbench bench, RoomViews views, SceneObject walk, SceneObject hideWalls)
    {
        this.bench = bench;
        void Look(Action view)
        {
            bench.Modes.End();
            view();
        }
        Bars.Tools("Views", upright: false,
            Ui.IconButton("ResetViewButton", "cube", "", () => Look(views.ShowUsual)).Says("Odanın görünümü", "View of the room").Keep(out usual),
            Ui.IconButton("TopViewButton", "view-top", "", () => Look(views.ShowFromAbove)).Says("Üstten", "From above").Keep(out above),
            walk, hideWalls).Add(this);
        Object.Rect.Pin(0, 0, 16, 16);
    }

    void ILateUpdate.LateUpdate()
    {
        var looks = bench.Modes.Current is null;
        (usual.Active, above.Active) = (looks && !bench.Orbit.isTopView, looks && bench.Orbit.isTopView);
    }
}
