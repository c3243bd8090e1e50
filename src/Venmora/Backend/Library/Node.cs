using Newtonsoft.Json;
using Venmora.Products;

namespace Venmora.Backend;

/// <summary>A category or a texture of the texture library.</summary>
public class Node
{
    /// <summary>Key among its siblings; a category's Turkish label.</summary>
    public string? ID { get; set; }

    public string? Name { get; set; }
    public string? ID_EN { get; set; }
    public string? Name_EN { get; set; }
    public string? ChardCode { get; set; }

    /// <summary>"category", "subcategory" or "textureItem".</summary>
    public string? Type { get; set; }

    public string? parent { get; set; }
    public string? PreviewURL { get; set; }

    /// <summary>The texture's code, which walls, floors and placed objects store; it names the package too.</summary>
    public string? ObjectURL { get; set; }

    public int Version { get; set; }

    /// <summary>The price group that a product gets with this texture, from 1 to 5.</summary>
    public int Category { get; set; }

    public DokuEnum Textures { get; set; }

    /// <summary>The card with which a catalogue's package describes the texture.</summary>
    [JsonIgnore]
    public TextureProperties? Card { get; set; }

    public string? DisplayName(string? language) => LibraryText.DisplayName(Name, Name_EN, language);
}

/// <summary>The kind of surface that takes a texture.</summary>
public enum DokuEnum
{
    Hepsi,
    Duvar,
    Zemin,
    Nesne,
    Kapi,
    Pencere,
}
