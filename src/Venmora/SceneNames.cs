namespace Venmora;

/// <summary>The names of scenes that several subjects open or ask for.</summary>
public static class SceneNames
{
    public const string Workspace = "QVSLoginScene", Designer = "Non_AR_Venmora";
}
