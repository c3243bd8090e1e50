using System.Numerics;
using Engine;
using Venmora.Browsing;

namespace Venmora.Showroom;

/// <summary>A thing whose looks the visitor goes through one by one.</summary>
/// <param name="kind">Begins the names under which the choice is kept.</param>
public abstract class Changer(string kind) : Thing
{
    /// <summary>Says that there is a choice; 0 or nothing: the thing is as it was built.</summary>
    const int Marker = 3;

    public List<MeshRenderer> targetRenderers { get; set; } = [];

    /// <summary>Of each renderer's materials the one that changes.</summary>
    public int materialIndex { get; set; }

    public override IEnumerable<Vector3> Places
    {
        get
        {
            var bounds = targetRenderers
                .Where(renderer => renderer.Exists())
                .Select(renderer => renderer.Mesh!.Bounds.Transformed(renderer.Object.ToWorld))
                .Aggregate(Bounds.None, (all, one) => all.With(one));
            if (bounds.IsNone)
                yield break;
            var (centre, reach) = (bounds.Centre, bounds.Size * 0.35f);
            foreach (
                var way in (Vector3[])
                    [
                        default,
                        new(0, 0, -1),
                        new(0, 0, 1),
                        new(-1, 0, 0),
                        new(1, 0, 0),
                        new(-1, 0, -1),
                        new(1, 0, 1),
                        new(-1, 0, 1),
                        new(1, 0, -1),
                    ]
            )
                yield return centre + way * reach;
        }
    }

    public abstract int Count { get; }

    /// <summary>What the choice is called; empty for colours.</summary>
    public virtual string NameOf(int choice) => "";

    protected abstract void Show(MeshRenderer renderer, int choice);
    protected abstract bool Shows(Material material, int choice);

    /// <summary>The choice that is seen; −1 when it is none of them.</summary>
    public int Shown { get; private set; } = -1;

    bool Fits(MeshRenderer renderer) => renderer.Exists() && materialIndex >= 0 && materialIndex < renderer.SharedMaterials.Length;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (targetRenderers.Find(Fits) is { } first)
            Shown = Enumerable.Range(0, Count).FirstOrDefault(choice => Shows(first.SharedMaterials[materialIndex], choice), -1);
        if (Kept.GetInt($"{kind}First{ObjectID}") != 0)
            Show(Kept.GetInt($"{kind}{ObjectID}", -1));
    }

    // The room may have fewer choices than when one was kept.
    void Show(int choice)
    {
        if (choice < 0 || choice >= Count)
            return;
        foreach (var renderer in targetRenderers.Where(Fits))
            Show(renderer, choice);
        Shown = choice;
    }

    protected void Update(int choice)
    {
        if (choice < 0 || choice >= Count)
            return;
        Show(choice);
        Kept.Set($"{kind}{ObjectID}", choice);
        Kept.Set($"{kind}First{ObjectID}", Marker);
    }

    /// <summary>Goes on from what is seen, round and round.</summary>
    internal void Step(int by)
    {
        if (Count > 0)
            Update(
                Shown < 0
                    ? by > 0
                        ? 0
                        : Count - 1
                    : (Shown + by + Count) % Count
            );
    }

    /// <summary>Things are made of what the catalogue knows.</summary>
    protected static string TitleOf(string code) => ProductManagement.WithCode(code)?.Title ?? code;
}
