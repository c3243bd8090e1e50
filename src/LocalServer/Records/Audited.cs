namespace LocalServer.Records;

/// <summary>Who made a record and who changed it last.</summary>
abstract class Audited
{
    public DateTime CreateDate { get; set; }
    public string? CreatorId { get; set; }
    public int ModifyNr { get; set; }
    public DateTime ModifyDate { get; set; }
    public string? ModifierId { get; set; }

    public void Created(Person by)
    {
        CreateDate = ModifyDate = DateTime.Now;
        CreatorId = ModifierId = by.Id;
        // Programs leave numbers out that are 0, and whoever saves first names this one.
        ModifyNr = 1;
    }

    public void Changed(Person by)
    {
        ModifyNr++;
        ModifyDate = DateTime.Now;
        ModifierId = by.Id;
    }
}
