using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>The state of a wall, kept as JSON in its record's text.</summary>
public class ObjectText_RoomWall
{
    /// <summary>Channels of the paint's colour from 0 to 255; a wall is painted only when all three are given.</summary>
    public string WClrR { get; set; } = "";
    public string WClrG { get; set; } = "";
    public string WClrB { get; set; } = "";

    /// <summary>Server path of the picture on the wall, or its file's path in the local project folder.</summary>
    public string WImgFileServerId { get; set; } = "";

    public bool WImgBgMode { get; set; }
    public string NormalMapName { get; set; } = "";

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public TextureLay? Lay { get; set; }

    /// <summary>The height in centimetres, where the record's whole ones do not tell all of it.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public decimal? Height { get; set; }
}
