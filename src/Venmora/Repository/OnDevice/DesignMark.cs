using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Venmora.Backend;

namespace Venmora;

/// <summary>
/// A short mark of all that a design shows and says. It is the same for a record that was sent and for the one that the backend keeps of it:
/// only what a backend gives by itself is left out, so whatever joins the records is compared too.
/// </summary>
static class DesignMark
{
    /// <summary>Numbers, times and people. Products are known by their codes, and pictures of the design are sent by themselves.</summary>
    static readonly HashSet<string> givenThere =
    [
        nameof(RoomDesignDTO.Id),
        nameof(RoomDesignDTO.ProjectId),
        nameof(RoomDesignDTO.CustomerRoomId),
        nameof(RoomDesignDTO.CreateDate),
        nameof(RoomDesignDTO.CreatorId),
        nameof(RoomDesignDTO.CreatorIp),
        nameof(RoomDesignDTO.ModifyNr),
        nameof(RoomDesignDTO.ModifyDate),
        nameof(RoomDesignDTO.ModifierId),
        nameof(RoomDesignDTO.ModifierIp),
        nameof(RoomDesignDTO.ImageUrl),
        nameof(RoomDesignDTO.RoomDesignImages),
        nameof(RoomDesignDTO.Unanswered),
        nameof(DesignObjectDTO.RoomDesignId),
        nameof(DesignObjectDTO.ProductId),
        nameof(DesignObjectDTO.ProductTitle),
        nameof(DesignObjectDTO.ObjState),
        nameof(DesignObjectDTO.IsDirty),
        nameof(CustomerRoomProductSelection.CustomerRoomProductId),
        nameof(CustomerRoomProductSelection.CatalogPropertyId),
        nameof(BaseDTO.RespondJson),
    ];

    static readonly JsonSerializer writer = JsonSerializer.Create(
        new JsonSerializerSettings
        {
            ContractResolver = new Told(),
            Converters = { new Amount() },
            DefaultValueHandling = DefaultValueHandling.Ignore,
            // Placed objects of one product are equal records.
            EqualityComparer = ReferenceEqualityComparer.Instance,
        }
    );

    public static string Of(RoomDesignDTO design)
    {
        var text = new StringWriter(CultureInfo.InvariantCulture);
        writer.Serialize(text, design);
        return Of(text.ToString());
    }

    /// <summary>The same with the photo behind the room, which reaches the backend after the design.</summary>
    public static string Of(RoomDesignDTO design, DesignPictures pictures) =>
        Repository.PhotoOf(design) is { } photo ? $"{Of(design)} {Of(photo, pictures)}" : Of(design);

    /// <summary>Takes it apart again; without a photo that part is empty.</summary>
    public static (string Design, string Photo) Parts(string mark) =>
        mark.Split(' ') is [var design, var photo] ? (design, photo) : (mark, "");

    static string Of(AddDesignImageViewModel photo, DesignPictures pictures)
    {
        var (place, angles, lens) = Repository.PoseOf(photo);
        return Of(string.Create(CultureInfo.InvariantCulture, $"{pictures.NameOf(photo.ImageUrl!)} {place:F2} {angles:F2} {lens:F2}"));
    }

    /// <summary>The same for the walls of a room.</summary>
    public static string OfWalls(CustomerRoomDTO room) => Of(string.Join('\n', (room.CustomerRoomWalls ?? []).Select(wall => wall.Told)));

    static string Of(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)).AsSpan(0, 8));

    sealed class Told : DefaultContractResolver
    {
        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization serialization)
        {
            var property = base.CreateProperty(member, serialization);
            property.Ignored |= givenThere.Contains(member.Name);
            // Some backends say that there is nothing, and others say nothing.
            if (property.ValueProvider is { } values && typeof(IEnumerable).IsAssignableFrom(property.PropertyType))
                property.ShouldSerialize = record => values.GetValue(record) is string { Length: > 0 } or ICollection { Count: > 0 };
            return property;
        }
    }

    /// <summary>Backends keep other numbers of decimals.</summary>
    sealed class Amount : JsonConverter<decimal>
    {
        public override void WriteJson(JsonWriter writer, decimal value, JsonSerializer serializer) =>
            writer.WriteValue(value.ToString("0.####", CultureInfo.InvariantCulture));

        public override decimal ReadJson(JsonReader reader, Type type, decimal existing, bool has, JsonSerializer serializer) =>
            throw new NotSupportedException();
    }
}
