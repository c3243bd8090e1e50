/*
 * Keeps the nodes in order and moves the current one among them. Put is the way in for AddNode and
 * InsertNode, while CopyNode and Join append copies. Inserting and removing shift the later
 * places, so both call Renumber afterwards. The Position methods end in PositionAt, which leaves
 * Node alone and answers false when the place does not exist. Adding at the end does not change
 * Node.
 */
namespace Venmora.SignInKit;

/// <summary>The list of nodes and the current one. Each node's id is its place in the list.</summary>
public sealed partial class CML
{
    public int Count => Elements.Count;
    public cmlData? First => this[0];
    public cmlData? Last => this[Count - 1];
    public cmlData? this[int index] => Holds(index) ? Elements[index] : null;

    bool Holds(int index) => index >= 0 && index < Count;

    /// <param name="fields">As <see cref="cmlData.ProcessCombinedFields"/> takes them.</param>
    public bool AddNode(string type, string fields = "") => type.Length > 0 && Put(Count, type, fields);

    /// <summary>In front of the current node.</summary>
    public bool InsertNode(string type, string fields = "") => Node is null ? AddNode(type, fields) : InsertNode(Node.ID, type, fields);

    public bool InsertNode(int index, string type, string fields = "")
    {
        if (Count == 0)
            return AddNode(type, fields);
        if (type.Length == 0 || !Holds(index) && index != Count)
            return false;
        Put(index, type, fields);
        Node = Elements[index];
        // Put has given the new node its own id, so only those pushed back by one need another.
        Renumber(index + 1);
        return true;
    }

    bool Put(int index, string type, string fields)
    {
        var node = new cmlData(index) { data_type = type };
        node.ProcessCombinedFields(fields);
        Elements.Insert(index, node);
        return true;
    }

    void Renumber(int from)
    {
        for (var i = from; i < Count; i++)
            Elements[i].ID = i;
    }

    public bool CopyNode(cmlData node)
    {
        // The copy's id is its new place at the end, so the source's id is skipped.
        var copy = new cmlData(Count) { data_type = node.data_type };
        foreach (var (name, value) in node.defined)
            if (name != "id")
                copy.Set(name, value);
        copy.data.AddRange(node.data);
        Elements.Add(copy);
        return true;
    }

    public bool Join(CML? other, CMLCopyMode mode)
    {
        if (other is null || other.Count == 0)
            return false;
        // The array is a snapshot, which lets a document be joined to itself. Count grows with
        // each copy: joined to three nodes, the first gets "3" and the next "4" under new_id.
        foreach (var node in other.Elements.ToArray())
            Elements.Add(node.Copy(mode, $"{Count}"));
        return true;
    }

    public bool RemoveNode(int index)
    {
        if (!Holds(index))
            return false;
        // Chosen before the removal, while the neighbours still have their old places: the next
        // node, else the one before. Removing the only node leaves null.
        if (Elements[index] == Node)
            Node = this[index + 1] ?? this[index - 1];
        Elements.RemoveAt(index);
        Renumber(index);
        return true;
    }

    public bool RemoveCurrentNode() => Node is not null && RemoveNode(Node.ID);

    public bool PositionAtFirstNode() => PositionAt(0);

    public bool PositionAtLastNode() => PositionAt(Count - 1);

    public bool PositionAtNextNode() => Node is not null && PositionAtNode(Node.ID + 1);

    public bool PositionAtPreviousNode() => Node is not null && PositionAtNode(Node.ID - 1);

    public bool PositionAtNode(int id, int offset = 0)
    {
        if (!Holds(id + offset))
            return false;
        // After a Join that kept old ids, a place can hold another id. Then the search from the
        // offset decides.
        return PositionAt(Elements[id + offset].ID == id ? id + offset : FindNodeByID(id, offset));
    }

    public bool PositionAtID(int id) => id >= 0 && PositionAt(FindNodeByID(id));

    bool PositionAt(int index)
    {
        if (!Holds(index))
            return false;
        Node = Elements[index];
        return true;
    }

    /// <summary>−1 when no node at or after the offset has the id.</summary>
    public int FindNodeByID(int id, int offset = 0) => offset > Count ? -1 : Elements.FindIndex(Math.Max(0, offset), node => node.ID == id);
}
