namespace LocalServer.Packing;

/// <summary>A model, material or list that can't be packed; the message names it and says why.</summary>
public sealed class PackingException(string message, Exception? inner = null) : Exception(message, inner);
