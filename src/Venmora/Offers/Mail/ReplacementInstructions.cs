namespace Venmora.Offers;

/// <summary>What is put in place of the tokens in a mail.</summary>
public sealed class ReplacementInstructions
{
    readonly Dictionary<string, string> replacements = [];

    public ReplacementInstructions() { }

    public ReplacementInstructions(string token, string replacement) => add(token, replacement);

    /// <exception cref="ArgumentException">The token has a replacement already.</exception>
    public void add(string token, string replacement) => replacements.Add(token, replacement);

    public void remove(string token) => replacements.Remove(token);

    public bool containsKey(string token) => replacements.ContainsKey(token);

    public bool containsReplacement(string replacement) => replacements.ContainsValue(replacement);

    public string getReplacement(string token) => replacements[token];

    public Dictionary<string, string> getAllReplacements() => replacements;
}
