namespace Venmora.SignInKit;

/// <summary>
/// Finds nodes by type, by field, and by what stands below them. Where nothing is found, most answer with nothing, not with an empty list.
/// </summary>
public sealed partial class CML
{
    public bool ContainsANodeOfType(string type) => GetFirstNodeOfTypei(type) >= 0;

    public int GetFirstNodeOfTypei(string type) => Elements.FindIndex(node => node.data_type == type);

    public int GetLastNodeOfTypei(string type) => Elements.FindLastIndex(node => node.data_type == type);

    public cmlData? GetFirstNodeOfType(string type) => this[GetFirstNodeOfTypei(type)];

    public cmlData? GetLastNodeOfType(string type) => this[GetLastNodeOfTypei(type)];

    public bool PositionAtFirstNodeOfType(string type)
    {
        if (GetFirstNodeOfType(type) is not { } found)
            return false;
        PositionAtNode(found.ID);
        return true;
    }

    /// <param name="stop">The first node of this type ends the search.</param>
    public List<int> AllNodesOfTypei(string type, int from = 0, string stop = "")
    {
        var found = new List<int>();
        for (var i = Math.Max(0, from); i < Count && (stop.Length == 0 || Elements[i].data_type != stop); i++)
            if (Elements[i].data_type == type)
                found.Add(i);
        return found;
    }

    public List<cmlData> AllNodesOfType(string type, int from = 0, string stop = "") => NodesAt(AllNodesOfTypei(type, from, stop))!;

    public List<int> AllDataOfTypei(string type, int from = 0, string stop = "") => AllNodesOfTypei(type, from, stop);

    public List<cmlData> AllDataOfType(string type, int from = 0, string stop = "") => AllNodesOfType(type, from, stop);

    /// <param name="value">Empty: any value.</param>
    public List<cmlData>? NodesWithField(string field, string value = "") =>
        Elements.FindAll(node => node.defined.TryGetValue(field, out var own) && (value.Length == 0 || own == value))
            is { Count: > 0 } found
            ? found
            : null;

    public cmlData? NodeWithField(string field, string value = "") => NodesWithField(field, value)?[0];

    public List<cmlData>? DataWithField(string field, string value = "") => NodesWithField(field, value);

    /// <summary>All up to the next node of the parent's type.</summary>
    /// <param name="parent">−1 is the current node.</param>
    public List<int>? AllChildNodesi(int parent = -1) => Below(parent, _ => true);

    public List<cmlData>? AllChildNodes(int parent = -1) => NodesAt(AllChildNodesi(parent));

    /// <summary>Those that have the type of the node right behind the parent.</summary>
    public List<int>? Childreni(int parent = -1)
    {
        var index = IndexOf(parent);
        if (!Holds(index) || this[index + 1] is not { } first || first.data_type == Elements[index].data_type)
            return null;
        return Below(index, node => node.data_type == first.data_type);
    }

    public List<cmlData>? Children(int parent = -1) => NodesAt(Childreni(parent));

    int IndexOf(int parent) => parent == -1 ? Node?.ID ?? -1 : parent;

    List<int>? Below(int parent, Predicate<cmlData> counts)
    {
        var index = IndexOf(parent);
        if (!Holds(index))
            return null;
        var found = new List<int>();
        for (var i = index + 1; i < Count && Elements[i].data_type != Elements[index].data_type; i++)
            if (counts(Elements[i]))
                found.Add(i);
        return found.Count > 0 ? found : null;
    }

    List<cmlData>? NodesAt(List<int>? places) => places?.ConvertAll(place => Elements[place]);
}
