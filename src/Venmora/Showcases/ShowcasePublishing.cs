/*
 * Publishes the open design as a showcase under a name that the user confirms. SaveShowCase opens
 * the question, and its Take checks the name and starts SaveRoomAsShowCase, which saves, compares
 * the walls with the backend's and only then creates the showcase. This component can go away
 * while the routine waits, so its existence is checked again after the waits. The outcome is told
 * in a toast, which may offer a retry.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Showcases;

/// <summary>
/// Makes a showcase of the open design, for everybody to start from. It is saved first, which gives it a picture for the list.
/// </summary>
public sealed class ShowcasePublishing(Veil veil) : Component
{
    /// <summary>
    /// Set by the question and by a retry; until it is done, SaveShowCase opens no further
    /// question.
    /// </summary>
    Routine? publishing;
    SceneObject? question;

    /// <summary>Only the staff do, from a project that the backend knows.</summary>
    static bool IsPossible =>
        Repository.CurrentOrNone is { SelectedProject.Id: > 0 } && QVSConnectionPool.AccessToken.Length > 0 && SalesAccount.IsStaff;

    /// <summary>Asks for the name under which everybody will see the design.</summary>
    public void SaveShowCase()
    {
        if (!IsPossible || question.Exists() || publishing is { Done: false })
            return;
        var ui = Object.World!.Interface;
        var field = Ui.Input("ShowcaseName").Keep(out TextInput input);
        input.Text = NameNow;
        input.Submitted += Take;
        question = ui.Dialog(
            "PublishPanel",
            460,
            Cancel,
            Ui.Label("Title", "", TextStyle.Title, lines: 0).Says("Tasarım vitrinde yayınlansın mı?", "Publish this design as a showcase?"),
            Ui.Label("Text", "", colour: Palette.Ink2, lines: 0)
                .Says(
                    "Hesabı olmayan ziyaretçiler de dahil herkes görür. Yayınlanan vitrin buradan geri çekilemez, adı da değişmez.",
                    "Everybody will see it, visitors without an account too. It stays: a showcase can be neither withdrawn nor renamed here."
                ),
            Ui.Gap(4),
            Ui.Field("", field).Says("Vitrindeki adı", "Its name there"),
            Ui.Gap(4),
            FormPanel.Buttons(
                Ui.Button("No", "", clicked: Cancel).Says("Vazgeç", "Cancel"),
                Ui.Button("Yes", "", ButtonKind.Primary, clicked: Take).Says("Yayınla", "Publish")
            )
        );
        ui.Focus = field;

        void Take()
        {
            var name = input.Text.Trim();
            // Spaces alone are trimmed to an empty name. The default title is refused too, since
            // it would not count as a name. The question stays open after a refusal, so that the
            // name can be corrected.
            if (name is "" or Repository.NoTitle)
            {
                input.Refuse(
                    name.Length == 0
                        ? Texts.Of("Bir ad yazın.", "Type a name.")
                        : Texts.Of("Kendine özgü bir ad yazın.", "Type a name of its own.")
                );
                return;
            }
            Cancel();
            publishing = Errands.Do(SaveRoomAsShowCase(name));
        }
    }

    void Cancel() => question.OrNone()?.Destroy();

    /// <summary>A design without a name of its own is called after its customer, who has no place among the showcases.</summary>
    static string NameNow
    {
        get
        {
            var session = Repository.Current;
            var name = DesignName.Of(session.SelectedDesign).Name;
            // Suggests nothing where the name is the customer's or consists of digits only: "2041"
            // gives "". The user must then type one, as Take refuses an empty name.
            return name == CustomerShort.FirstNamesOf(session.SelectedProject?.CustomerName) || name.All(char.IsAsciiDigit) ? "" : name;
        }
    }

    public IEnumerator SaveRoomAsShowCase(string name)
    {
        var session = Repository.Current;
        // Removes an action that an earlier use of the veil may have left, which would have
        // nothing to do with this save.
        veil.GoOn = null;
        veil.Show("Oda kaydediliyor.", "Saving room.");
        // The save runs on the session, not on this component. It is polled frame by frame rather
        // than yielded on, so that the veil can follow its steps and the loop can end when this
        // component goes.
        var saving = session.Run(session.SaveRoom(false));
        while (!saving.Done && this.Exists())
        {
            // Only these two steps change the veil's words; during others the last ones stay.
            if (session.Saved is { Step: SaveStep.CardPicture or SaveStep.Photo, Doing: var (turkish, english) })
                veil.Show(turkish, english);
            yield return null;
        }
        if (HasLeft())
            yield break;
        // A save that ended anywhere but at the backend does not count, because the showcase is
        // created there from the design's Id.
        var saved = session is { Saved.Place: SavePlace.Backend, SelectedDesign.Id: > 0 };
        if (saved)
        {
            // Must follow the save: before it, the user's own new walls would differ from the
            // stored ones and look like a colleague's.
            var comparing = session.Run(session.HasOtherWallsThere());
            yield return comparing;
            if (HasLeft())
                yield break;
            if (comparing.Result)
            {
                veil.Hide();
                Object.World!.Interface.Toast(
                    Texts.Of(
                        "Odanın duvarlarını başka biri de değiştirdi, vitrin yayınlanmadı. Tasarımı yeniden açıp bakın.",
                        "Somebody else has changed the walls of the room, so no showcase was published. Open the design again to see them."
                    ),
                    "warning",
                    error: true
                );
                yield break;
            }
        }
        // Null means that creating was not tried. Together with "saved" this tells missing
        // pictures from a refusal by the backend in the messages below.
        var creating = saved && session.HasSentPictures ? session.Run(session.CreateShowCase(name)) : null;
        if (creating is not null)
            yield return creating;
        // HasLeft is not asked here, because the showcase may exist by now: the true result is
        // told even if this component has gone.
        if (this.Exists())
            veil.Hide();
        if (creating is { Result: true })
            World.Current.Interface.Toast(Texts.Of("Tasarım vitrinlerde yayınlandı.", "The design is among the showcases now."));
        else if (saved && creating is null)
            Tell(
                name,
                "Tasarımın resimleri sunucuya gönderilemedi, vitrin yayınlanmadı.",
                "The design's pictures have not reached the server, so no showcase was published."
            );
        else if (saved)
            Tell(name, "Vitrin yayınlanamadı. Tasarım kaydedildi.", "The showcase was not published. The design is saved.");
        else
            Tell(
                name,
                "Tasarım sunucuya kaydedilemedi, vitrin yayınlanmadı.",
                "The design has not reached the server, so no showcase was published."
            );
    }

    /// <summary>The design that is open by now may be another one.</summary>
    bool HasLeft()
    {
        // More than a test: when the component has gone it also tells the user that nothing was
        // published, so callers only have to stop.
        if (this.Exists())
            return false;
        Tell("", "Vitrin yayınlanmadı.", "The showcase was not published.");
        return true;
    }

    /// <summary>
    /// Uses the current world, as this component may have none any more. In that case the toast has
    /// no retry and no owner, which is why HasLeft can pass an empty name. A retry runs the whole
    /// routine again, saving included, with the name already given.
    /// </summary>
    void Tell(string name, string turkish, string english) =>
        World.Current.Interface.Toast(
            Texts.Of(turkish, english),
            "cloud-off",
            error: true,
            action: this.Exists() ? Texts.Of("Yeniden dene", "Try again") : "",
            act: () => publishing = Errands.Do(SaveRoomAsShowCase(name)),
            owner: this.Exists() ? Object : null
        );
}
