using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>
/// One wall of the built room. Its object is scaled to the wall's length and height; the face towards the room lies at z = 0 and the wall
/// reaches outwards from there. The shape is made anew from the list of openings.
/// </summary>
public sealed class BuiltWall : Component
{
    /// <summary>Metres.</summary>
    public const float Thickness = 0.2f;

    List<WallOpening> openings = [];

    public IReadOnlyList<WallOpening> Openings
    {
        get => openings;
        set
        {
            openings = [.. value];
            Build();
        }
    }

    public float Length => Object.LocalScale.X;
    public float Height => Object.LocalScale.Y;

    /// <summary>Whether a point of the world on the wall's face lies in an opening.</summary>
    public bool IsOpenAt(Vector3 point)
    {
        var at = Object.PointToLocal(point);
        var (x, y) = ((at.X + 0.5f) * Length, (at.Y + 0.5f) * Height);
        foreach (var opening in openings)
            if (x > opening.Left && x < opening.Right && y > opening.Bottom && y < opening.Top) return true;
        return false;
    }

    /// <summary>To be called when the object was scaled to another length or height.</summary>
    public void Build()
    {
        Need<MeshRenderer>().Mesh = WallMesh.Make(Length, Height, Thickness, openings);
        var outlook = Object.Child("Outlook");
        if (openings.Count == 0 && outlook is null) return;
        if (outlook is null) Object.Children.Add(outlook = new SceneObject("Outlook", new MeshRenderer { OnlyFromFront = true, CastsShadows = false, SharedMaterials = [view] }));
        outlook.Need<MeshRenderer>().Mesh = WallMesh.Outlook(Length, Height, Thickness, openings);
    }

    static readonly Material view = new("outlook") { Shader = "Unlit/Outlook" };
}
