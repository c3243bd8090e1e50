using Venmora.Browsing;

namespace Venmora.Showroom;

/// <summary>The card of another showroom, seen from within one.</summary>
public sealed class ScenePropertiesScene(SceneManagement.Scene scene) : SceneProperties(scene);
