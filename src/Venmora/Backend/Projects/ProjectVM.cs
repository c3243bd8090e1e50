/*
 * Adds an address title to ProjectDTO, and empties SelectedRooms on the object itself before
 * writing it.
 */
namespace Venmora.Backend;

/// <summary>The project that is open.</summary>
public class ProjectVM : ProjectDTO
{
    public string? AddressTitle { get; set; }

    public override string ToJSON()
    {
        SelectedRooms = [];
        return RecordJson.WritePlain(this);
    }
}
