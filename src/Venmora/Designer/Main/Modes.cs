using Engine;

namespace Venmora.Designer;

/// <summary>Something that the pointer does in place of looking around and choosing.</summary>
public sealed class Mode
{
    public required Action Begun { get; init; }
    public required Action Ended { get; init; }

    /// <summary>Says in the lower bar what to do, beside the button that ends the mode.</summary>
    public required SceneObject Bar { get; init; }

    /// <summary>The button that begins it, marked meanwhile.</summary>
    public Button? Tool { get; init; }

    /// <summary>What a click in the room does meanwhile.</summary>
    public Action<TapGesture>? Clicked { get; init; }

    /// <summary>How the pointer looks over the room.</summary>
    public CursorShape Pointer { get; set; }

    /// <summary>The user may look at the room from elsewhere without ending it.</summary>
    public bool LooksAround { get; init; }

    /// <summary>The selected product's tools serve meanwhile, too.</summary>
    public bool WithTools { get; init; }

    /// <summary>What the user does in it is no step: to take one back would hit what was done before.</summary>
    public bool WithoutSteps { get; init; }

    /// <summary>What the user does in it becomes a step when it ends: whoever saves, leaves or takes a step back ends it first.</summary>
    public bool EndsInStep { get; init; }

    /// <summary>Of no use meanwhile.</summary>
    public IReadOnlyList<SceneObject> Hides { get; init; } = [];
}

/// <summary>One mode at a time: beginning one ends the other.</summary>
public sealed class Modes(Place lowerBar)
{
    /// <summary>Where the room is narrower, words and tools together leave hardly any floor to click.</summary>
    const float Narrow = 480;

    readonly List<SceneObject> hidden = [];

    public Mode? Current { get; private set; }

    /// <summary>In a narrow room these make way while a click there is awaited.</summary>
    public IReadOnlyList<SceneObject> MakingWay { get; set; } = [];

    public event Action? Changed;

    public void Begin(Mode mode)
    {
        if (Current == mode)
            return;
        End();
        Current = mode;
        var narrow = lowerBar.Object.Parent?.Rect.Size.X < Narrow;
        hidden.AddRange((mode.Clicked is not null && narrow ? mode.Hides.Union(MakingWay) : mode.Hides).Where(item => item.Shown));
        foreach (var item in hidden)
            item.Shown = false;
        if (mode.Tool is { } tool)
            tool.Active = true;
        lowerBar.Open(mode.Bar);
        mode.Begun();
        Changed?.Invoke();
    }

    /// <summary>Ends the mode that holds; false when there is none.</summary>
    public bool End()
    {
        if (Current is not { } mode)
            return false;
        Current = null;
        lowerBar.Close(mode.Bar);
        if (mode.Tool is { } tool)
            tool.Active = false;
        foreach (var item in hidden)
            item.Shown = true;
        hidden.Clear();
        mode.Ended();
        Changed?.Invoke();
        return true;
    }

    /// <summary>The room is about to be seen from elsewhere, which some modes don't outlast.</summary>
    public void LookElsewhere()
    {
        if (Current is { LooksAround: false })
            End();
    }

    public void FinishStep()
    {
        if (Current is { EndsInStep: true })
            End();
    }

    public void Toggle(Mode mode)
    {
        if (Current == mode)
            End();
        else
            Begin(mode);
    }
}
