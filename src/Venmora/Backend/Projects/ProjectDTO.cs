using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>A project as the project browser and the local project files keep it.</summary>
public class ProjectDTO : BaseDTO
{
    public int Id { get; set; }
    public string? ProjectCode { get; set; }
    public string? ProjectName { get; set; }
    public int ProjectStatusId { get; set; }
    public int StoreId { get; set; }
    public string? ProjectDescription { get; set; }
    public string? StoreName { get; set; }

    /// <summary>"Offline" marks a project that the backend does not know.</summary>
    public string? ProjectStatusDescription { get; set; }

    /// <summary>When a local project was made, in the device's own form.</summary>
    public string? Date { get; set; }

    public string? Email { get; set; }
    public string? ProjectOwner { get; set; }
    public string? ProjectOwnerType { get; set; }
    public string? CustomerPhone { get; set; }
    public string? CustomerMail { get; set; }
    public string? CreatorId { get; set; }

    /// <summary>When a backend project was made, in the device's own form.</summary>
    public string? CreateDate { get; set; }

    /// <summary>
    /// When anything in a backend project was changed last, or when one was saved on this device. Absent in files of earlier versions.
    /// </summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public DateTime? Changed { get; set; }

    public string? CustomerName { get; set; }
    public int CustomerAddressId { get; set; }
    public string? CustomerId { get; set; }
    public CustomerAddressDTO? CustomerAddress { get; set; }
    public List<CustomerRoomDTO> CustomerRooms { get; set; } = [];
    public List<ProjectImage>? ProjectImages { get; set; }
    public int[]? SelectedRooms { get; set; }

    /// <summary>
    /// Only in files of this device: whoever named the project knows whether the backend has a customer with its mail address.
    /// </summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public bool CustomerChecked { get; set; }

    /// <summary>
    /// Only in files of this device: what stands there is no project but an offer that nobody has saved, in each of its currencies.
    /// </summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public List<ProposalDetails>? UnsavedOffers { get; set; }

    /// <summary>Of a project on this device. Absent in files of earlier versions.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public Keeper? Keeper { get; set; }

    /// <summary>
    /// Tells a project on this device from all others there. Its numbers change with the server, and come to mean another one. Absent in
    /// files of earlier versions.
    /// </summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public Guid? KeptAs { get; set; }
}
