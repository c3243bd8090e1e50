namespace Venmora.Workspace;

/// <summary>The workspace's requests about projects, customers and accounts. Whoever starts one runs it as a routine.</summary>
public static partial class ProjectOperations;
