using Engine;

namespace Venmora.Shell;

/// <summary>Fills a label with a text of the language packs.</summary>
public sealed class TranslateText : Component
{
    public int ID { get; set; }

    /// <summary>How the label stands in languages that are read from left to right.</summary>
    public TextAlign DefaultAligment { get; private set; }

    protected override void OnCreated() => DefaultAligment = Get<Text>()?.Align ?? default;

    protected override void OnEnabled()
    {
        Translation.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => Translation.Changed -= Refresh;

    void Refresh()
    {
        if (Translation.TranslationInstance is not { } translation)
            return;
        Texts.Place(Object, translation.Translate(ID));
        if (Get<Text>() is not { } label)
            return;
        var turned = translation.CurrentTranslationList is { AlignToRight: true } && DefaultAligment == TextAlign.Left;
        label.Align = turned ? TextAlign.Start : DefaultAligment;
    }
}
