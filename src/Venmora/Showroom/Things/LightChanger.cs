using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>A lamp that the visitor switches.</summary>
public sealed class LightChanger : Thing
{
    public Lamp? targetLight { get; set; }

    string Key => $"Light{ObjectID}";

    public bool IsOn => targetLight is { Enabled: true };
    public override string Purpose => IsOn ? Texts.Of("Lambayı söndür", "Switch the lamp off") : Texts.Of("Lambayı yak", "Switch the lamp on");

    public override IEnumerable<Vector3> Places => targetLight is null ? [] : [targetLight.Object.Position];

    protected override void OnCreated() => Switch(Kept.GetInt(Key) == 1);

    void Switch(bool on)
    {
        if (targetLight is null) return;
        // What the light shines through is bright itself.
        if ((on || IsOn) && targetLight.Object.Parent?.Get<MeshRenderer>()?.Material is { } shade) shade.Set("_Emission", on ? targetLight.Colour : Colour.Clear);
        targetLight.Enabled = on;
    }

    public void UpdateLight()
    {
        if (targetLight is null) return;
        Switch(!targetLight.Enabled);
        Kept.Set(Key, targetLight.Enabled ? 1 : 0);
    }
}
