using System.Collections;

namespace Venmora.SignInKit;

/// <summary>Goes through the nodes of a document, those that are added meanwhile included.</summary>
public sealed class cmlI(List<cmlData> nodes) : IEnumerator<cmlData>
{
    int position = -1;

    public cmlData Current => nodes[position];
    object IEnumerator.Current => Current;

    public bool MoveNext() => ++position < nodes.Count;

    public void Reset() => position = -1;

    public void Dispose() { }
}
