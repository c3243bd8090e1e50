using System.Globalization;

namespace Venmora.Products;

public partial class ObjectProperties
{
    /// <summary>What the package of a product on a wall says where others have the backend's id.</summary>
    const string StoredOnWall = "1";

    /// <summary>
    /// The backend's id of the placed product; 0 until it has one. Products on walls keep it where others have their web link.
    /// </summary>
    public int StoredId
    {
        get => int.TryParse(this is OnWall ? URL1 : turu, NumberStyles.None, CultureInfo.InvariantCulture, out var id) ? id : 0;
        set
        {
            var text = value > 0 ? value.ToString(CultureInfo.InvariantCulture) : "";
            if (this is not OnWall)
                turu = text;
            else if (value > 0)
                (turu, URL1) = (StoredOnWall, text);
        }
    }

    bool KeepsIdInLink => this is OnWall && StoredId > 0;
}
