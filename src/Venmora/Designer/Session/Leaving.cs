using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>The way out of the design. Whoever would lose something can save it first.</summary>
public sealed class Leaving(Workbench bench, DesignSaving saving) : Component
{
    SceneObject? question;

    /// <summary>What is being saved at the moment has to arrive first; then it is known.</summary>
    bool LosesSomething =>
        Repository.CurrentOrNone is not { IsKeeping: true }
        && (
            saving.Unsaved.PlanIsAhead
            || bench.Room.Corners.Count > 0
                && (saving.Unsaved is { Any: true, OnlyCompleted: false } || Repository.CurrentOrNone is { Saved.IsNowhere: true })
        );

    /// <summary>Asks only when something would be lost.</summary>
    public void Ask() => Ask(always: false);

    /// <param name="always">Escape may have been meant for something that had closed already.</param>
    public void Ask(bool always)
    {
        if (question.Exists())
            return;
        bench.Modes.FinishStep();
        if (Repository.CurrentOrNone is { IsKeeping: true } session)
            session.WhenKept(() => Ask(always));
        else if (!LosesSomething && always)
            question = Object.World!.Interface.Ask(
                Texts.Of("Tasarımdan çıkılsın mı?", "Leave the design?"),
                Texts.Of("Kaydedilmemiş değişiklik yok.", "There are no unsaved changes."),
                Texts.Of("Tasarıma dön", "Go back"),
                Texts.Of("Çık", "Leave"),
                () => Complete(Leave)
            );
        else if (!LosesSomething)
            Complete(Leave);
        else
            Ask(
                Texts.Of("Çıkmadan önce kaydedilsin mi?", "Save before you leave?"),
                Texts.Of("Kaydetmeden çık", "Leave without saving"),
                Texts.Of("Kaydet ve çık", "Save and leave"),
                Leave,
                () => saving.Save(close: true)
            );
    }

    /// <summary>What has arrived since the last save comes along.</summary>
    void Complete(Action then)
    {
        if (saving.Unsaved.OnlyCompleted && !Repository.Current.LacksProject)
            saving.Save();
        if (Repository.CurrentOrNone is { } session)
            session.WhenKept(then);
        else
            then();
    }

    protected override void OnEnabled() => Object.World!.MayClose += MayClose;

    protected override void OnDisabled() => Object.World!.MayClose -= MayClose;

    /// <summary>Closing the window would lose the room just as leaving it does. Whoever insists is not asked again.</summary>
    bool MayClose()
    {
        if (question.Exists())
            return true;
        bench.Modes.FinishStep();
        if (!LosesSomething)
        {
            if (!saving.Unsaved.OnlyCompleted || Repository.Current.IsKeeping)
                return true;
            Complete(Object.World!.ClosingLater(MayClose));
            return false;
        }
        Ask(
            Texts.Of("Kapatmadan önce kaydedilsin mi?", "Save before you close Venmora?"),
            Texts.Of("Kaydetmeden kapat", "Close without saving"),
            Texts.Of("Kaydet ve kapat", "Save and close"),
            () => Object.World!.Close(MayClose),
            () => saving.Save(then: Object.World!.ClosingLater())
        );
        return false;
    }

    void Ask(string title, string without, string save, Action leave, Action saveFirst)
    {
        var ui = Object.World!.Interface;
        Action Closing(Action act) =>
            () =>
            {
                Stay();
                act();
            };
        var back = Ui.Button("Safe", Texts.Of("Tasarıma dön", "Go back"), clicked: Stay);
        var lose = Ui.Button("Lose", without, clicked: Closing(leave));
        lose.Child("Text")!.Need<Text>().Colour = Palette.Danger;
        var buttons = new SceneObject("Buttons", new Row { Spacing = 8, Justify = Align.End })
        {
            Children = { back, lose, Ui.Button("Yes", save, ButtonKind.Primary, clicked: Closing(saveFirst)) },
        };
        question = ui.Dialog(
            "Question",
            520,
            Stay,
            Ui.Label("Title", title, new TextStyle(18, 26, 600), lines: 0),
            Ui.Label(
                "Text",
                SalesAccount.IsGuest
                    ? Texts.Of(
                        "Bu oda kaydedilmedi. Kaydederken giriş yapabilir ya da hesap oluşturabilirsiniz.",
                        "This room is not saved. You can sign in or make an account when you save it."
                    )
                    : Texts.Of("Kaydedilmemiş değişiklikler kaybolur.", "Unsaved changes will be lost."),
                colour: Palette.Ink2,
                lines: 0
            ),
            Ui.Gap(8),
            buttons
        );
    }

    /// <summary>Takes the question away: the user goes on with the design.</summary>
    public void Stay() => question.OrNone()?.Destroy();

    /// <summary>Goes back to the project, or to the home where the design belongs to none on the server.</summary>
    public void Leave()
    {
        if (Repository.CurrentOrNone is { } session)
        {
            session.ShowCase = false;
            session.BackToProject = session.LeavesToProject;
        }
        Object.World!.OpenScene(SceneNames.Workspace);
    }
}
