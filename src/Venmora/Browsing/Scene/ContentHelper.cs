using Engine;

namespace Venmora.Browsing;

/// <summary>Makes a list as long as what is shown in it.</summary>
public class ContentHelper : Component
{
    public bool Horizontal { get; init; }

    protected virtual Group Rows => new Column();

    protected override void OnCreated() => Object.Add(Horizontal ? new Row() : Rows);
}

/// <summary>The same for the list of online catalogues, whose lines are all of one size.</summary>
public sealed class OnlineCatalogContentHelper : ContentHelper
{
    protected override Group Rows => new Grid { Columns = 1, CellWidth = 164, CellHeight = 40 };
}
