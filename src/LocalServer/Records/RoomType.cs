/*
 * Lists the fixed room types, from which ProjectCalls.WithRooms picks by a room's RoomTypeId.
 */
namespace LocalServer.Records;

sealed record RoomType(int Id, string Title, int DisplayOrder)
{
    public static readonly RoomType[] All =
    [
        new(1, "Salon", 1),
        new(2, "Oturma Odası", 2),
        new(3, "Çocuk Odası", 3),
        new(4, "Yatak Odası", 4),
        new(5, "Mutfak", 5),
    ];
}
