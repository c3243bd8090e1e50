namespace LocalServer.Records;

static class Roles
{
    public const string Customer = "User";
    public const string Clerk = "Store Clerk";

    /// <summary>Sees everything of the store.</summary>
    public const string Manager = "Store Admin";
}
