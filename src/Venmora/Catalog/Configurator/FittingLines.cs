/*
 * Draws the free lengths around a body's fittings over the stage. Measure picks the body and shows
 * or hides the overlay; LateUpdate gives each fitting a measuring line, has the touch control's
 * measurements fill the list and hands it to the picture, but only when that is stale.
 */
using Engine;
using Venmora.Designer;
using Venmora.Designer.Measure;
using Venmora.Products;

namespace Venmora.Catalog;

/// <summary>Shows on the stage how far fittings are from what is above and below them in their compartments.</summary>
sealed class FittingLines : Component, ILateUpdate
{
    readonly TouchControl touch;
    readonly LengthPicture picture = new();
    readonly List<Dimension> lengths = [];
    SceneObject? body;

    public FittingLines(TouchControl touch)
    {
        this.touch = touch;
        _ = new SceneObject("FittingLines", picture, this).Filling().Hidden();
    }

    /// <summary>Begins for the fittings of a body; without one it ends.</summary>
    public void Measure(SceneObject? wanted)
    {
        // The lines sit on the fittings themselves, so those of the body before are turned off
        // while it is still known.
        if (body.OrNone() is { } before)
            foreach (var lines in before.All<MeasureLine_WorldCanvas>(hiddenToo: true).ToArray())
                lines.Enabled = false;
        body = wanted;
        Object.Shown = wanted is not null;
    }

    void ILateUpdate.LateUpdate()
    {
        if (body.OrNone() is not { } product || Camera.Main is not { } camera)
            return;
        // Child poses are mixed in, so a fitting that moves makes the picture stale even if the
        // measurements keep their version.
        var version = touch.Measurements.Version;
        for (var i = 0; i < product.Children.Count; i++)
            version = HashCode.Combine(version, product.Children[i].PoseVersion);
        if (!picture.IsStale(camera, version))
            return;
        foreach (var fitting in Fittings.Of(product))
        {
            var lines = fitting.Get<MeasureLine_WorldCanvas>()
                ?? fitting.Add(
                    new MeasureLine_WorldCanvas
                    {
                        AxisX_P = false,
                        AxisX_N = false,
                        AxisZ_P = false,
                        AxisZ_N = false,
                    }
                );
            // Set for lines that were there already too, as the fitting may be in another
            // compartment by now.
            lines.Within = Compartments.Of(product, fitting.Get<ObjectProperties>()?.aksesuarinBulunduguCollider);
            lines.Enabled = true;
        }
        lengths.Clear();
        touch.Measurements.Measure(lengths);
        picture.Show(camera, lengths);
    }
}
