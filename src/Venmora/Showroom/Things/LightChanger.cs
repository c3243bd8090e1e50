/*
 * Switches a lamp and makes what it shines through glow with it. OnCreated restores the kept
 * state; after that UpdateLight flips it and keeps the new one under the thing's own key. Both go
 * through Switch, which sets the emission of the bulb and of the shades around it, then the light
 * itself.
 */
using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>A lamp that the visitor switches.</summary>
public sealed class LightChanger : Thing
{
    /// <summary>What a shade of cloth lets through: the light gets softer and warmer.</summary>
    static readonly Colour throughShade = new(1, 0.88f, 0.55f, 0.9f);

    public Lamp? targetLight { get; set; }

    string Key => $"Light{ObjectID}";

    public bool IsOn => targetLight is { Enabled: true };
    public override string Purpose =>
        IsOn ? Texts.Of("Lambayı söndür", "Switch the lamp off") : Texts.Of("Lambayı yak", "Switch the lamp on");

    public override IEnumerable<Vector3> Places => targetLight is null ? [] : [targetLight.Object.Position];

    /// <summary>
    /// Only a kept 1 lights the lamp; otherwise it goes dark, even if it was built lit.
    /// </summary>
    protected override void OnCreated() => Switch(Kept.GetInt(Key) == 1);

    void Switch(bool on)
    {
        if (targetLight is null)
            return;
        // Read before Enabled changes: a lamp that is off and stays off leaves its materials as
        // they were.
        if (on || IsOn)
        {
            // What the light shines through is bright itself.
            var (bulb, light) = (targetLight.Object.Parent?.Get<MeshRenderer>(), targetLight.Colour);
            bulb?.Material?.Set("_Emission", on ? light : Colour.Clear);
            // White light (1, 1, 1) gives (1, 0.88, 0.55); the alpha is 0.9 whatever the light
            // has.
            var soft = new Colour(light.R * throughShade.R, light.G * throughShade.G, light.B * throughShade.B, throughShade.A);
            foreach (var shade in Object.All<MeshRenderer>())
                if (shade != bulb && Surrounds(shade))
                    shade.Material?.Set("_Emission", on ? soft : Colour.Clear);
        }
        targetLight.Enabled = on;
    }

    /// <summary>Metal around the light, such as the lamp's holder, lets none through.</summary>
    bool Surrounds(MeshRenderer part) =>
        part.Mesh is { } mesh
        && mesh.Bounds.Transformed(part.Object.ToWorld).Distance(targetLight!.Object.Position) == 0
        && part.SharedMaterials is [var worn, ..]
        && Math.Max(worn.GetNumber("_Metallic"), worn.GetNumber("_MetallicStrength")) < 0.5f;

    public void UpdateLight()
    {
        if (targetLight is null)
            return;
        Switch(!targetLight.Enabled);
        Kept.Set(Key, targetLight.Enabled ? 1 : 0);
    }
}
