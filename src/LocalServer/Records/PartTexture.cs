namespace LocalServer.Records;

/// <summary>The material of one part: part, parent and finish in its name, texture code and colour in its address, joined by "|".</summary>
class PartTexture
{
    public int Id { get; set; }
    public int? ProductId { get; set; }
    public string? ElementName { get; set; }
    public string? MaterialAddress { get; set; }
    public string? ObjectText { get; set; }
}
