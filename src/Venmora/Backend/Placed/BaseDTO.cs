namespace Venmora.Backend;

/// <summary>Base of the sales backend's records: asks it to answer in JSON.</summary>
public abstract class BaseDTO
{
    public bool RespondJson { get; set; } = true;

    public virtual string ToJSON()
    {
        RespondJson = true;
        return RecordJson.WriteCompact(this);
    }
}
