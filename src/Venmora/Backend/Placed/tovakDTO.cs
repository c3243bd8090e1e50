namespace Venmora.Backend;

/// <summary>The state of a placed object, kept as JSON in its record's text.</summary>
public class tovakDTO
{
    /// <summary>"UpperKitchenObject", "UnderKitchenObject" or empty: the kitchen run that the object stands in, not a door.</summary>
    public string doorName { get; set; } = "";

    public bool isDoorOpen { get; set; }

    /// <summary>The version of the product's package.</summary>
    public string aksBulColl { get; set; } = "";

    /// <summary>The object's three sizes, joined by "|".</summary>
    public string olcu { get; set; } = "";

    public void SetSizes(float x, float y, float z) => olcu = $"{Numbers.Write(x)}|{Numbers.Write(y)}|{Numbers.Write(z)}";

    /// <summary>False when the text does not hold three numbers.</summary>
    public bool TryGetSizes(out float x, out float y, out float z)
    {
        x = y = z = 0;
        var sizes = olcu.Split('|');
        return sizes.Length == 3
            && Numbers.TryRead(sizes[0], out x) && Numbers.TryRead(sizes[1], out y) && Numbers.TryRead(sizes[2], out z);
    }
}
