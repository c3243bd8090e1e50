using Engine;

namespace Venmora.Showroom;

/// <summary>Says for which category of materials a button of the panel stands.</summary>
public sealed class CategoryInfo : Component
{
    public string CategoryId { get; set; } = "";
}
