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

    /// <summary>A record of its own that shares the lists and records in it.</summary>
    internal BaseDTO Copy() => (BaseDTO)MemberwiseClone();
}

public static class Copies
{
    /// <summary>The same for a record whose type is known.</summary>
    public static T Twin<T>(this T record)
        where T : BaseDTO => (T)record.Copy();
}
