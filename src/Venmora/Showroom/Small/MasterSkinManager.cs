using Engine;

namespace Venmora.Showroom;

/// <summary>Gives all surfaces and texts of the interface one colour each. They keep their own opacity; what is tagged "IgnoreMasterColor" stays as it is.</summary>
public sealed class MasterSkinManager : Component, IUpdate
{
    const string Left = "IgnoreMasterColor";

    public Colour masterImageColor { get; set; } = Colour.White;
    public Colour masterTextColor { get; set; } = new(0, 0, 0);

    /// <summary>Also what appears later.</summary>
    public bool realTimeUpdate { get; set; } = true;

    protected override void OnFirstFrame() => UpdateColors();

    void IUpdate.Update()
    {
        if (realTimeUpdate) UpdateColors();
    }

    public void UpdateColors()
    {
        var world = Object.World!;
        foreach (var image in world.All<Image>())
            if (image.Object.Tag != Left) image.Colour = masterImageColor.WithOpacity(image.Colour.A);
        foreach (var text in world.All<Text>())
            if (text.Object.Tag != Left) text.Colour = masterTextColor.WithOpacity(text.Colour?.A ?? 1);
    }
}
