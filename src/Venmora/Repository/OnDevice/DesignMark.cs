using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Venmora.Backend;

namespace Venmora;

/// <summary>
/// A short mark of what a design shows. It is the same for a record that was sent and for the one that the backend keeps of it.
/// </summary>
static class DesignMark
{
    public static string Of(RoomDesignDTO design)
    {
        var text = new StringBuilder().Append(design.FloorTextureCode).Append('\n').Append(design.CeilingTextureCode);
        foreach (var placed in design.CustomerRoomProducts ?? [])
        {
            text.Append(
                    CultureInfo.InvariantCulture,
                    $"\n{placed.ClientObjectId} {placed.ProductUrl} {placed.TextureCode} {placed.ObjectText}"
                )
                .Append(
                    CultureInfo.InvariantCulture,
                    $" {placed.PositionX} {placed.PositionY} {placed.PositionZ} {placed.RotationX} {placed.RotationY} {placed.RotationZ}"
                )
                .Append(
                    CultureInfo.InvariantCulture,
                    $" {placed.ScaleX} {placed.ScaleY} {placed.ScaleZ} {placed.Price:0.####} {placed.SalesPrice:0.####}"
                );
            foreach (var texture in placed.CustomerRoomProductTextures ?? [])
                text.Append(' ').Append(texture.ElementName).Append(texture.MaterialAddress);
            foreach (var choice in placed.CustomerRoomProductSelections ?? [])
                text.Append(CultureInfo.InvariantCulture, $" {choice.SelectionId}:{choice.SelectionValue}");
        }
        return Of(text.ToString());
    }

    /// <summary>The same for the walls of a room.</summary>
    public static string OfWalls(CustomerRoomDTO room) => Of(string.Join('\n', (room.CustomerRoomWalls ?? []).Select(wall => wall.Told)));

    static string Of(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)).AsSpan(0, 8));
}
