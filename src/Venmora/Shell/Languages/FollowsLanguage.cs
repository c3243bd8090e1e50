using Engine;

namespace Venmora.Shell;

/// <summary>Arranges something whenever it comes on the screen, and for each other language.</summary>
sealed class FollowsLanguage(Action arrange) : Component
{
    protected override void OnEnabled()
    {
        Translation.Changed += arrange;
        arrange();
    }

    protected override void OnDisabled() => Translation.Changed -= arrange;
}
