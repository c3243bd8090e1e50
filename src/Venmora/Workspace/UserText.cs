using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>A label about the signed-in user; it follows the account and the language.</summary>
public sealed class UserText : Component
{
    public required LoginScript Login { get; init; }
    public required Func<string> Write { get; init; }

    protected override void OnEnabled()
    {
        Login.UserChanged += Refresh;
        Translation.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled()
    {
        Login.UserChanged -= Refresh;
        Translation.Changed -= Refresh;
    }

    void Refresh()
    {
        var text = Need<Text>();
        text.Content = Write();
        // An empty line takes no room.
        Object.Rect.Free = text.Content.Length == 0;
    }
}
