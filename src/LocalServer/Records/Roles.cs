namespace LocalServer.Records;

static class Roles
{
    public const string Customer = "User";
    public const string Clerk = "Store Clerk";

    /// Sees everything of the store.
    public const string Manager = "Store Admin";
}
