using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The definitions of the filters, fetched when the program starts.</summary>
public sealed class FiltrationManagement : Component
{
    static FiltrationManagement? instance;

    readonly ContentList<Filtration> definitions = new("Filtration_Imaged.txt", "Filtration_Imaged");
    Routine? loading;

    public static FiltrationManagement? Instance => instance.OrNone();

    /// <summary>Absent until they have arrived.</summary>
    public List<Filtration>? Filtration => definitions.Items;

    protected override void OnCreated()
    {
        if (Object.World!.KeepOnly(this, ref instance))
            Ask();
    }

    public IEnumerator GetFiltration() => definitions.Load();

    /// <summary>For whoever needs them: waits while they are on their way, and asks again when they did not arrive.</summary>
    public Routine Ask() => loading is { Done: false } || Filtration is not null ? loading! : loading = Run(GetFiltration());

    /// <summary>The groups for a surface of a showroom, in the language in use.</summary>
    public static IEnumerable<FiltrationCategory> GroupsInScene() =>
        Groups(set => set.LangId == Texts.Language).Where(group => group.IncludedInScene);

    /// <summary>The groups that a category offers, in the order of their file.</summary>
    public static IEnumerable<FiltrationCategory> GroupsOf(int category) => Groups(set => set.CategoryID?.Contains(category) ?? false);

    /// <summary>Nobody opens a filter that does not say what it is for.</summary>
    static IEnumerable<FiltrationCategory> Groups(Func<Filtration, bool> wanted) =>
        (Instance?.Filtration ?? [])
            .Where(wanted)
            .SelectMany(set => set.FiltrationCategories ?? [])
            .Where(group => !string.IsNullOrEmpty(group.FiltrationName));
}
