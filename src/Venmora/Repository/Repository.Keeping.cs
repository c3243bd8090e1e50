using System.Collections;
using Engine;

namespace Venmora;

// Between "Save" and the copy on this device nothing ends, and nobody is signed out.
public sealed partial class Repository
{
    Routine? waiting;

    /// <summary>The copy of the save under way stands, and the backend knows the design by its number.</summary>
    bool mayBeCut;

    bool keeps;

    /// <summary>What the user has saved does not stand on this device yet.</summary>
    public bool IsKeeping => keeps && IsSaving;

    /// <summary>Does something that would end a save as soon as its copy stands, or there was no room for it; at once when nothing is being saved. The last wish counts.</summary>
    public void WhenKept(Action act)
    {
        waiting?.Stop();
        if (IsKeeping) waiting = Run(WaitAndAct(act));
        else act();
    }

    IEnumerator WaitAndAct(Action act)
    {
        while (IsKeeping)
        {
            // What was saved since has everything, and a slow backend holds nobody up. It may have taken the last state or not.
            if (mayBeCut && IsFollowed && IsSaving)
            {
                keeps = false;
                saving!.Stop();
                (keeps, saving) = (true, Run(SaveInTurn()));
            }
            yield return null;
        }
        act();
    }

    /// <summary>Nothing goes to the backend in the next user's name. What stands on this device is offered to the last one again.</summary>
    internal void EndSending()
    {
        if (IsKeeping || saving is not { Done: false }) return;
        saving.Stop();
        Saved = Saved with { Busy = false };
    }

    bool MayClose()
    {
        if (IsKeeping) WhenKept(() => Object.World!.Close());
        return !IsKeeping;
    }
}
