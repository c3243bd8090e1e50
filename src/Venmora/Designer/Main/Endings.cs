namespace Venmora.Designer;

/// <summary>What Escape ends, the first of these first. Menus, questions and fields come before all of them.</summary>
public enum Ending
{
    Configurator,
    Carried,
    Mode,
    Drawer,
    Selection,
}

/// <summary>Ends one thing with each press of Escape.</summary>
public sealed class Endings
{
    readonly List<(Ending Kind, Func<bool> End)> ways = [];

    /// <param name="end">Returns whether there was something to end.</param>
    public void Add(Ending kind, Func<bool> end)
    {
        var after = ways.FindLastIndex(way => way.Kind <= kind);
        ways.Insert(after + 1, (kind, end));
    }

    /// <summary>False when there was nothing left.</summary>
    public bool EndOne() => ways.Exists(way => way.End());
}
