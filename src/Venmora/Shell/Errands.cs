using System.Collections;
using Engine;

namespace Venmora.Shell;

/// <summary>
/// What the user has sent: it goes on whatever he does next, and the window stays open until he has heard how it went. A save of the
/// design is none, as this device has a copy.
/// </summary>
public sealed class Errands : Component
{
    readonly List<Routine> underWay = [];
    Routine? closing;

    static Errands Current => World.Current.Find<Errands>("Errands") ?? throw new InvalidOperationException("Nobody runs errands yet.");

    public bool Any => underWay.Exists(errand => !errand.Done);

    protected override void OnCreated()
    {
        Object.World!.KeepAcrossScenes(Object);
        Object.World.MayClose += MayClose;
    }

    protected override void OnDestroyed() => Object.World?.MayClose -= MayClose;

    /// <summary>Does something that no scene and no panel ends.</summary>
    public static Routine Do(IEnumerator steps) => Follow(Current.Run(steps));

    /// <summary>The same for what belongs to another lasting component, or to a page that the user cannot leave meanwhile.</summary>
    public static Routine Follow(Routine errand)
    {
        var all = Current.underWay;
        all.RemoveAll(one => one.Done);
        all.Add(errand);
        return errand;
    }

    /// <summary>Whoever insists does not wait.</summary>
    bool MayClose()
    {
        if (!Any || closing is { Done: false })
            return true;
        closing = Run(Close(Object.World!.ClosingLater(MayClose)));
        Object.World.Interface.Toast(Texts.Of("Gönderiliyor. Venmora ardından kapanır.", "Sending. Venmora closes after that."), "mail");
        return false;
    }

    IEnumerator Close(Action close)
    {
        while (Any)
            yield return null;
        close();
    }
}
