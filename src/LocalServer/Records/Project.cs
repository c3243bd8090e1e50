using LocalServer.Storage;

namespace LocalServer.Records;

class Project : Audited, IRecord
{
    public int Id { get; set; }
    public string? ProjectCode { get; set; }
    public string? ProjectName { get; set; }
    public int ProjectStatusId { get; set; }
    public int? StoreId { get; set; }
    public string? ProjectDescription { get; set; }
    public int CustomerAddressId { get; set; }
    public string? CustomerId { get; set; }
    public string? SalesRepId { get; set; }

    /// <summary>As typed for this project: several projects may belong to one customer without an address of his own.</summary>
    public string? CustomerName { get; set; }
    public string? CustomerPhone { get; set; }
    public string? CustomerMail { get; set; }

    public List<ProjectImage> ProjectImages { get; set; } = [];

    /// <summary>Only in answers.</summary>
    public List<Room>? CustomerRooms { get; set; }
    public object? Employee { get; set; }

    object IRecord.Key => Id;
    object? IRecord.Owner => ProjectCode;
}
