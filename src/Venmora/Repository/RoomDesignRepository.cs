namespace Venmora;

/// <summary>The designs of the open project's rooms.</summary>
public sealed partial class RoomDesignRepository : RepositoryFacet;
