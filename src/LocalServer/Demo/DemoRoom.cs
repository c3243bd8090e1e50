using System.Globalization;
using LocalServer.Http;
using LocalServer.Records;

namespace LocalServer.Demo;

sealed record BothLanguages(string Tr, string En)
{
    public string In(bool turkish) => turkish ? Tr : En;
}

sealed record RoomProduct(string Code);

sealed record RoomWall(string Material);

/// <summary>One of the furnished rooms that the demo projects consist of. Height and corners are in metres.</summary>
sealed record DemoRoom(
    string Code,
    BothLanguages Name,
    BothLanguages Description,
    string RoomType,
    float Height,
    float[][] Corners,
    RoomWall[] Walls,
    string Floor,
    string Ceiling,
    RoomProduct[] Products,
    string Picture,
    string Plan
)
{
    static readonly Dictionary<string, (int Type, BothLanguages Name)> Types = new()
    {
        ["kitchen"] = (5, new("Mutfak", "Kitchen")),
        ["livingRoom"] = (1, new("Salon", "Living room")),
        ["livingDining"] = (1, new("Salon", "Living and dining room")),
        ["bedroom"] = (4, new("Yatak odası", "Bedroom")),
        ["childRoom"] = (3, new("Çocuk odası", "Child’s room")),
        ["dressingRoom"] = (4, new("Giyinme odası", "Dressing room")),
        ["homeOffice"] = (2, new("Çalışma odası", "Study")),
        ["hall"] = (1, new("Antre", "Hall")),
    };

    public int TypeId => Types[RoomType].Type;

    public BothLanguages Purpose => Types[RoomType].Name;

    /// <summary>Square metres, as the designs keep it.</summary>
    public string Area =>
        Math.Round(
                Math.Abs(
                    Corners
                        .Select((from, index) => (from, To: Corners[(index + 1) % Corners.Length]))
                        .Sum(wall => wall.from[0] * wall.To[1] - wall.To[0] * wall.from[1])
                ) / 2,
                2
            )
            .ToString(CultureInfo.InvariantCulture);

    /// <summary>The room lies around the origin, like the rooms that the program makes itself.</summary>
    public List<Wall> WallRecords()
    {
        var middle = (
            X: (Corners.Min(corner => corner[0]) + Corners.Max(corner => corner[0])) / 2,
            Z: (Corners.Min(corner => corner[1]) + Corners.Max(corner => corner[1])) / 2
        );
        return
        [
            .. Corners
                .Zip(Walls, (corner, wall) => (corner, wall))
                .Select(
                    (pair, index) =>
                        new Wall
                        {
                            DisplayOrder = index,
                            PositionX = (int)MathF.Round((pair.corner[0] - middle.X) * 1000),
                            PositionZ = (int)MathF.Round((pair.corner[1] - middle.Z) * 1000),
                            Height = (int)MathF.Round(Height * 100),
                            TextureCode = pair.wall.Material,
                            ObjectText = Json.Write(
                                new
                                {
                                    WClrR = "",
                                    WClrG = "",
                                    WClrB = "",
                                    WImgFileServerId = "",
                                    WImgBgMode = false,
                                    NormalMapName = "",
                                }
                            ),
                        }
                ),
        ];
    }
}
