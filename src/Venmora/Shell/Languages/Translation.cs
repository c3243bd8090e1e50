using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>The texts of the language packs and the language in use.</summary>
public sealed class Translation : Component
{
    static Translation? instance;

    readonly ContentList<LanguagePack> packs = new("Translation.txt", "Translation") { NeverEmpty = true };

    /// <summary>Raised when packs have arrived or another language was chosen: whoever shows texts writes them anew.</summary>
    public static event Action? Changed;

    public static Translation? TranslationInstance => instance.OrNone();

    /// <summary>The code of the language in use; empty until one is known.</summary>
    public string CurrentLanguage { get; private set; } = "";

    /// <summary>Absent when no pack has the language in use.</summary>
    public LanguagePack? CurrentTranslationList { get; private set; }

    /// <summary>In the order of their file.</summary>
    public IReadOnlyList<LanguagePack> TranslationFieldList => packs.Items ?? [];

    /// <summary>Whether the packs are still under way.</summary>
    public bool Loading { get; private set; }

    protected override void OnCreated()
    {
        if (!Object.World!.KeepOnly(this, ref instance))
            return;
        Use(PreferenceStore.GetString("Language") ?? "");
        Load();
    }

    /// <summary>Empty when the language has no such text.</summary>
    public string Translate(int ID) =>
        CurrentTranslationList?.LanguageFields is { } texts && ID >= 0 && ID < texts.Count ? MirrorText(texts[ID] ?? "") : "";

    /// <summary>Text is ordered and shaped where it is drawn, so it stays as it is.</summary>
    public static string MirrorText(string text) => text;

    /// <summary>Takes another language for everything that shows texts, and remembers it.</summary>
    public static void Choose(string language)
    {
        PreferenceStore.SetString("Language", language);
        PreferenceStore.Flush();
        if (TranslationInstance is { } translation)
            translation.Use(language);
        else
            Tell();
    }

    /// <summary>A text that fails leaves the others their new language.</summary>
    static void Tell()
    {
        foreach (var listener in Changed?.GetInvocationList() ?? [])
        {
            try
            {
                ((Action)listener)();
            }
            catch (Exception error)
            {
                Log.Error($"{listener.Target} (language)", error);
            }
        }
    }

    /// <summary>Asks for the packs again, as after a time without a connection.</summary>
    public void Load()
    {
        if (!Loading)
            Run(LoadPacks());
    }

    void Use(string language)
    {
        CurrentLanguage = language;
        CurrentTranslationList = PackOf(language);
        Region.Follow(language);
        Object.World!.Interface.Mirrored = CurrentTranslationList is { AlignToRight: true };
        Tell();
    }

    LanguagePack? PackOf(string language) => TranslationFieldList.FirstOrDefault(pack => pack.LanguageId == language);

    IEnumerator LoadPacks()
    {
        Loading = true;
        yield return packs.Load();
        Loading = false;
        if (TranslationFieldList.Count > 0)
            Use(PreferenceStore.GetString("Language") ?? "");
    }
}
