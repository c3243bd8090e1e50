namespace Engine;

/// <summary>A component that can have the keyboard.</summary>
public interface IFocusable
{
    /// <summary>Whether the keyboard stops here now.</summary>
    bool CanFocus { get; }

    void OnFocus(bool focused);

    /// <summary>Returns whether the key meant something here.</summary>
    bool OnKey(Key key, Input input);
}

/// <summary>A component that takes typed text.</summary>
public interface ITextTarget : IFocusable
{
    void OnText(string text);

    /// <summary>Text that is still being put together, as for accents and for other scripts.</summary>
    void OnComposition(string text);
}

/// <summary>
/// Fields that are filled in together: Enter in one of them presses the primary button in here. What Escape closes is a form as well.
/// </summary>
public sealed class InputForm : Component;

/// <summary>Something that Escape closes: what was opened last goes first.</summary>
public sealed class ClosesOnEscape : Component
{
    public required Action Close { get; init; }

    internal void CloseIt()
    {
        // A copy has lost its handler.
        try
        {
            Close?.Invoke();
        }
        catch (Exception error)
        {
            Log.Error(this, error);
        }
    }

    protected override void OnEnabled() => Object.World!.Interface.Opened(this);

    protected override void OnDisabled() => Object.World?.Interface.Closed(this);
}

/// <summary>A component that hears of keys which nothing further inside has used.</summary>
public interface IKeys
{
    /// <summary>Returns whether the key meant something here.</summary>
    bool OnKey(Key key, Input input);
}
