using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>A single value that its member can read in no way. What stands after it can still be read.</summary>
sealed class UnfitValueException(string path, Type wanted, Exception? inner)
    : JsonSerializationException($"What stands at {path} is no {wanted.Name}.", path, 0, 0, inner);
