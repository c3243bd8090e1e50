/*
 * Eases each frame's real duration into a running mean, a tenth of the difference at a time, and
 * writes it out only while the project has the display switched on.
 */
using System.Globalization;
using Engine;
using Venmora.Browsing;

namespace Venmora.Shell;

/// <summary>Shows on the text beside it how long frames take.</summary>
public sealed class FPSDisplay : Component, IUpdate
{
    public Text text => Need<Text>();

    /// <summary>In seconds, smoothed.</summary>
    public float deltaTime { get; private set; }

    void IUpdate.Update()
    {
        var active = ProjectManagement.projectInstance is { FPSDisplayActive: true };
        text.Catches = active;
        // The mean starts at zero, so a steady 16 ms reads 1.6 after one frame and 3.0 after two.
        if (active)
            deltaTime += (Object.World!.Clock.RealDelta - deltaTime) * 0.1f;
        text.Content = active
            ? string.Format(CultureInfo.InvariantCulture, "{0:0.0} ms ({1:0.} fps)", deltaTime * 1000, 1 / deltaTime)
            : "";
    }
}
