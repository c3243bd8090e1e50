using Engine;
using Venmora.RoomPlan;

namespace Venmora.Designer;

public sealed partial class GUIScript
{
    /// <summary>World units by which the camera comes closer or goes away in a sixtieth of a second.</summary>
    const float ZoomPace = 0.2f;

    /// <summary>1 brings the camera closer, 2 takes it away, as long as <see cref="isZooming"/> is set.</summary>
    public int zoomIn { get; private set; }
    public bool isZooming { get; private set; } = true;

    public Slider? zoomSlider { get; set; }

    public void ZoomIn() => zoomIn = 1;
    public void ZoomOut() => zoomIn = 2;
    public void ZoomOK() => isZooming = true;
    public void ZoomNotOK() => isZooming = false;

    void ZoomWhileHeld()
    {
        if (!isZooming || zoomIn is not (1 or 2)) return;
        var by = ZoomPace * Object.World!.Clock.Delta * 60 * (zoomIn == 1 ? -1 : 1);
        orbitScript.IdealDistance += by;
        if (orbitScript.isTopView) orbitScript.OrthographicDistance += by;
    }

    /// <summary>Brings the field of view half the way to what the slider says.</summary>
    public void Zoom()
    {
        if (zoomSlider.Exists() && orbitScript.Get<Camera>() is { } camera) camera.FieldOfView = (camera.FieldOfView + zoomSlider.Value) / 2;
    }

    /// <summary>The room from above, all of it.</summary>
    public void ShowFromAbove()
    {
        FreeCameraModeDisable();
        orbitScript.TopView();
    }

    public void ShowUsualView()
    {
        FreeCameraModeDisable();
        orbitScript.ResetView();
    }

    /// <summary>Level and straight on, as on an elevation.</summary>
    public void ShowFromFront()
    {
        FreeCameraModeDisable();
        orbitScript.FrontView_ObjConf();
    }
}
