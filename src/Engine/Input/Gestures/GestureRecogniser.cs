namespace Engine;

/// <summary>Which picked object hears of a gesture besides the fixed one.</summary>
public enum Picked
{
    None,
    Start,
    Current,
}

/// <summary>
/// Watches for one kind of gesture and tells a fixed object, the one that was picked, or both: every component there that listens for it,
/// disabled ones too. Switched off, it lets go of what is under way.
/// </summary>
public abstract class GestureRecogniser : Component
{
    Gestures? gestures;

    /// <summary>The object that always hears; the recogniser's own when none is set.</summary>
    public SceneObject? Target { get; set; }

    public Picked Tells { get; set; }

    /// <summary>Counts only while no more fingers touch than it needs.</summary>
    public bool Exclusive { get; set; } = true;

    protected override void OnEnabled()
    {
        gestures = Object.World!.Gestures;
        gestures.Recognisers.Add(this);
    }

    protected override void OnDisabled()
    {
        if (gestures is null)
            return;
        gestures.Recognisers.Remove(this);
        LetGo(gestures);
        gestures = null;
    }

    internal abstract void Look(Gestures gestures);

    internal abstract void LetGo(Gestures gestures);

    private protected bool Enough(Gestures gestures, int fingers) =>
        Exclusive ? gestures.Touching.Count == fingers : gestures.Touching.Count >= fingers;

    /// <summary>Finds out what the gesture is over and hands it on.</summary>
    private protected void Tell<TListener, TGesture>(Gestures gestures, TGesture gesture, Action<TListener, TGesture> message)
        where TListener : class
        where TGesture : Gesture
    {
        gesture.LookAgain(gestures);
        var target = Target.OrNone() ?? Object;
        Tell(target, gesture, message);
        var picked = Tells switch
        {
            Picked.Start => gesture.StartedOn,
            Picked.Current => gesture.Over,
            _ => null,
        };
        if (picked != target && picked.Exists())
            Tell(picked, gesture, message);
    }

    static void Tell<TListener, TGesture>(SceneObject to, TGesture gesture, Action<TListener, TGesture> message)
        where TListener : class
    {
        foreach (var component in to.Components)
        {
            if (component is not TListener listener)
                continue;
            try
            {
                message(listener, gesture);
            }
            catch (Exception error)
            {
                Log.Error(component, error);
            }
        }
    }
}
