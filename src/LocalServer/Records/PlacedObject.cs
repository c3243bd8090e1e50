namespace LocalServer.Records;

/// <summary>An object that stands in a design: position in thousandths of a world unit, angles in thousandths of a degree.</summary>
record PlacedObject
{
    public int Id { get; set; }
    public int RoomDesignId { get; set; }
    public int ProductId { get; set; }
    public string? ProductCode { get; set; }
    public string? ProductTitle { get; set; }
    public string? ProductUrl { get; set; }
    public string? ProductUnit { get; set; }
    public string? ClientObjectId { get; set; }
    public string? TextureCode { get; set; }
    public int ObjectType { get; set; }
    public int ObjState { get; set; }
    public bool IsDirty { get; set; }
    public string? CreatorId { get; set; }
    public string? ObjectText { get; set; }

    public decimal Quantity { get; set; }
    public decimal Price { get; set; }
    public decimal SalesPrice { get; set; }
    public string? SalesType { get; set; }
    public decimal ExtendedPrice => Quantity * Price;

    public int PositionX { get; set; }
    public int PositionY { get; set; }
    public int PositionZ { get; set; }
    public int RotationX { get; set; }
    public int RotationY { get; set; }
    public int RotationZ { get; set; }
    public int RotationW { get; set; }
    public int ScaleX { get; set; }
    public int ScaleY { get; set; }
    public int ScaleZ { get; set; }

    public List<PartTexture>? CustomerRoomProductTextures { get; set; }
    public List<PropertyChoice>? CustomerRoomProductSelections { get; set; }
}
