using Engine;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>A showroom's card, which leads into it.</summary>
public class SceneProperties(SceneManagement.Scene scene) : Component
{
    /// <summary>The pictures' height as a part of their width.</summary>
    public const float Share = 0.625f;

    /// <summary>The same where a few rooms have a whole page.</summary>
    public const float HighShare = 1.15f;

    public SceneManagement.Scene Scene => scene;
    public string Name { get; } =
        MarkedText.Plain(scene.SceneName ?? "").Trim() is { Length: > 0 } name ? name : Texts.Of("Showroom", "Showroom");
    public string Language => scene.Language ?? "";
    public string SceneURL => scene.SceneURL ?? "";
    public string PreviewURL => scene.ScenePreviewURL ?? "";
    public string Size => scene.SceneSize ?? "";
    public int Version => scene.SceneVersion;
    public List<SceneManagement.MaterialList> ApplicableMaterials => scene.ApplicableMaterials ?? [];

    /// <summary>Whether one of its surfaces takes the product.</summary>
    public bool Takes(Product product) => ApplicableMaterials.Exists(list => list.IncludedMaterials?.Contains(product.Code ?? "") ?? false);

    /// <summary>Where its picture lies, which is kept on this device.</summary>
    public string? PreviewAddress => PreviewURL.Length > 0 ? $"{ProjectConfiguration.baseURL}{Uri.EscapeDataString(PreviewURL)}.jpg" : null;

    /// <summary>Without an account, a guest is told that he needs one.</summary>
    public bool NeedsAccount { get; init; }

    public void OpenSceneRoutine()
    {
        if (NeedsAccount && string.IsNullOrEmpty(LoginConfiguration.UserType))
            MainScript.mainScriptInstance!.OpenRestrictionPanel(OpenSceneRoutine);
        else
            ProjectManagement.projectInstance!.OpenLoadingScene(SceneURL, Version);
    }

    public SceneObject Make(float share = Share)
    {
        var card = new LibraryCard
        {
            Title = Name,
            Line = Size.Length > 0 ? Size + " mb" : "",
            Look = CardLook.Page,
            Share = share,
            Preview = PreviewAddress ?? "",
            Chosen = OpenSceneRoutine,
        }.Make("Showroom");
        card.Add(this);
        return card;
    }
}
