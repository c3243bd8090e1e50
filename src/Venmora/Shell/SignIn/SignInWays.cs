using Engine;

namespace Venmora.Shell;

/// <summary>In what the sign-in screens of the workspace and of the catalogue differ.</summary>
sealed record SignInWays
{
    public required (string Turkish, string English) Headline { get; init; }
    public required (string Turkish, string English) Line { get; init; }

    /// <summary>By what the user is known.</summary>
    public required (string Turkish, string English) Name { get; init; }

    public required Action SignIn { get; init; }
    public required Action Register { get; init; }
    public required Action RecoverPassword { get; init; }

    /// <summary>Any small question to the backend, to see whether it answers.</summary>
    public required Func<HttpRequest> AskServer { get; init; }

    /// <summary>Chooses the language.</summary>
    public required SceneObject Language { get; init; }

    /// <summary>The ways in without an account, below the main button.</summary>
    public required SceneObject[] Others { get; init; }

    /// <summary>Those that are offered only while there is no connection.</summary>
    public SceneObject[] OthersOffline { get; init; } = [];

    /// <summary>Whether the user is asked if he wants to stay signed in.</summary>
    public bool Remembers { get; init; }

    /// <summary>Whether an account can be opened with a phone number.</summary>
    public bool ByPhone { get; init; }

    /// <summary>What else the registration asks for.</summary>
    public SceneObject[] RegistrationFields { get; init; } = [];
}
