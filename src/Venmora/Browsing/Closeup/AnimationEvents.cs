/*
 * Shows and hides the objects tied to a panel, and gives touch back to the gestures once a product
 * info panel has gone. The upright and the other layout differ only in which panel of ProductScene
 * they close before both run the same ending.
 */
using Engine;

namespace Venmora.Browsing;

/// <summary>What panels call when they have come or gone.</summary>
public sealed class AnimationEvents : Component
{
    public SceneObject? targetObject { get; set; }
    public List<SceneObject> targetObjects { get; } = [];

    ProductScene? Products => Object.World!.Find<ProductScene>("Canvas");

    public void EnableTargetObject() => targetObject?.Shown = true;
    public void EnableProductInfoTargetObject() => EnableTargetObject();
    public void EnableProductInfoTargetObjectPortrait() => EnableTargetObject();

    public void DisableTargetObject()
    {
        targetObject?.Shown = false;
        foreach (var other in targetObjects) other.Shown = false;
    }

    public void DisableProductInfoTargetObject()
    {
        // Closes only a panel that still counts as open, because the call is named for both
        // directions and could otherwise open a closed one.
        if (Products is { InfoPanelOpened: true } scene) scene.OpenCloseInfoPanel();
        End();
    }

    public void DisableProductInfoTargetObjectPortrait()
    {
        if (Products is { PortraitInfoPanelOpened: true } scene) scene.OpenCloseInfoPanelPortrait();
        End();
    }

    void End()
    {
        targetObject?.Shown = false;
        foreach (var gestures in Object.World!.All<GestureManager>()) gestures.TouchEnabled = true;
    }
}
