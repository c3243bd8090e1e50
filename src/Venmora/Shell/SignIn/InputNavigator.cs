using Engine;

namespace Venmora.Shell;

/// <summary>Leads from one field to the next one below.</summary>
public sealed class InputNavigator : Component
{
    public void ChangeInputField()
    {
        var ui = Object.World!.Interface;
        if (ui.Focus is { } field && ui.Below(field) is { } next)
            ui.Focus = next;
    }
}
