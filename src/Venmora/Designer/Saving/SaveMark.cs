using System.Globalization;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Says beside the design's name where its last state lies.</summary>
sealed class SaveMark : Component
{
    readonly Image ground;
    readonly Text line, when;
    readonly SceneObject cloud, noCloud;
    (SaveState State, bool Changed) shown;

    public SaveMark()
    {
        (cloud, noCloud) = (Ui.Icon("cloud", 14), Ui.Icon("cloud-off", 14));
        _ = new SceneObject("SaveMark", this, new Image { Radius = 4 }, new Row { Padding = (8, 3), Spacing = 6 }, new AdjustScreen { Arrange = Adjust })
        {
            Children = { cloud, noCloud, Ui.Label("Text", "", TextStyle.Micro).Keep(out line), Ui.Label("When", "", TextStyle.Micro).Keep(out when) }
        }.Hidden();
        // The time follows the words, whatever the direction of reading.
        Object.Rect.FixedDirection = true;
        ground = Need<Image>();
    }

    /// <summary>A tall window's bar has no room for the time.</summary>
    void Adjust(WindowShape shape) => when.Object.Shown = shape != WindowShape.Tall && when.Content.Length > 0;

    protected override void OnEnabled() => Translation.Changed += SayAgain;
    protected override void OnDisabled() => Translation.Changed -= SayAgain;

    void SayAgain() => Show(shown.State, shown.Changed);

    public void Show(SaveState state, bool changed)
    {
        shown = (state, changed);
        var time = state.At.Date == DateTime.Today ? state.At.ToString(Texts.InTurkish ? "HH.mm" : "HH:mm", CultureInfo.InvariantCulture)
            : state.At.ToString("d MMM", Dates.Culture);
        // Small windows have no room for more.
        var (turkish, english) = Object.World?.Interface.Shape == WindowShape.Wide ? state.Doing : default(SaveState).Doing;
        line.Content = state.Busy ? Texts.Of(turkish, english)
            : changed ? Texts.Of("Kaydedilmedi", "Not saved")
            : state.Place == SavePlace.Device ? Texts.Of("Bu cihazda", "On this device")
            : Texts.Of("Kaydedildi", "Saved");
        when.Content = state.Busy || changed || state.At == default ? "" : time;
        var warns = !state.Busy && !changed && state.Place == SavePlace.Device;
        (cloud.Shown, noCloud.Shown) = (!state.Busy && !changed && !warns, warns);
        (line.Colour, when.Colour, ground.Colour) = warns ? (Palette.Warn, Palette.Warn, Palette.WarnTint) : (Palette.Ink2, Palette.Ink2, Palette.Track);
        foreach (var icon in (SceneObject[])[cloud, noCloud]) icon.Need<Icon>().Colour = line.Colour;
        if (Object.World is { } world) Adjust(world.Interface.Shape);
        Object.Shown = state.Busy || changed || state.Place != SavePlace.Nowhere;
    }
}
