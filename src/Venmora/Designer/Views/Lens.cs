using Engine;
using Venmora.Designer.Measure;

namespace Venmora.Designer;

/// <summary>The camera's field of view, which follows its slider.</summary>
public sealed class Lens(TBOrbit orbit) : Component, IUpdate
{
    public Slider Slider { get; } = Usual();

    static Slider Usual()
    {
        var slider = new Slider { Least = 30, Most = 90 };
        slider.SetQuietly(60);
        return slider;
    }

    /// <summary>False while a photo needs the lens that it has.</summary>
    public bool Free { get; set; } = true;

    protected override void OnCreated() => orbit.zoomSlider = Slider;

    void IUpdate.Update() => Follow();

    /// <summary>Goes half the way to what the slider says, and the rest when little is left.</summary>
    public void Follow()
    {
        var camera = orbit.Need<Camera>();
        // Without perspective there is none.
        Slider.Interactable = Free && !camera.Parallel;
        var left = Slider.Value - camera.FieldOfView;
        camera.FieldOfView = Math.Abs(left) < 0.05f ? Slider.Value : camera.FieldOfView + left / 2;
    }
}
