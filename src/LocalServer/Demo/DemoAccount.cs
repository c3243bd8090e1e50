namespace LocalServer.Demo;

/// <summary>Somebody whom a visitor can sign in as.</summary>
public sealed record DemoAccount(string Name, string User, string Password, bool IsStaff);
