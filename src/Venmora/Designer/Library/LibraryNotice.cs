using Engine;

namespace Venmora.Designer;

/// <summary>Says in place of cards why there are none, and offers what helps.</summary>
public sealed record LibraryNotice(string Icon, string Title, string Line = "", SceneObject? Action = null);
