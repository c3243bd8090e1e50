using LocalServer.Storage;

namespace LocalServer.Records;

class Address : IRecord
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

    object IRecord.Key => Id;
    object? IRecord.Owner => CustomerId;
}
