using LocalServer.Storage;

namespace LocalServer.Records;

/// <summary>A room that anybody can open as a start, made from a design.</summary>
class Showcase : Audited, IRecord
{
    public int Id { get; set; }
    public int SceneType { get; set; }
    public int RoomTypeId { get; set; }
    public string? Title { get; set; }
    public string? Notes { get; set; }

    /// <summary>The demo's own are known in both languages.</summary>
    public string? EnglishTitle { get; set; }
    public string? EnglishNotes { get; set; }
    public string? FloorTextureCode { get; set; }
    public string? CeilingTextureCode { get; set; }
    public string? ImageUrl { get; set; }
    public List<ShowcaseImage> SceneImages { get; set; } = [];
    public List<ShowcaseProduct> SceneProducts { get; set; } = [];
    public List<ShowcaseWall> SceneWalls { get; set; } = [];

    /// <summary>How the textures of floor and ceiling lie, and the members of sets, as the design has them.</summary>
    public List<PlacedObject> SceneSurfaces { get; set; } = [];

    object IRecord.Key => Id;
    object? IRecord.Owner => null;
}

record ShowcaseImage(
    int Id,
    int SceneId,
    string? ImageUrl,
    double PositionX,
    double PositionY,
    double PositionZ,
    double RotateX,
    double RotateY,
    double RotateZ,
    double FieldOfView = 0
);

/// <param name="Placed">The product as the design has it. The other members cannot tell what was chosen for it, nor which product it lies
/// in.</param>
record ShowcaseProduct(
    int Id,
    int SceneId,
    int ProductId,
    string? ProductCode,
    string? ProductUrl,
    string? ProductTitle,
    int ObjectType,
    string? ClientObjectId,
    int PositionX,
    int PositionY,
    int PositionZ,
    int RotationX,
    int RotationY,
    int RotationZ,
    int RotationW,
    int ScaleX,
    int ScaleY,
    int ScaleZ,
    List<ShowcaseTexture> SceneProductTextures,
    PlacedObject Placed
);

record ShowcaseTexture(int Id, int? SceneProductId, string ElementName, string MaterialAddress);

record ShowcaseWall(
    int Id,
    int SceneId,
    int DisplayOrder,
    int Width,
    int Height,
    string? Notes,
    string? TextureCode,
    int PositionX,
    int PositionY,
    int PositionZ,
    string? ObjectText
);
