namespace LocalServer.Storage;

/// <summary>A row of the store. The name of the type is stored with it, so renaming a record type loses its rows.</summary>
interface IRecord
{
    object Key { get; }

    /// <summary>The key of the record that this one belongs to, if it is looked up by it.</summary>
    object? Owner { get; }
}
