namespace LocalServer.Storage;

/// A row of the store. The name of the type is stored with it, so renaming a record type loses its rows.
interface IRecord
{
    object Key { get; }

    /// The key of the record that this one belongs to, if it is looked up by it.
    object? Owner { get; }
}
