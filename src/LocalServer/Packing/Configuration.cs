namespace LocalServer.Packing;

/// <summary>What the configurator can change on a product.</summary>
/// <param name="Properties">Part or door set → id of the property that it shows.</param>
/// <param name="DoorSets">Name of a door model → its doors, one for each place.</param>
sealed record Configuration(Dictionary<string, int> Properties, Dictionary<string, string[]> DoorSets)
{
    public static readonly Configuration None = new([], []);
}
