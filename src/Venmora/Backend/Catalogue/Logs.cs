namespace Venmora.Backend.Catalogue;

/// <summary>An event of a user's account.</summary>
public class LogAccountActivity
{
    public string? UserId { get; set; }
    public string? UserName { get; set; }
    public string? EventType { get; set; }
    public string? Source { get; set; }
    public bool IsSucceed { get; set; }
    public string? Error { get; set; }
    public DateTime EventDate { get; set; }
}

/// <summary>A view of a product.</summary>
public class LogProductDisplay
{
    public int ProductId { get; set; }
    public string? UserId { get; set; }
    public string? EventType { get; set; }
    public string? Source { get; set; }
    public string? SourceSecondary { get; set; }
    public string? SourceDetail1 { get; set; }
    public DateTime EventDate { get; set; }
}
