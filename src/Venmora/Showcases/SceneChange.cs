/*
 * Offers the showcases as a tab of the library and replaces the open room with a chosen one. A
 * clicked card leads to the question, and its confirmation to ChangeScene, which runs Change as a
 * routine: the room is fetched behind the veil and then handed to the repository. The chosen row
 * stays in a field, so that "Try again" can repeat the change without a new question.
 */
using System.Collections;
using Engine;
using Venmora.Backend.Showcases;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Showcases;

/// <summary>The library's furnished rooms. One of them takes the place of the open room after a question.</summary>
public sealed class SceneChange : Component
{
    readonly Veil veil;
    SceneObject? question;
    SceneList? scene;
    /// <summary>
    /// The latest replacement; until it is done, neither a new question nor a second replacement
    /// begins.
    /// </summary>
    Routine? changing;

    public SceneChange(Veil veil)
    {
        this.veil = veil;
        var rooms = new SceneOperations(
            CardLook.Panel,
            new Grid
            {
                SmallestCell = 220,
                Spacing = 12,
                Padding = new Insets(16, 12, 16, 16),
            }
        );
        rooms.Chosen += OpenAreYouSurePanel;
        Scenes = new PageTab(rooms.Object)
        {
            Name = "Scenes",
            Icon = "sofa",
            Turkish = "Vitrin",
            English = "Rooms",
        };
    }

    public LibraryTree Scenes { get; }

    public void OpenAreYouSurePanel(SceneList sceneToChange)
    {
        if (question.Exists() || changing is { Done: false })
            return;
        scene = sceneToChange;
        // A project with Id 0 counts as none, because the backend has nothing stored to go back
        // to.
        var inProject = Repository.CurrentOrNone is { SelectedProject.Id: not 0 };
        // Outside a project everything is lost, so the saving is not even asked. In project 7 with
        // nothing changed this is false: the question then uses its mildest text and is not marked
        // as dangerous.
        var loses = !inProject || Need<DesignSaving>().Changed;
        question = Object.World!.Interface.Ask(
            Texts.Of($"Oda “{scene.Title}” ile değiştirilsin mi?", $"Replace this room with “{scene.Title}”?"),
            !inProject
                    ? Texts.Of(
                        "Açık bir proje yok: bu odadaki duvarlar ve ürünler kaybolur.",
                        "No project is open: the walls and products of this room will be lost."
                    )
                : loses
                    ? Texts.Of(
                        "Duvarlar ve ürünler değişir. Son kayıttan sonra yaptıklarınız kaybolur.",
                        "Your walls and products will be replaced. What you have done since the last save will be lost."
                    )
                : Texts.Of(
                    "Duvarlar ve ürünler değişir. Projedeki tasarım siz kaydedene kadar kalır.",
                    "Your walls and products will be replaced. The project keeps its design until you save."
                ),
            Texts.Of("Vazgeç", "Cancel"),
            Texts.Of("Değiştir", "Replace"),
            ChangeScene,
            danger: loses
        );
    }

    /// <summary>
    /// The question may be gone already, as when a retry comes from the toast.
    /// </summary>
    public void CloseAreYouSurePanel() => question.OrNone()?.Destroy();

    /// <summary>Puts the chosen room up. The open one stays when it cannot be had.</summary>
    public void ChangeScene()
    {
        CloseAreYouSurePanel();
        if (scene is not null && changing is not { Done: false })
            changing = Run(Change(scene));
    }

    IEnumerator Change(SceneList wanted)
    {
        var arriving = new ShowcaseRequest(wanted.Id);
        // Set before fetching, because Fetch is what shows the veil, and the user must be able to
        // cancel from then on.
        veil.GoOn = arriving.Cancel;
        yield return arriving.Fetch(veil.Show);
        // On success the veil is not hidden here, since TakeShowCase goes on to load the
        // designer's scene. Otherwise the open room has not been touched, and a user who cancelled
        // himself gets no error message.
        if (arriving.Scene is not null)
            yield return Repository.Current.TakeShowCase(arriving);
        else
        {
            veil.Hide();
            if (!arriving.Cancelled)
                Object.World!.Interface.Toast(
                    Texts.Of(
                        "Vitrin yüklenemedi. Odanız olduğu gibi duruyor.",
                        "The showcase could not be loaded. Your room is as it was."
                    ),
                    "cloud-off",
                    error: true,
                    action: Texts.Of("Yeniden dene", "Try again"),
                    act: ChangeScene,
                    owner: Object
                );
        }
    }
}
