using System.Numerics;
using Engine;

namespace Venmora.Designer;

/// <summary>
/// Where a product shall be against another one: a place along each of that one's axes. Without one, both middles are in line, and the
/// product keeps its height.
/// </summary>
public sealed class AxisChoices
{
    /// <param name="Gap">World units further out, or up.</param>
    readonly record struct Choice(int Number, float Gap);

    Choice? aside,
        ahead,
        upright;
    int last;

    // The numbers are those that controls pass; −1 is none.
    public int VerticalIndex => aside?.Number ?? -1;
    public int HorizontalIndex => ahead?.Number ?? -1;
    public int HeightIndex => upright?.Number ?? -1;
    public bool IsEmpty => (aside ?? ahead ?? upright) is null;

    /// <param name="xy">
    /// Left, right, behind and in front of the other one: 1 to 4 outside, 5 to 8 with the middle on its face, 9 to 12 inside, flush with
    /// the face. 13 gives up the place ahead, 14 the one aside.
    /// </param>
    public void Choose(int xy, float gap)
    {
        if (xy == 13)
            ahead = null;
        else if (xy > 12)
            aside = null;
        else if (xy % 4 is 1 or 2)
            (aside, last) = (new Choice(xy, gap), 0);
        else
            (ahead, last) = (new Choice(xy, gap), 1);
    }

    /// <param name="xy">
    /// At the other one's upper edge 1, 4 and 7, lower edge 2, 5 and 8, and middle 3, 6 and 9: below it, across it and above it.
    /// </param>
    public void ChooseHeight(int xy, float gap) => (upright, last) = (new Choice(xy, gap), 2);

    static Vector3 WayOf(SceneObject other, Choice choice) =>
        Beside.WayTo(
            other,
            (choice.Number % 4) switch
            {
                1 => Side.Left,
                2 => Side.Right,
                3 => Side.Back,
                _ => Side.Front,
            }
        );

    /// <summary>1 outside, 0 on the face, −1 inside.</summary>
    static int ShareOf(Choice choice) => 1 - (choice.Number - 1) / 4;

    public void Put(SceneObject product, SceneObject other)
    {
        Put(product, other, aside, Side.Right);
        Put(product, other, ahead, Side.Front);
        if (upright is not { } height || product.Get<BoxCollider>() is not { } own || other.Get<BoxCollider>() is not { } its)
            return;
        var (size, whole) = (2 * own.Reach(Vector3.UnitY), 2 * its.Reach(Vector3.UnitY));
        var below =
            ((height.Number - 1) / 3) switch
            {
                0 => 1,
                1 => 0.5f,
                _ => 0,
            } * size;
        var low = (height.Number % 3) switch
        {
            1 => whole - below,
            2 => -below,
            _ => (whole - below) / 2,
        };
        product.Position += Vector3.UnitY * (its.Middle.Y - whole / 2 + low + height.Gap - own.Middle.Y + size / 2);
    }

    static void Put(SceneObject product, SceneObject other, Choice? choice, Side axis)
    {
        if (choice is { } made)
            Beside.Set(product, other, WayOf(other, made), ShareOf(made), made.Gap);
        else
            Beside.Centre(product, other, Beside.WayTo(other, axis));
    }

    /// <summary>Where a row of copies leads: on from the place chosen last; from one inside the other product it goes inwards.</summary>
    public (Vector3 Way, float Gap)? Row(SceneObject other)
    {
        if (last == 2 && upright is { } height)
            return (height.Number is 2 or 5 ? -Vector3.UnitY : Vector3.UnitY, height.Gap);
        if ((last == 0 ? aside ?? ahead : ahead ?? aside) is not { } made)
            return null;
        return (WayOf(other, made) * (ShareOf(made) < 0 ? -1 : 1), made.Gap);
    }
}
