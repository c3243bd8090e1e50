/*
 * Turns the walls of a built room into stored records and puts stored records back onto built
 * walls. Corner, wall and record belong together by index alone, so the records must come in the
 * order of the room's corners. What has no column of its own travels as JSON in the record's
 * ObjectText, which Write fills and both HeightOf and Restore read. UnsavedChanges also calls
 * Write, to compare the room with what is stored.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>The walls of the room as records, and back.</summary>
static class WallRecords
{
    /// <param name="known">The records that the walls were built from or saved as. A wall that is as its record says goes out as it came
    /// in.</param>
    public static List<RoomWallDTO> Write(Appartment room, int roomId, IReadOnlyList<RoomWallDTO>? known) =>
        [
            .. room.Corners.Select(
                (corner, i) =>
                {
                    // Without a known record at this index, the wall goes out with id 0, no notes
                    // and width 0.
                    var before = known?.ElementAtOrDefault(i);
                    var record = new RoomWallDTO
                    {
                        WallId = before?.WallId ?? 0,
                        CustomerRoomId = roomId,
                        DisplayOrder = i,
                        Notes = before?.Notes,
                        Width = before?.Width ?? 0,
                        Height = (int)MathF.Round(room.height * 100),
                    };
                    record.MapPosition(corner.X, corner.Y, corner.Z);
                    // The column holds whole centimetres, the state the tenths: 2.504 m gives 250
                    // and 250.4, while 2.5 m leaves the state's height null.
                    var exact = Math.Round((decimal)room.height * 100, 1);
                    var state = new ObjectText_RoomWall { Height = exact == record.Height ? null : exact };
                    if (room.GetWallByIndex(i).Get<MaterialChanged>() is { } mark)
                    {
                        record.TextureCode = mark.materialURL;
                        state.NormalMapName = mark.normalMapName ?? "";
                        if (mark is { colorStringRed: { } red, colorStringGreen: { } green, colorStringBlue: { } blue })
                            (state.WClrR, state.WClrG, state.WClrB) = (red, green, blue);
                        if (mark.materialURL == SurfacePicture.Code)
                            state.WImgFileServerId = mark.WallImagePath ?? "";
                        state.Lay = TextureLay.Of(mark);
                    }
                    record.ObjectText = RecordJson.WritePlain(state);
                    // Handing back the earlier instance keeps its stored text untouched when
                    // nothing that counts has changed.
                    return before?.IsLike(record) == true ? before : record;
                }
            ),
        ];

    static ObjectText_RoomWall StateOf(RoomWallDTO wall) => StateText.Read<ObjectText_RoomWall>(wall.ObjectText) ?? new();

    /// <summary>The height of a stored room in metres.</summary>
    public static float HeightOf(IReadOnlyList<RoomWallDTO> walls)
    {
        // The first wall with a height above zero speaks for the whole room. With 250 beside an
        // exact 250.4 the result is 2.504 m; if the column has become 260, the exact value is out
        // of date and 2.6 m counts.
        if (walls.FirstOrDefault(wall => wall.Height > 0) is not { } told)
            return RoomWallDTO.DefaultHeight / 100f;
        // Somebody else may have changed the whole centimetres since.
        return (float)(StateOf(told).Height is { } exact && Math.Abs(exact - told.Height) < 1 ? exact : told.Height) / 100;
    }

    /// <summary>Marks the built walls as they were saved. What comes back gives them their looks, side by side with others.</summary>
    public static IEnumerable<IEnumerator> Restore(Appartment room, IReadOnlyList<RoomWallDTO> walls)
    {
        // Runs lazily: a wall is marked only when the caller reaches it. Records beyond the last
        // corner are ignored.
        foreach (var (i, record) in walls.Index().Take(room.Corners.Count))
            yield return Restore(room.GetWallByIndex(i), record);
    }

    /// <summary>
    /// No iterator itself: the mark is filled during the call, and only the returned routine
    /// remains to be run.
    /// </summary>
    public static IEnumerator Restore(SceneObject wall, RoomWallDTO record)
    {
        var state = StateOf(record);
        var mark = wall.Get<MaterialChanged>() ?? wall.Add(new MaterialChanged());
        (mark.materialURL, mark.normalMapName, mark.Changed) = (Text(record.TextureCode), Text(state.NormalMapName), true);
        if (Text(state.WClrR) is { } red && Text(state.WClrG) is { } green && Text(state.WClrB) is { } blue)
            (mark.colorStringRed, mark.colorStringGreen, mark.colorStringBlue) = (red, green, blue);
        (mark.WallImagePath, mark.WallImageCode) = (Text(state.WImgFileServerId), null);
        state.Lay?.Give(mark);
        if (wall.Get<ObjectProperties>() is { } item)
            item.rengi = mark.materialURL;
        return Surfaces.Restore(wall);
    }

    /// <summary>
    /// Write stores some missing values as empty text; here they become null again.
    /// </summary>
    static string? Text(string? text) => string.IsNullOrEmpty(text) ? null : text;
}
