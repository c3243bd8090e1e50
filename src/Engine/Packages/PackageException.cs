namespace Engine;

/// <summary>A package that cannot be used, with the reason in words.</summary>
public sealed class PackageException(string message, Exception? inner = null) : Exception(message, inner);
