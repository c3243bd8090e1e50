using Engine;

namespace Venmora.SignInKit;

/// <summary>Lets an ordinary button sign out of the site.</summary>
public sealed class LogoutRuntimeClick : Component
{
    protected override void OnFirstFrame() => Need<Button>().Clicked += () => Object.World!.Find<KVLoginGUI>("KVLogin")?.LogMeOut();
}
