using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>
/// How screens get their texts. Most are written in Turkish and English: <c>Ui.Label("Title", "").Says("Projelerim", "My projects")</c>;
/// those of the language packs go by their number: <c>Ui.Label("Title", "").Says(124)</c>. Both follow when the language changes.
/// </summary>
public static class Texts
{
    /// <summary>
    /// For texts that are put together at run time. Their Arabic stands in a list; all other languages show the English one.
    /// </summary>
    public static string Of(string turkish, string english) =>
        InTurkish ? turkish
        : Language == "AR" ? ArabicTexts.Of(english)
        : english;

    /// <summary>A name that a backend or a library gives in Turkish or English, as a category's: the list may have its Arabic.</summary>
    public static string Known(string? name) => Language == "AR" && name is not null ? ArabicTexts.Known(name) : name ?? "";

    /// <summary>Mails are written in Turkish and English only.</summary>
    public static string InMail(string turkish, string english) => InTurkish ? turkish : english;

    /// <summary>A text of the language packs. Who has none of them has never had a connection, and reads that.</summary>
    public static string Of(int id) =>
        Translation.TranslationInstance?.Translate(id) is { Length: > 0 } text
            ? text
            : Of("Bağlantı yok. İnternete bağlanıp yeniden deneyin.", "No connection. Connect to the internet and try again.");

    /// <summary>A text of the language packs, and what it says where there are none.</summary>
    public static string Of(int id, string turkish, string english) =>
        Translation.TranslationInstance?.Translate(id) is { Length: > 0 } text ? text : Of(turkish, english);

    public static bool InTurkish => PreferenceStore.GetString("Language") is "TR" or null or "";

    /// <summary>The language's code. Until one is chosen, all is in Turkish.</summary>
    public static string Language => InTurkish ? "TR" : PreferenceStore.GetString("Language")!;

    /// <summary>Gives the element its words: a field its placeholder, a button its label, an icon button its explanation.</summary>
    public static SceneObject Says(this SceneObject item, string turkish, string english)
    {
        item.Add(new SpokenText { Turkish = turkish, English = english });
        return item;
    }

    public static SceneObject Says(this SceneObject item, int id)
    {
        Place(item, "").Add(new TranslateText { ID = id });
        return item;
    }

    public static SceneObject Says(this SceneObject item, int id, string turkish, string english)
    {
        item.Add(
            new SpokenText
            {
                Id = id,
                Turkish = turkish,
                English = english,
            }
        );
        return item;
    }

    /// <summary>Writes the text where the element shows words.</summary>
    internal static SceneObject Place(SceneObject item, string text)
    {
        if (item.Get<Tooltip>() is { } tip)
            tip.Text = text;
        if (item.Get<TextInput>() is { } input)
            input.Placeholder = text;
        else if (item.Get<Dropdown>() is { } list)
            list.Placeholder = text;
        else if (item.FirstBelow<Text>(hiddenToo: true) is { } label)
        {
            label.Content = text;
            return label.Object;
        }
        return item;
    }
}

/// <summary>Words in Turkish and English on the element that shows them.</summary>
public sealed class SpokenText : Component
{
    /// <summary>The number by which the language packs know them; −1 when they don't.</summary>
    public int Id { get; set; } = -1;

    public required string Turkish { get; set; }
    public required string English { get; set; }

    /// <summary>Says something else from now on.</summary>
    public void Change(int id, string turkish, string english)
    {
        (Id, Turkish, English) = (id, turkish, english);
        Refresh();
    }

    protected override void OnEnabled()
    {
        Translation.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => Translation.Changed -= Refresh;

    void Refresh() => Texts.Place(Object, Texts.Of(Id, Turkish, English));
}
