using System.Runtime.CompilerServices;
using Engine;

namespace Venmora.Showroom;

/// <summary>
/// Gives all surfaces and texts of the interface one colour each, for as long as the visitor is in the showroom that brings it. They keep
/// their own opacity; what is tagged "IgnoreMasterColor" stays as it is.
/// </summary>
public sealed class MasterSkinManager : Component, IUpdate
{
    const string Left = "IgnoreMasterColor";

    // Lists come and go while the visitor is there, and nobody holds on to theirs.
    readonly ConditionalWeakTable<Image, StrongBox<Colour>> images = [];
    readonly ConditionalWeakTable<Text, StrongBox<Colour?>> texts = [];

    public Colour masterImageColor { get; set; } = Colour.White;
    public Colour masterTextColor { get; set; } = new(0, 0, 0);

    /// <summary>Also what appears later.</summary>
    public bool realTimeUpdate { get; set; } = true;

    /// <summary>Showrooms let theirs work. One that comes with a product must not colour the designer.</summary>
    internal bool Allowed { get; set; }

    protected override void OnFirstFrame() => UpdateColors();

    void IUpdate.Update()
    {
        if (realTimeUpdate)
            UpdateColors();
    }

    public void UpdateColors()
    {
        if (!Allowed)
            return;
        var world = Object.World!;
        foreach (var image in world.All<Image>())
        {
            var wanted = masterImageColor.WithOpacity(image.Colour.A);
            if (image.Object.Tag == Left || image.Colour == wanted)
                continue;
            images.AddOrUpdate(image, new(image.Colour));
            image.Colour = wanted;
        }
        foreach (var text in world.All<Text>())
        {
            var wanted = masterTextColor.WithOpacity(text.Colour?.A ?? 1);
            if (text.Object.Tag == Left || text.Colour == wanted)
                continue;
            texts.AddOrUpdate(text, new(text.Colour));
            text.Colour = wanted;
        }
    }

    // Much of the interface outlives the showroom.
    protected override void OnDisabled()
    {
        foreach (var (image, colour) in images)
            image.Colour = colour.Value;
        foreach (var (text, colour) in texts)
            text.Colour = colour.Value;
        images.Clear();
        texts.Clear();
    }
}
