/*
 * Builds the toolbar of the photo, the hint for fitting the grid and the button that brings a
 * saved viewpoint back. Clicks go to PhotoBackground or the orbit, and Follow then reads the state
 * back from them and from the lens and sets what is shown, enabled and written. It runs when the
 * photo, the lens slider or, under lock, the mode changes, and after Save and Turn. Anything new
 * that depends on this state belongs in Follow.
 */
using Engine;
using Venmora.Designer.Measure;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>What belongs to the photo behind the room: its lock, its lens, the saved viewpoints and the painter.</summary>
public sealed class PhotoBar : Component
{
    const float SliderWidth = 120,
        NarrowSlider = 72;

    readonly Workbench bench;
    readonly PhotoBackground photo;
    readonly TBOrbit orbit;
    readonly Lens lens;
    /// <summary>
    /// Mirrors the lens's own slider. A drag here writes to that one, whose Changed runs Follow,
    /// which sets this one quietly, so the two do not call each other in a circle.
    /// </summary>
    readonly Slider slider;
    readonly Text degrees,
        position;
    readonly Button locked,
        before,
        after;
    readonly SceneObject painter,
        lensName,
        sliderObject,
        hint;
    /// <summary>
    /// These objects are handed in by the caller, but Follow sets their Shown on each run and
    /// overwrites what others have set.
    /// </summary>
    readonly SceneObject[] whileLocked,
        whileOn;

    /// <param name="choose">Lets the user choose another photo.</param>
    /// <param name="painter">Its button, which waits for the lock.</param>
    /// <param name="whileLocked">Of no use while the photo holds the camera.</param>
    /// <param name="whileOn">Of no use as long as there is a photo.</param>
    public PhotoBar(
        Workbench bench,
        PhotoBackground photo,
        Lens lens,
        Action choose,
        SceneObject painter,
        SceneObject[] whileLocked,
        SceneObject[] whileOn
    )
    {
        this.bench = bench;
        this.photo = photo;
        orbit = bench.Orbit;
        this.lens = lens;
        this.painter = painter;
        this.whileLocked = whileLocked;
        this.whileOn = whileOn;
        hint = Bars.Sentence(
            "PhotoHint",
            (
                "Izgarayı duvarlara oturtun: çekerek çevirin, sağ tuşla kaydırın, tekerlekle yaklaşın.",
                "Lay the grid over the walls: drag to turn, right-drag to move, wheel to come closer."
            ),
            ("Kilitle", "Lock"),
            photo.LockOrUnlock,
            "lock"
        );
        Saved = Ui.IconButton("LoadPosition", "pin", "", ShowSaved).Says("Kayıtlı bakış", "Saved viewpoint").Hidden();
        slider = new Slider { Least = lens.Slider.Least, Most = lens.Slider.Most };
        slider.Changed += value => lens.Slider.Value = value;
        lens.Slider.Changed += _ => Follow();
        sliderObject = new SceneObject("FieldOfView", slider, new Tooltip()) { Rect = { Width = SliderWidth } }.Says(
            "Fotoğrafın görüş açısı",
            "The photo's field of view"
        );
        Bars.Tools(
                "BackgroundModeButtons",
                upright: false,
                Ui.Button("ChoosePhoto", "", ButtonKind.Quiet, clicked: choose).Says("Fotoğraf", "Photo"),
                Ui.IconButton("LockPhoto", "lock", "", photo.LockOrUnlock)
                    .Says("Odayı fotoğrafa kilitle", "Lock the room to the photo")
                    .Keep(out locked),
                Ui.Gap(4),
                Ui.Label("LensName", "", TextStyle.Compact, Palette.Ink2).Says("Görüş açısı", "Field of view").Keep(out lensName),
                Ui.Gap(6),
                sliderObject,
                Ui.Gap(6),
                Ui.Label("Degrees", "", TextStyle.Compact.Amount).Sized(width: 32).Keep(out degrees),
                Ui.IconButton("SavePosition", "pin", "", Save).Says("Bu bakışı kaydet", "Save this viewpoint"),
                Ui.IconButton("PreviousPosition", "chevron-left", "", () => Turn(next: false), Ui.Small)
                    .Says("Önceki bakış", "Previous viewpoint")
                    .Keep(out before),
                Ui.Label("Position", "", TextStyle.Compact.Amount).Keep(out position),
                Ui.IconButton("NextPosition", "chevron-right", "", () => Turn(next: true), Ui.Small)
                    .Says("Sonraki bakış", "Next viewpoint")
                    .Keep(out after),
                painter,
                Ui.IconButton("CloseBackground", "close", "", TakeAway).Says("Fotoğrafı kaldır", "Remove the photo")
            )
            .Add(this);
        // The component has its Object only once it has been added to the toolbar above, so
        // everything that touches Object comes after that.
        Object.Add(new AdjustScreen { Arrange = shape => Fit(shape) });
        Object.Rect.Pin(0.5f, 1, 0, -16);
        // The constructor subscribes but does not call Follow itself, so the bar starts in the
        // state that fits a photo that is off.
        Object.Hidden();
        photo.Changed += Follow;
        // What made way for a mode comes back when that ends.
        bench.Modes.Changed += () =>
        {
            if (photo.Locked)
                Follow();
        };
    }

    /// <summary>Brings a saved viewpoint back when no photo is shown.</summary>
    public SceneObject Saved { get; }

    /// <summary>
    /// Only a wide window has room for the lens's name and the 120 slider; the others get 72 and no
    /// name.
    /// </summary>
    void Fit(WindowShape shape)
    {
        var wide = shape == WindowShape.Wide;
        lensName.Shown = wide;
        sliderObject.Rect.Width = wide ? SliderWidth : NarrowSlider;
    }

    /// <summary>
    /// Saving does not pass through the photo's Changed, so Follow is called here to renew the
    /// count and show the arrows after the first save.
    /// </summary>
    public void Save()
    {
        orbit.SavePosition();
        Object.World!.Interface.Toast(Texts.Of("Bakış kaydedildi.", "Viewpoint saved."), "pin");
        Follow();
    }

    public void Turn(bool next)
    {
        orbit.ChangePosition(next);
        Follow();
    }

    /// <summary>A saved viewpoint brings its photo back.</summary>
    public void ShowSaved()
    {
        // The order matters: BeginHere locks the camera where it stands, so the viewpoint has to
        // be taken up first. Its lock raises Changed, which runs Follow.
        bench.Modes.LookElsewhere();
        orbit.ChangePosition(true);
        photo.BeginHere();
    }

    public void TakeAway()
    {
        // Both are read before End, which sets the photo to null and releases the lock.
        var (was, wasLocked) = (photo.Photo, photo.Locked);
        photo.End();
        if (was is null)
            return;
        Object.World!.Interface.Toast(
            Texts.Of("Fotoğraf kaldırıldı.", "The photo was removed."),
            "image",
            action: Texts.Of("Geri al", "Undo"),
            act: () =>
            {
                // Begin reads the pose from the photo to place the camera, so the photo is set
                // first. Begin leaves it unlocked, so the toggle after it can only lock; a photo
                // that was being fitted comes back with its grid.
                photo.Photo = was;
                photo.Begin();
                if (wasLocked)
                    photo.LockOrUnlock();
            },
            owner: Object
        );
    }

    /// <summary>
    /// Derives everything from the current state and keeps none of its own, so it may run at any
    /// time and repeatedly.
    /// </summary>
    void Follow()
    {
        Object.Shown = photo.On;
        painter.Shown = photo is { On: true, Locked: true };
        foreach (var item in whileLocked)
            item.Shown = !photo.Locked;
        foreach (var item in whileOn)
            item.Shown = !photo.On;
        // No list of saved positions counts as an empty one, which hides the arrows, the number
        // and the Saved button.
        var count = orbit.SavedPositions?.Count ?? 0;
        Saved.Shown = !photo.On && count > 0;
        foreach (var item in (SceneObject[])[before.Object, position.Object, after.Object])
            item.Shown = count > 0;
        // savedIndex counts from zero: 1 of 3 reads "2/3". The minimum keeps an index past the end
        // within the count, so 3 of 3 reads "3/3" and not "4/3".
        position.Content = $"{Math.Min(orbit.savedIndex + 1, count)}/{count}";
        slider.SetQuietly(lens.Slider.Value);
        // Under lock the field of view is part of the fit, so neither this slider nor the lens
        // itself is left free.
        slider.Interactable = lens.Free = !photo.Locked;
        degrees.Content = $"{lens.Slider.Value:0}°";
        locked.Active = photo.Locked;
        // The hint is there only while the grid is being fitted. Each step of the lens slider
        // comes through here, so Open and Close are called again with the same hint.
        if (photo is { On: true, Locked: false })
            bench.LowerBar.Open(hint);
        else
            bench.LowerBar.Close(hint);
    }
}
