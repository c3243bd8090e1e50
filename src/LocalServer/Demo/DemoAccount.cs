namespace LocalServer.Demo;

/// Somebody whom a visitor can sign in as.
public sealed record DemoAccount(string Name, string User, string Password, bool IsStaff);
