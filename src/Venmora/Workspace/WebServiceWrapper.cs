using Engine;

namespace Venmora.Workspace;

/// <summary>Changes the workspace's pictures, and forwards buttons to <see cref="ProjectOperations"/>.</summary>
public sealed partial class WebServiceWrapper : Component;
