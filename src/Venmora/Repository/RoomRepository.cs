namespace Venmora;

/// <summary>The rooms of the open project.</summary>
public sealed partial class RoomRepository : RepositoryFacet;
