using Engine;

namespace Venmora.Shell;

/// <summary>Chooses the label that shows a field's text, by the direction in which the language is written.</summary>
public sealed class InputFieldRTLCheck : Component
{
    public required Text LTRTextField { get; init; }
    public required Text RTLTextField { get; init; }

    /// <summary>The one in use.</summary>
    public Text? TextField { get; private set; }

    protected override void OnEnabled()
    {
        if (Translation.TranslationInstance is not { } translation) return;
        var rightToLeft = translation.CurrentTranslationList is { AlignToRight: true };
        TextField = rightToLeft ? RTLTextField : LTRTextField;
        (RTLTextField.Object.Shown, LTRTextField.Object.Shown) = (rightToLeft, !rightToLeft);
    }
}
