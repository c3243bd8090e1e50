using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>
/// Floor and ceiling of a design. The design has room for their codes alone. What else there is to tell of them stands among its objects,
/// as something that nobody sells and that has no package.
/// </summary>
static class FloorRecords
{
    /// <summary>What offers and totals pass over.</summary>
    const int NotSold = 1;

    static readonly string[] names = ["floor", "ceiling"];

    public static bool IsOne(DesignObjectDTO record) => record.ObjectType == NotSold && names.Contains(record.ClientObjectId);

    static SceneObject? SurfaceOf(Appartment room, string name) => name == names[0] ? room.floor : room.ceiling;

    /// <summary>Writes the codes into the design, and the rest behind its objects.</summary>
    public static void Write(Appartment room, RoomDesignDTO design, List<DesignObjectDTO> objects)
    {
        foreach (var name in names)
        {
            if (SurfaceOf(room, name) is not { } surface)
                continue;
            // Whoever has taken its only texture back has left no mark.
            var mark = surface.Get<MaterialChanged>();
            if (name == names[0])
                design.FloorTextureCode = mark?.materialURL;
            else
                design.CeilingTextureCode = mark?.materialURL;
            if (mark is null)
                continue;
            var (lay, picture) = (TextureLay.Of(mark), mark.materialURL == SurfacePicture.Code ? mark.WallImagePath : null);
            if (lay is null && picture is null && string.IsNullOrEmpty(mark.normalMapName))
                continue;
            objects.Add(
                new DesignObjectDTO
                {
                    ObjectType = NotSold,
                    ClientObjectId = name,
                    ProductCode = name,
                    ProductUrl = $"{BaseRoomObject.Member}/{name}/0",
                    RoomDesignId = design.Id,
                    CustomerRoomProductTextures =
                    [
                        new()
                        {
                            ElementName = $"{name}||{mark.normalMapName}",
                            MaterialAddress = mark.materialURL,
                            ObjectText = picture,
                        },
                    ],
                    ObjectText = RecordJson.WritePlain(new tovakDTO { Textures = lay is null ? null : [new PartTexture(lay)] }),
                }
            );
        }
    }

    /// <summary>Marks floor and ceiling as they were saved. What comes back gives them their looks.</summary>
    public static IEnumerable<IEnumerator> Restore(Appartment room, RoomDesignDTO design)
    {
        foreach (var name in names)
        {
            var code = name == names[0] ? design.FloorTextureCode : design.CeilingTextureCode;
            if (string.IsNullOrEmpty(code) || SurfaceOf(room, name) is not { } surface)
                continue;
            var mark = surface.Get<MaterialChanged>() ?? surface.Add(new MaterialChanged());
            mark.TakeFrom(new MaterialChanged { materialURL = code, Changed = true });
            if (design.CustomerRoomProducts?.Find(record => IsOne(record) && record.ClientObjectId == name) is { } more)
            {
                var texture = more.CustomerRoomProductTextures?.FirstOrDefault();
                mark.normalMapName = texture?.ElementName?.Split('|').ElementAtOrDefault(2) is { Length: > 0 } finish ? finish : null;
                if (code == SurfacePicture.Code)
                    mark.WallImagePath = texture?.ObjectText;
                ProductRecord.StateOf(more)?.Textures?.FirstOrDefault()?.Give(mark);
            }
            yield return Surfaces.Restore(surface);
        }
    }
}
