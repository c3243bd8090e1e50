using System.ComponentModel;
using System.Numerics;
using Newtonsoft.Json;
using Venmora.Products;

namespace Venmora.Backend;

/// <summary>How a texture lies on a surface. Stored only where it is not simply as the texture's package has it.</summary>
public class TextureLay
{
    /// <summary>How often it is repeated where its true size would show it once.</summary>
    [DefaultValue(1f), JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float Tiling { get; set; } = 1;

    /// <summary>By which share of itself it is shifted.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float OffsetX { get; set; }

    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public float OffsetY { get; set; }

    /// <summary>By how many quarters it is turned.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int Turns { get; set; }

    /// <summary>It is seen in the photo behind the room.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public bool BeforePhoto { get; set; }

    /// <summary>Nothing when there is nothing to store.</summary>
    public static TextureLay? Of(MaterialChanged mark) =>
        (mark.Tiling, mark.Offset, mark.QuarterTurns, mark.BeforePhoto) == (1, Vector2.Zero, 0, false)
            ? null
            : new()
            {
                Tiling = mark.Tiling,
                OffsetX = mark.Offset.X,
                OffsetY = mark.Offset.Y,
                Turns = mark.QuarterTurns,
                BeforePhoto = mark.BeforePhoto,
            };

    // A picture is turned quarter by quarter, and whoever wrote the record may have asked for millions.
    public void Give(MaterialChanged mark) =>
        (mark.Tiling, mark.Offset, mark.QuarterTurns, mark.BeforePhoto) = (Tiling, new Vector2(OffsetX, OffsetY), Turns & 3, BeforePhoto);
}

/// <summary>The same for a part of an object, beside the record of its texture.</summary>
public class PartTexture : TextureLay
{
    public PartTexture() { }

    public PartTexture(TextureLay? lay)
    {
        if (lay is not null)
            (Tiling, OffsetX, OffsetY, Turns, BeforePhoto) = (lay.Tiling, lay.OffsetX, lay.OffsetY, lay.Turns, lay.BeforePhoto);
    }

    /// <summary>The place of that record in the object's list.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int Record { get; set; }

    /// <summary>Which part it is, among those whose names and parents' names are equal.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int Twin { get; set; }
}
