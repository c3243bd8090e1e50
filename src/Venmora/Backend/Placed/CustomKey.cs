namespace Venmora.Backend;

/// <summary>Finds the placed objects of one product in a set or a map; equal to records only, never to another key.</summary>
public class CustomKey
{
    public string? ProductCode { get; set; }

    public bool Equals(BaseRoomObject? other) => other is not null && other.ProductCode == ProductCode;

    public override bool Equals(object? other) => Equals(other as BaseRoomObject);

    public override int GetHashCode() => (ProductCode ?? "").GetHashCode();
}
