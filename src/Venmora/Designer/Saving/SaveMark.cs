using System.Globalization;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Says beside the design's name where its last state lies.</summary>
sealed class SaveMark : Component
{
    readonly Image ground;
    readonly Text line;
    readonly SceneObject cloud, noCloud;

    public SaveMark()
    {
        (cloud, noCloud) = (Ui.Icon("cloud", 14), Ui.Icon("cloud-off", 14));
        _ = new SceneObject("SaveMark", this, new Image { Radius = 4 }, new Row { Padding = (8, 3), Spacing = 6 })
        {
            Children = { cloud, noCloud, Ui.Label("Text", "", TextStyle.Micro).Keep(out line) }
        }.Hidden();
        ground = Need<Image>();
    }

    public void Show(SaveState state, bool changed)
    {
        var time = state.At.Date == DateTime.Today ? state.At.ToString(Texts.InTurkish ? "HH.mm" : "HH:mm", CultureInfo.InvariantCulture)
            : state.At.ToString("d MMM", CultureInfo.GetCultureInfo(Texts.InTurkish ? "tr-TR" : "en-GB"));
        line.Content = state.Busy ? Texts.Of(state.Doing.Turkish, state.Doing.English)
            : changed ? Texts.Of("Kaydedilmedi", "Not saved")
            : state.Place == SavePlace.Device ? Texts.Of($"Bu cihazda {time}", $"On this device {time}")
            : Texts.Of($"Kaydedildi {time}", $"Saved {time}");
        var warns = !state.Busy && !changed && state.Place == SavePlace.Device;
        (cloud.Shown, noCloud.Shown) = (!state.Busy && !changed && !warns, warns);
        (line.Colour, ground.Colour) = warns ? (Palette.Warn, Palette.WarnTint) : (Palette.Ink2, Palette.Track);
        foreach (var icon in (SceneObject[])[cloud, noCloud]) icon.Need<Icon>().Colour = line.Colour;
        Object.Shown = state.Busy || changed || state.Place != SavePlace.Nowhere;
    }
}
