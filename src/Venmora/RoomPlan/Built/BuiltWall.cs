using System.Numerics;
using Engine;
using Venmora.Shell;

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
            if (x > opening.Left && x < opening.Right && y > opening.Bottom && y < opening.Top)
                return true;
        return false;
    }

    /// <summary>To be called when the object was scaled to another length or height.</summary>
    public void Build()
    {
        Need<MeshRenderer>().Mesh = WallMesh.Make(Length, Height, Thickness, openings);
        // Right behind the frames: what is left of the wall out there would glare through the panes.
        Put(
            "Outlook",
            outdoors,
            shades: false,
            WallMesh.Behind(Length, Height, Thickness / 2, openings.Where(opening => !opening.Indoors))
        );
        Put("Next room", indoors, shades: true, WallMesh.Behind(Length, Height, Thickness, openings.Where(opening => opening.Indoors)));
        var floor = WallMesh.Thresholds(Length, Height, Thickness, openings);
        // The floor's pattern goes on in the doors.
        floor.Uvs =
        [
            .. floor
                .Positions.Select(at => Object.LocalPosition + Vector3.Transform(at * Object.LocalScale, Object.LocalRotation))
                .Select(Extns.xz),
        ];
        Put(Threshold, null, shades: true, floor);
    }

    const string Threshold = "Threshold";

    /// <summary>What the floor wears.</summary>
    public void DressThresholds(Material[] floor)
    {
        if (Object.Child(Threshold) is { } threshold)
            threshold.Need<MeshRenderer>().SharedMaterials = floor;
    }

    /// <summary>Whether anything is to be seen in and behind the openings.</summary>
    public void ShowOpenings(bool on)
    {
        for (var i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i].Get<MeshRenderer>() is { } part)
                part.Unseen = !on;
    }

    void Put(string name, Material? material, bool shades, Mesh mesh)
    {
        var part = Object.Child(name);
        if (part is null && mesh.Positions.Length == 0)
            return;
        if (part is null)
            Object.Children.Add(
                part = new SceneObject(
                    name,
                    new MeshRenderer
                    {
                        OnlyFromFront = true,
                        CastsShadows = shades,
                        SharedMaterials = material is null ? [] : [material],
                    }
                )
            );
        part.Need<MeshRenderer>().Mesh = mesh;
    }

    static readonly Material outdoors = new("outlook") { Shader = "Unlit/Outlook" },
        indoors = NextRoom();

    /// <summary>Pale and calm, whatever light falls on it.</summary>
    static Material NextRoom()
    {
        var pale = new Material("next room") { Colour = Colour.Hex(0x4A4641) };
        pale.Set("_Emission", Colour.Hex(0xCFC6B8));
        pale.Set("_Glossiness", 0f);
        return pale;
    }
}
