using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>How the room is looked at: as a whole, from above, or walking through it. The view that is on is marked.</summary>
public sealed class ViewBar : Component, ILateUpdate
{
    readonly Workbench bench;
    readonly Button usual,
        above;

    public ViewBar(Workbench bench, RoomViews views, SceneObject walk, SceneObject hideWalls)
    {
        this.bench = bench;
        void Look(Action view)
        {
            bench.Modes.LookElsewhere();
            view();
        }
        // Back from elsewhere the user finds his own view; a second press shows the usual one.
        void LookAtRoom() => Look(bench.Orbit.isTopView || !LooksAround ? views.Return : views.ShowUsual);
        Bars.Tools(
                "Views",
                upright: false,
                Ui.IconButton("ResetViewButton", "cube", "", LookAtRoom).Says("Odanın görünümü", "View of the room").Keep(out usual),
                Ui.IconButton("TopViewButton", "view-top", "", () => Look(views.ShowFromAbove))
                    .Says("Üstten", "From above")
                    .Keep(out above),
                walk,
                hideWalls
            )
            .Add(this);
        Object.Rect.Pin(0, 0, 16, 16);
    }

    bool LooksAround => bench.Modes.Current is null or { LooksAround: true };

    void ILateUpdate.LateUpdate()
    {
        (usual.Active, above.Active) = (LooksAround && !bench.Orbit.isTopView, LooksAround && bench.Orbit.isTopView);
    }
}
