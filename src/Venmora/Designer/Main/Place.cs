using Engine;

namespace Venmora.Designer;

/// <summary>A place of the window that holds one thing at a time: what opens takes it over, and gives it back when it ends.</summary>
public sealed class Place
{
    sealed record Entry(SceneObject Panel, Action? End, SceneObject? FocusBefore);

    readonly List<Entry> open = [];

    public Place(string name, params Component[] components) => Object = new SceneObject(name, components).Hidden();

    public SceneObject Object { get; }

    /// <summary>What stands here now.</summary>
    public SceneObject? Content => open.Count > 0 ? open[^1].Panel : null;

    /// <summary>Something else stands here.</summary>
    public event Action? Changed;

    /// <summary>Puts a panel here.</summary>
    /// <param name="end">What Escape does. A panel without it stays, and lies below those of tasks.</param>
    public void Open(SceneObject panel, Action? end = null)
    {
        if (Content == panel)
            return;
        open.RemoveAll(entry => entry.Panel == panel);
        var at = end is not null ? open.Count : open.FindLastIndex(entry => entry.End is null) + 1;
        open.Insert(at, new Entry(panel, end, Object.World?.Interface.Focus));
        if (panel.Parent != Object)
            Object.Children.Add(panel);
        Show();
    }

    public void Close(SceneObject panel)
    {
        var at = open.FindIndex(entry => entry.Panel == panel);
        if (at < 0)
            return;
        var before = open[at].FocusBefore;
        open.RemoveAt(at);
        var ui = Object.World?.Interface;
        // Who has clicked into the room since has left the keyboard there.
        var held = ui?.Focus is { } focus && Interface.LiesIn(focus, panel);
        Show();
        if (held && ui is not null && before is { ShownInTree: true })
            ui.Focus = before;
    }

    public bool Has(SceneObject panel) => open.Exists(entry => entry.Panel == panel);

    /// <summary>Ends the task that stands here; false when there is none.</summary>
    internal bool EndTask()
    {
        if (open.Count == 0 || open[^1].End is not { } end)
            return false;
        end();
        return true;
    }

    void Show()
    {
        foreach (var panel in Object.Children)
            panel.Shown = panel == Content;
        Object.Shown = Content is not null;
        Changed?.Invoke();
    }
}
