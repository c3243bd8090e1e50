namespace Engine;

/// <summary>Turns secrets into texts that only this user's account can read again.</summary>
public interface ISecretCipher
{
    /// <summary>Gives a text of letters, digits, "+", "/", "=" and "." that <see cref="IsProtected"/> knows again.</summary>
    string Protect(string secret);

    /// <summary>Absent when the text was changed or belongs to another account.</summary>
    string? Reveal(string text);

    bool IsProtected(string text);

    /// <summary>Nobody can read again what was protected so far. For secrets in a file that cannot be written over.</summary>
    void Forget();
}
