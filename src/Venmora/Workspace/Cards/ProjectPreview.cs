using System.Numerics;
using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

/// <summary>What a project's card shows beside the project's summary.</summary>
public sealed record ProjectPreview(string? ImageUrl, IReadOnlyList<Vector2> Plan, int Rooms)
{
    // Designs are large, and their objects are of no use here: whatever is not named is passed over while reading.
    sealed record Contents(List<Room>? CustomerRooms);

    sealed record Room(List<RoomWallDTO>? CustomerRoomWalls, List<Design>? RoomDesigns);

    sealed record Design(string? ImageUrl);

    /// <summary>
    /// From the reply to a request for the whole project: what opens with it, its first room's first design. Absent when it cannot be read.
    /// </summary>
    public static ProjectPreview? Read(HttpRequest reply)
    {
        if (reply.Result<Contents>() is not { } project)
            return null;
        var first = project.CustomerRooms?.FirstOrDefault();
        return new(
            first?.RoomDesigns?.FirstOrDefault()?.ImageUrl is { Length: > 0 } picture ? picture : null,
            first?.CustomerRoomWalls.Corners() ?? [],
            project.CustomerRooms?.Count ?? 0
        );
    }

    /// <summary>Of a project on this device: the design that was saved last opens.</summary>
    public static ProjectPreview Of(ProjectDTO project) =>
        new(
            Repository.Current.LocalDesignList.IdIn(project.Id) is { } last ? Repository.Current.OwnPictures.CardOf(last) : null,
            project.CustomerRooms.Select(room => room.CustomerRoomWalls.Corners()).FirstOrDefault(corners => corners.Length > 2) ?? [],
            Repository.Current.LocalProjectDetailList.RoomsIn(project.Id)
        );
}
