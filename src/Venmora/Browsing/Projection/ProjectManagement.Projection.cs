namespace Venmora.Browsing;

/// <summary>Whether products can be shown on a showroom's wall.</summary>
public sealed partial class ProjectManagement
{
    /// <summary>A PC in this network shows products.</summary>
    public bool isProjectionSystemActive { get; set; }

    public bool isConnectedToProjection { get; set; }

    /// <summary>There is such a PC, or there was one.</summary>
    public bool MayProject => isProjectionSystemActive || ProjectionAddress.Known.Length > 0;
}
