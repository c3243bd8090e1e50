using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>A small thing of a showroom that can be changed where it stands. What was chosen is kept under its own number.</summary>
public abstract class Thing : Component, ITouched
{
    /// <summary>No other thing has it, in any room.</summary>
    public int ObjectID { get; set; }

    /// <summary>Shows the buttons for what was touched.</summary>
    protected static TextureManager? manager => SceneUserInterface.Exists() ? SceneUserInterface.Instance().Things : null;

    protected static KeyValues Kept => DataFolder.Current.Values;

    /// <summary>What a touch is good for.</summary>
    public abstract string Purpose { get; }

    /// <summary>Where it may be marked: in its middle, and where that is hidden, farther out.</summary>
    public abstract IEnumerable<Vector3> Places { get; }

    protected override void OnFirstFrame()
    {
        if (SceneUserInterface.Exists()) SceneUserInterface.Instance().Join(this);
    }

    void ITouched.OnTouch() => manager?.Take(Object);
}
