using System.Collections;
using Engine;

namespace Venmora.Shell;

/// <summary>
/// What the user has sent: it goes on whatever he does next, and the window stays open until he has heard how it went. A save of the
/// design is none, as this device has a copy.
/// </summary>
public sealed class Errands : Component
{
    /// <summary>Seconds for which somebody who signs out stays signed in. He may have gone already.</summary>
    const double Patience = 3;

    readonly List<(Routine Errand, bool EndsWithSession)> underWay = [];
    Routine? closing,
        leaving;

    static Errands Current => World.Current.Find<Errands>("Errands") ?? throw new InvalidOperationException("Nobody runs errands yet.");

    public bool Any => underWay.Exists(one => !one.Errand.Done);

    protected override void OnCreated()
    {
        Object.World!.KeepAcrossScenes(Object);
        Object.World.MayClose += MayClose;
    }

    protected override void OnDestroyed() => Object.World?.MayClose -= MayClose;

    /// <summary>Does something that no scene and no panel ends, but signing out does: the next user hears nothing of it.</summary>
    public static Routine Do(IEnumerator steps) => Add((Repository.CurrentOrNone ?? (Component)Current).Run(steps), endsWithSession: true);

    /// <summary>The same for what belongs to another lasting component, or to a page that the user cannot leave meanwhile.</summary>
    public static Routine Follow(Routine errand) => Add(errand, endsWithSession: false);

    static Routine Add(Routine errand, bool endsWithSession)
    {
        var all = Current.underWay;
        all.RemoveAll(one => one.Errand.Done);
        all.Add((errand, endsWithSession));
        return errand;
    }

    /// <summary>Ends what signing out would have ended: somebody has signed in where the last user had not signed out.</summary>
    internal static void EndSession()
    {
        foreach (var (errand, _) in Current.underWay.FindAll(one => one.EndsWithSession))
            errand.Stop();
    }

    /// <summary>Signs out when all has arrived: the rest would go in the next user's name, or not at all.</summary>
    public static void WhenDone(Action signOut)
    {
        var errands = Current;
        errands.leaving?.Stop();
        if (errands.Any)
            errands.Say("Gönderiliyor. Oturumunuz ardından kapanır.", "Sending. You are signed out after that.");
        errands.leaving = errands.Run(errands.Leave(signOut));
    }

    IEnumerator Leave(Action signOut)
    {
        for (var since = Object.World!.Clock.RealNow; Any && Object.World.Clock.RealNow - since < Patience; )
            yield return null;
        signOut();
    }

    /// <summary>Whoever insists does not wait.</summary>
    bool MayClose()
    {
        if (!Any || closing is { Done: false })
            return true;
        closing = Run(Close(Object.World!.ClosingLater(MayClose)));
        Say("Gönderiliyor. Venmora ardından kapanır.", "Sending. Venmora closes after that.");
        return false;
    }

    void Say(string turkish, string english) => Object.World!.Interface.Toast(Texts.Of(turkish, english), "mail");

    IEnumerator Close(Action close)
    {
        while (Any)
            yield return null;
        close();
    }
}
