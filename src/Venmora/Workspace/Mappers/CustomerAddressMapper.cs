using System.Globalization;
using Engine;
using Newtonsoft.Json.Linq;
using Venmora.Backend;

namespace Venmora.Workspace;

public static class CustomerAddressMapper
{
    /// <summary>An address out of an answer of the backend, which leaves the county out or empty where nobody has chosen one.</summary>
    public static CustomerAddressDTO MapToCustomerAddress(JObject address) =>
        new()
        {
            Id = (int?)address["Id"] ?? 0,
            Address1 = (string?)address["Address1"],
            Address2 = (string?)address["Address2"],
            Phone = (string?)address["Phone"],
            CityCountyId = int.TryParse(
                (string?)address["CityCountyId"],
                NumberStyles.Integer,
                CultureInfo.InvariantCulture,
                out var county
            )
                ? county
                : 0,
        };

    /// <summary>Shows an address on its card.</summary>
    public static SceneObject MapFromCustomerRoom(CustomerAddressDTO address, SceneObject card) =>
        card.With(
            Ui.Label("AddressTitle", address.AddressTitle ?? "", TextStyle.Heading),
            Ui.Label("Address1", address.Address1 ?? ""),
            Ui.Label("Address2", address.Address2 ?? ""),
            Ui.Label("AddressCity", address.CityId.ToString(CultureInfo.InvariantCulture), TextStyle.Compact, Palette.Ink2),
            Ui.Label("AddressPhone", address.Phone ?? "", TextStyle.Compact, Palette.Ink2)
        );
}
