using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

/// <summary>
/// Asks for the previews of the project cards that can be seen, a few at a time. Those that were scrolled past wait until they are seen
/// again.
/// </summary>
public sealed class ProjectPreviews : Component, IUpdate
{
    const int AtOnce = 6;

    sealed record Wish(SceneObject Card, ProjectDTO Project, Action<ProjectPreview> Show);

    static readonly Dictionary<int, (DateTime? Changed, ProjectPreview Preview)> known = [];

    readonly List<Wish> wishes = [];
    readonly HashSet<Wish> underWay = [];

    /// <summary>The last known preview is shown at once, and where the project has changed since, a new one when it has arrived.</summary>
    public void Ask(SceneObject card, ProjectDTO project, Action<ProjectPreview> show)
    {
        if (known.TryGetValue(project.Id, out var before))
            show(before.Preview);
        if (!IsUpToDate(project))
            wishes.Add(new(card, project, show));
    }

    static bool IsUpToDate(ProjectDTO project) =>
        known.TryGetValue(project.Id, out var before) && before.Changed is not null && before.Changed == project.Changed;

    /// <summary>Whether a card that can be seen has no preview yet, or an old one.</summary>
    public bool AreComing => wishes.Exists(wish => wish.Card.Exists() && IsSeen(wish.Card));

    protected override void OnDisabled() => underWay.Clear();

    void IUpdate.Update()
    {
        if (wishes.Count == underWay.Count || underWay.Count == AtOnce)
            return;
        wishes.RemoveAll(wish => !wish.Card.Exists());
        while (underWay.Count < AtOnce && wishes.Find(wish => !underWay.Contains(wish) && IsSeen(wish.Card)) is { } next)
        {
            // Another page may have learnt it meanwhile.
            if (IsUpToDate(next.Project))
            {
                wishes.Remove(next);
                next.Show(known[next.Project.Id].Preview);
                continue;
            }
            underWay.Add(next);
            Run(Load(next));
        }
    }

    bool IsSeen(SceneObject card)
    {
        if (!card.ShownInTree)
            return false;
        var ui = Object.World!.Interface;
        var (corner, size) = ui.PlaceOf(card);
        return corner.Y + size.Y > 0 && corner.Y < ui.Size.Y;
    }

    IEnumerator Load(Wish wish)
    {
        var request = new ProjectRequest(wish.Project.Id).Request;
        yield return request;
        var reading = Task.Run(() => request.Failed ? null : ProjectPreview.Read(request));
        yield return reading;
        underWay.Remove(wish);
        wishes.Remove(wish);
        if (reading.Result is not { } preview)
            yield break;
        known[wish.Project.Id] = (wish.Project.Changed, preview);
        if (wish.Card.Exists())
            wish.Show(preview);
    }
}
