using System.Globalization;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Says beside the design's name where its last state lies.</summary>
sealed class SaveMark : Component
{
    readonly Image ground;
    readonly Text line,
        when;
    readonly SceneObject cloud,
        noCloud,
        pen;
    readonly Tooltip tip = new();
    (SaveState State, bool Changed) shown;

    public SaveMark()
    {
        (cloud, noCloud, pen) = (Ui.Icon("cloud", 14), Ui.Icon("cloud-off", 14), Ui.Icon("edit", 14));
        _ = new SceneObject(
            "SaveMark",
            this,
            new Image { Radius = 4, Catches = true },
            new Row { Padding = (8, 3), Spacing = 6 },
            new AdjustScreen { Arrange = _ => Adjust() },
            tip
        )
        {
            Children =
            {
                cloud,
                noCloud,
                pen,
                Ui.Label("Text", "", TextStyle.Micro).Keep(out line),
                Ui.Label("When", "", TextStyle.Micro).Keep(out when),
            },
        }.Hidden();
        // The time follows the words, whatever the direction of reading.
        Object.Rect.FixedDirection = true;
        ground = Need<Image>();
    }

    /// <summary>The same words on the picture of a card, for what has not reached the server.</summary>
    internal static SceneObject Waiting()
    {
        var mark = new SceneObject(
            "SaveMark",
            new Image { Radius = 4, Colour = Palette.WarnTint },
            new Row { Padding = (8, 3), Spacing = 6 }
        )
        {
            Children =
            {
                Ui.Icon("cloud-off", 14, Palette.Warn),
                Ui.Label("Text", "", TextStyle.Micro, Palette.Warn).Says("Bu cihazda", "On this device"),
            },
        };
        mark.Rect.Pin(0, 0, 10, 10);
        return mark;
    }

    /// <summary>It says something else now, which takes more or less room.</summary>
    public event Action? Told;

    /// <summary>Only its picture is shown, which explains itself to the pointer: the bar has no room for words.</summary>
    public bool Brief
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Adjust();
        }
    }

    /// <summary>A tall window's bar has no room for the time.</summary>
    void Adjust()
    {
        (line.Object.Shown, tip.Enabled) = (!Brief, Brief);
        when.Object.Shown = !Brief && Object.World?.Interface.Shape != WindowShape.Tall && when.Content.Length > 0;
        // In words it needs no picture as long as nothing is safe.
        pen.Shown = Brief && !cloud.Shown && !noCloud.Shown;
    }

    protected override void OnEnabled() => Translation.Changed += SayAgain;

    protected override void OnDisabled() => Translation.Changed -= SayAgain;

    void SayAgain() => Show(shown.State, shown.Changed);

    public void Show(SaveState state, bool changed)
    {
        shown = (state, changed);
        var time =
            state.At.Date == DateTime.Today
                ? state.At.ToString(Texts.InTurkish ? "HH.mm" : "HH:mm", CultureInfo.InvariantCulture)
                : state.At.ToString("d MMM", Dates.Culture);
        // Small windows have no room for more.
        var (turkish, english) = Object.World?.Interface.Shape == WindowShape.Wide ? state.Doing : default(SaveState).Doing;
        line.Content =
            state.Busy ? Texts.Of(turkish, english)
            : changed ? Texts.Of("Kaydedilmedi", "Not saved")
            : state.Place == SavePlace.Device ? Texts.Of("Bu cihazda", "On this device")
            : Texts.Of("Kaydedildi", "Saved");
        when.Content = state.Busy || changed || state.At == default ? "" : time;
        var warns = !state.Busy && !changed && state.Place == SavePlace.Device;
        (cloud.Shown, noCloud.Shown) = (!state.Busy && !changed && !warns, warns);
        (line.Colour, when.Colour, ground.Colour) = warns
            ? (Palette.Warn, Palette.Warn, Palette.WarnTint)
            : (Palette.Ink2, Palette.Ink2, Palette.Track);
        foreach (var icon in (SceneObject[])[cloud, noCloud, pen])
            icon.Need<Icon>().Colour = line.Colour;
        tip.Text = $"{line.Content} {when.Content}".TrimEnd();
        Adjust();
        Object.Shown = state.Busy || changed || state.Place != SavePlace.Nowhere;
        Told?.Invoke();
    }
}
