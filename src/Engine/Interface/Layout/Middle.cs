using System.Numerics;

namespace Engine;

/// <summary>Children in the middle, one over the other, as large as they want to be but never larger than the room there is.</summary>
public sealed class Middle : Group
{
    public override float WantedWidth()
    {
        var widest = 0f;
        foreach (var child in Placed)
            widest = Math.Max(widest, child.WantedWidth());
        return widest + Padding.Across;
    }

    public override float WantedHeight(float width)
    {
        var highest = 0f;
        foreach (var child in Placed)
            highest = Math.Max(highest, child.WantedHeight(Math.Min(child.WantedWidth(), width - Padding.Across)));
        return highest + Padding.Down;
    }

    public override void Arrange(Vector2 size, bool mirrored)
    {
        var room = size - new Vector2(Padding.Across, Padding.Down);
        foreach (var child in Placed)
        {
            var width = Math.Min(child.WantedWidth(), room.X);
            var height = Math.Min(child.WantedHeight(width), room.Y);
            child.Place(Padding.Left + (room.X - width) / 2, Padding.Top + (room.Y - height) / 2, width, height, size, mirrored);
        }
    }
}
