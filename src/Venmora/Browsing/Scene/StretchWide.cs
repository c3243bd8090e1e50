using Engine;

namespace Venmora.Browsing;

/// <summary>Makes an item of a list as wide as the view in which the list is seen.</summary>
public sealed class StretchWide(LayoutRect view) : Component
{
    protected override void OnEnabled()
    {
        view.SizeChanged += AdjustContFlana;
        AdjustContFlana();
    }

    protected override void OnDisabled() => view.SizeChanged -= AdjustContFlana;

    public void AdjustContFlana() => Object.Rect.Width = view.Size.X;
}
