using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Engine;

namespace Venmora.Showroom;

/// <summary>A small thing of a showroom that can be changed where it stands. What was chosen is kept under its own number.</summary>
public abstract partial class Thing : Component, ITouched
{
    /// <summary>The names of what is kept end with the thing's number.</summary>
    [GeneratedRegex(@"^(?:Color|Texture|Material|Light)(?:First)?(\d+)$")]
    private static partial Regex KeptName();

    /// <summary>No other thing has it, in any room.</summary>
    public int ObjectID { get; set; }

    /// <summary>Shows the buttons for what was touched.</summary>
    protected static TextureManager? manager => SceneUserInterface.Exists() ? SceneUserInterface.Instance().Things : null;

    protected static KeyValues Kept => DataFolder.Current.Values;

    /// <summary>The visitor has changed it at some time.</summary>
    internal bool IsChosen => Choices(ObjectID).Any();

    static IEnumerable<string> Choices(int? number) =>
        Kept.Keys.Where(key =>
            KeptName().Match(key) is { Success: true } found
            && (number is null || found.Groups[1].Value == number.Value.ToString(CultureInfo.InvariantCulture))
        );

    /// <summary>It is as built when it is seen next.</summary>
    /// <param name="number">Absent: all things of all rooms are.</param>
    internal static void Forget(int? number = null)
    {
        foreach (var key in Choices(number))
            Kept.Delete(key);
    }

    /// <summary>What a touch is good for.</summary>
    public abstract string Purpose { get; }

    /// <summary>Where it may be marked: in its middle, and where that is hidden, farther out.</summary>
    public abstract IEnumerable<Vector3> Places { get; }

    protected override void OnFirstFrame()
    {
        if (SceneUserInterface.Exists())
            SceneUserInterface.Instance().Join(this);
    }

    void ITouched.OnTouch() => manager?.Take(Object);
}
