/*
 * Holds an address in two shapes that differ in how they name the customer: by text id, as in
 * Customer, or by number, as in CustomerDTO. The second also carries an e-mail and the rooms at
 * the address.
 */
namespace Venmora.Backend;

/// <summary>An address as the sales backend stores it.</summary>
public class CustomerAddress : BaseDTO
{
    public int Id { get; set; }
    public string? CustomerId { get; set; }
    public string? AddressTitle { get; set; }
    public string? Address1 { get; set; }
    public string? Address2 { get; set; }
    public int CityId { get; set; }
    public int CityCountyId { get; set; }
    public int? DistrictId { get; set; }
    public string? Phone { get; set; }
    public string? Notes { get; set; }
}

/// <summary>The address inside a project, with its rooms.</summary>
public class CustomerAddressDTO : BaseDTO
{
    public int Id { get; set; }
    public int CustomerId { get; set; }
    public string? AddressTitle { get; set; }
    public string? Address1 { get; set; }
    public string? Address2 { get; set; }
    public string? Email { get; set; }
    public int CityId { get; set; }
    public int CityCountyId { get; set; }
    public string? Phone { get; set; }
    public string? Notes { get; set; }
    public int? DistrictId { get; set; }
    /// <summary>
    /// Starts empty, so rooms can be added at once. Being a set, it drops a room that
    /// CustomerRoomDTO's equality finds already there.
    /// </summary>
    public HashSet<CustomerRoomDTO> CustomerRooms { get; set; } = [];
}
