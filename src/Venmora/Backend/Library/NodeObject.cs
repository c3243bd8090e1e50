namespace Venmora.Backend;

/// <summary>A category or a product of the libraries of objects and of other objects.</summary>
public class NodeObject
{
    /// <summary>Key among its siblings: a category's Turkish label or a product's code.</summary>
    public string? ID { get; set; }

    public string? Name { get; set; }
    public string? ID_EN { get; set; }
    public string? Name_EN { get; set; }

    /// <summary>Added to the key when a sibling has the same one.</summary>
    public string? SecondID { get; set; }

    /// <summary>"category", "subcategory" or "item".</summary>
    public string? Type { get; set; }

    public string? parent { get; set; }
    public string? PreviewURL { get; set; }

    /// <summary>Name or full address of the product's package.</summary>
    public string? ObjectURL { get; set; }

    /// <summary>Wall objects: "0" doors and windows, "1" to "5" kinds of curtains; "1" on the floor: a body that takes accessories;
    /// "resim": a picture that turns with the camera.</summary>
    public string? Layer { get; set; }

    public bool PlaceToPoint { get; set; }
    public bool IncludeToProposal { get; set; }
    public bool TextureFilter { get; set; }
    public bool TextureFilterActivate { get; set; }
    public bool GroupedObject { get; set; }

    /// <summary>Codes of the textures that the product may take.</summary>
    public string? Textures { get; set; }

    public string? TextureField0 { get; set; }
    public string? TextureField1 { get; set; }
    public string? TextureField2 { get; set; }
    public string? TextureField3 { get; set; }
    public string? TextureField4 { get; set; }
    public string? TextureField5 { get; set; }

    /// <summary>The number of an <see cref="ObjectDirection"/>.</summary>
    public string? TextureField6 { get; set; }

    /// <summary>The number of an <see cref="ObjectType"/>.</summary>
    public string? TextureField7 { get; set; }

    public string? TextureField8 { get; set; }

    /// <summary>"C" or "E" for the under-cabinet run of a kitchen, "D" for its upper cabinets.</summary>
    public string? TextureField9 { get; set; }

    public List<string>? GroupedObjects { get; set; }
    public bool aksesuarYukariAsagiKisitlamaVarMi { get; set; }
    public float aksesuarMinY { get; set; }
    public float aksesuarMaxY { get; set; }
    public string? aksesuarDefaultGovdeTipiSelectionValue { get; set; }
    public int Order { get; set; }
    public int Version { get; set; }

    internal NodeObject Copy() => (NodeObject)MemberwiseClone();

    public string? DisplayName(string? language) => LibraryText.DisplayName(Name, Name_EN, language);

    public string[] AllowedTextures() => string.IsNullOrEmpty(Textures) ? [] : Textures.Replace(';', ',').Split(',');

    /// <summary>It belongs to a row of kitchen units: "C" and "E" stand, "D" hangs.</summary>
    public bool IsKitchenUnit() => TextureField9 is "C" or "D" or "E";

    public ObjectDirection Direction() => (ObjectDirection)LibraryText.Number(TextureField6);

    public ObjectType Kind() => (ObjectType)LibraryText.Number(TextureField7);
}

public enum ObjectDirection
{
    Middle,
    Left,
    Right,
    Corner,
}

public enum ObjectType
{
    CupboardCabinet,
    Drawer,
    EndingCorner,
    Corner,
    Sink,
    Stove,
    Fan,
    DishWasher,
    Fridge,
    WashingMachine,
}
