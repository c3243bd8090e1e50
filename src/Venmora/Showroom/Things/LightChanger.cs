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

    protected override void OnCreated()
    {
        if (targetLight is not null) targetLight.Enabled = Kept.GetInt(Key) == 1;
    }

    public void UpdateLight()
    {
        if (targetLight is null) return;
        targetLight.Enabled = !targetLight.Enabled;
        Kept.Set(Key, targetLight.Enabled ? 1 : 0);
    }
}
