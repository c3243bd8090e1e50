using Engine;

namespace Venmora.Shell;

/// <summary>Sets how far the list beside it scrolls with each notch of the wheel.</summary>
public class AdjustScrollRectToStandalone : Component
{
    public float TouchSensitivity { get; init; } = 90;

    protected override void OnFirstFrame()
    {
        if (Get<ScrollView>() is { } list) (list.Sensitivity, list.Elastic) = (TouchSensitivity, true);
    }
}

/// <summary>The same: there is one kind of list.</summary>
public sealed class AdjustScrollRectExToStandalone : AdjustScrollRectToStandalone;
