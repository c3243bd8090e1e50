using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>What the texture mail says about one texture. Absent lines are left out.</summary>
public sealed record MailedTexture
{
    /// <summary>The name of its picture, without an ending.</summary>
    public required string Picture { get; init; }

    public string? Fabric { get; init; }
    public string? Series { get; init; }
    public string? Name { get; init; }
    public string? Code { get; init; }
    public string? Colour { get; init; }
    public string? Composition { get; init; }
    public string? Weight { get; init; }

    /// <summary>The address of its product page.</summary>
    public string? Page { get; init; }

    /// <summary>What the library knows of a texture.</summary>
    public static MailedTexture Of(Node texture) => new()
    {
        Picture = texture.PreviewURL ?? texture.ObjectURL ?? "", Series = texture.ChardCode, Code = texture.ObjectURL, Name = texture.DisplayName(Texts.Language)
    };
}
