using Engine;

namespace Venmora.Shell;

/// <summary>Hands a button's click to whoever wants it at the time.</summary>
public sealed class DelegateHandler : Component
{
    public delegate void OnButtonClickDelegate();

    public static OnButtonClickDelegate? buttonClickDelegate { get; set; }

    public void OnButtonClick() => buttonClickDelegate?.Invoke();
}
