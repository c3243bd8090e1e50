using Engine;

namespace Venmora;

/// <summary>Operations on one kind of record. All that they read and write is the session beside them.</summary>
public abstract class RepositoryFacet : Component
{
    public Repository Repository => field ??= Need<Repository>();
}
