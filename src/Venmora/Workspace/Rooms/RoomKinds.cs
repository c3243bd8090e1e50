using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The kinds of rooms that the backend knows by number.</summary>
static class RoomKinds
{
    public static readonly (string Value, string Turkish, string English)[] All =
    [
        ("1", "Salon", "Living room"),
        ("2", "Oturma odası", "Sitting room"),
        ("3", "Çocuk odası", "Child's room"),
        ("4", "Yatak odası", "Bedroom"),
        ("5", "Mutfak", "Kitchen"),
    ];

    /// <summary>A kind in words; empty for one that nobody knows.</summary>
    public static string NameOf(int type) => type < 1 || type > All.Length ? "" : Texts.Of(All[type - 1].Turkish, All[type - 1].English);

    /// <summary>The kind of a room in words; empty where the room's own name says it already.</summary>
    public static string NameOf(CustomerRoomDTO room)
    {
        var name = NameOf(room.RoomTypeId);
        return string.Equals(name, room.Description, StringComparison.CurrentCultureIgnoreCase) ? "" : name;
    }
}
