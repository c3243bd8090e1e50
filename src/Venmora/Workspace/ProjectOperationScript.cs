using Engine;

namespace Venmora.Workspace;

/// <summary>Opens projects from the project list.</summary>
public sealed partial class ProjectOperationScript : Component;
