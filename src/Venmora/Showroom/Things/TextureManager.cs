/*
 * Keeps one bar of buttons beside the thing that was touched last: arrows and a name for a
 * Changer, a switch for a lamp. Take picks the thing, measures its box colliders and opens the
 * bar; from then on Follow, run at late update, brings the name or the switch up to date and moves
 * the bar with the camera. The bar closes when the thing leaves the view, by Escape, or when there
 * is no thing or main camera. Closing only hides it, while Forget drops the thing too.
 */
using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>The buttons for the thing that was touched last. They stand beside it.</summary>
public sealed class TextureManager : Component, ILateUpdate
{
    const float Beside = 12,
        Edge = 16;

    /// <summary>From the lower and from the upper edge, as the room's own bars lie there.</summary>
    const float Lowest = 92,
        Highest = 136;

    readonly SceneUserInterface showroom;
    readonly SceneObject steps,
        light;
    readonly Toggle on;
    /// <summary>
    /// The box around the thing's box colliders, measured once in Take.
    /// </summary>
    Bounds place;
    bool seen;

    public TextureManager(SceneUserInterface showroom)
    {
        this.showroom = showroom;
        static SceneObject Arrow(string name, string icon, string turkish, string english, Action clicked) =>
            Ui.IconButton(name, icon, " ", clicked, Ui.Large).Says(turkish, english);
        steps = new SceneObject("Steps", new Row())
        {
            Children =
            {
                Arrow("prev", "chevron-left", "Önceki", "Previous", () => (Shown as Changer)?.Step(-1)),
                Ui.Label("TextureName", "", TextStyle.Body.Medium, align: TextAlign.Centre).Keep(out Text name),
                Arrow("next", "chevron-right", "Sonraki", "Next", () => (Shown as Changer)?.Step(1)),
            },
        };
        TextureName = name;
        light = new SceneObject("Light", new Row { Padding = (12, 0) })
        {
            Rect = { Height = Ui.Large },
            Children = { Ui.Toggle("lightButton", ToggleKind.Switch, "Işık", _ => ToggleLight()).Says("Işık", "Light") },
        };
        on = light.FirstBelow<Toggle>(hiddenToo: true)!;
        var bar = Ui.Bar("TextureManager", steps, light);
        bar.Add(this);
        bar.Add(new ClosesOnEscape { Close = Close });
        (bar.Rect.AnchorMin, bar.Rect.AnchorMax, bar.Rect.Pivot) = (Vector2.Zero, Vector2.Zero, new Vector2(0.5f, 0));
        bar.Shown = false;
    }

    public ColorChanger? currentColorChanger
    {
        get => field.OrNone();
        private set;
    }
    public TextureChanger? currentTextureChanger
    {
        get => field.OrNone();
        private set;
    }
    public MaterialChanger? currentMaterialChanger
    {
        get => field.OrNone();
        private set;
    }
    public LightChanger? currentLightChanger
    {
        get => field.OrNone();
        private set;
    }

    public Text TextureName { get; }

    /// <summary>What the buttons change.</summary>
    public Thing? Shown
    {
        get => field.OrNone();
        private set;
    }

    /// <summary>The object whose buttons are open.</summary>
    public SceneObject? Current => Object.Shown ? Shown?.Object : null;

    /// <summary>Shows the buttons of a thing. Where it can be changed in several ways, the last one has them.</summary>
    public void Take(SceneObject thing)
    {
        if (showroom.IsCovered)
            return;
        // Later components overwrite Shown, so with a ColorChanger before a TextureChanger the
        // arrows step the textures. Kinds that the thing lacks keep their former changer.
        foreach (var part in thing.Components)
            switch (part)
            {
                case ColorChanger colour:
                    Shown = currentColorChanger = colour;
                    break;
                case TextureChanger texture:
                    Shown = currentTextureChanger = texture;
                    break;
                case MaterialChanger material:
                    Shown = currentMaterialChanger = material;
                    break;
                case LightChanger lamp:
                    Shown = currentLightChanger = lamp;
                    break;
            }
        Object.Shown = true;
        (steps.Shown, light.Shown) = (Shown is Changer, Shown is LightChanger);
        (place, seen) = (thing.All<BoxCollider>().Aggregate(Bounds.None, (all, one) => all.With(one.Bounds)), false);
        Follow();
        // Who came by keyboard goes on with it.
        if (Object.World!.Interface is { ShowsFocus: true } ui)
            ui.Focus = Shown is Changer ? steps.Children[2] : on.Object;
    }

    /// <summary>
    /// Shown stays set, but Current gives null as soon as the bar is hidden.
    /// </summary>
    public void Close() => Object.Shown = false;

    /// <summary>The room is left.</summary>
    internal void Forget()
    {
        Close();
        (Shown, currentColorChanger, currentTextureChanger, currentMaterialChanger, currentLightChanger) = (null, null, null, null, null);
    }

    /// <summary>
    /// The switch is seen only while Shown is a LightChanger, and Take sets both properties to the
    /// same lamp.
    /// </summary>
    public void ToggleLight() => currentLightChanger?.UpdateLight();

    void ILateUpdate.LateUpdate() => Follow();

    void Follow()
    {
        // HasTurnedAway comes last, as it changes state: it notes whether the box is in view.
        if (Shown is not { } thing || Camera.Main is not { } camera || HasTurnedAway(camera))
        {
            Close();
            return;
        }
        // The lamp rules the switch; raising the switch's handler here would flip the lamp again.
        if (thing is LightChanger lamp)
            on.SetQuietly(lamp.IsOn);
        // At −1 no choice is seen, and a NameOf that reads a list would look outside it.
        if (thing is Changer changer)
            TextureName.Content = changer.Shown is var choice and >= 0 ? changer.NameOf(choice) : "";
        var (ui, at) = (Object.World!.Interface, camera.WorldToScreen(place.Centre with { Y = place.Max.Y }));
        var (corner, free) = ui.PlaceOf(showroom.Free);
        // The pivot is the bar's middle, so half its width is kept free too: a corner at 0, a free
        // width of 1000 and a bar of 200 give 116 to 884.
        var (low, high) = (corner.X + Edge + Object.Rect.Size.X / 2, corner.X + free.X - Edge - Object.Rect.Size.X / 2);
        // What lies behind the visitor keeps its buttons at the edge.
        var beside = at.Z > 0 ? new Vector2(at.X, at.Y) / ui.Scale : new Vector2((low + high) / 2, 0);
        // Math.Max keeps the limits in order, since Clamp throws when the lower exceeds the upper.
        // A thing behind the camera has height 0, and 0 + 12 is raised to 92.
        Object.Rect.Position = new Vector2(
            Math.Clamp(beside.X, low, Math.Max(low, high)),
            Math.Clamp(beside.Y + Beside, Lowest, Math.Max(Lowest, ui.Size.Y - Highest))
        );
    }

    /// <summary>Whoever looks elsewhere has done with the thing. Of one that he stands on, he may not see as much as a corner.</summary>
    bool HasTurnedAway(Camera camera)
    {
        // Only in view and then out of it counts: a box that has not been seen since Take keeps
        // its bar open.
        var before = seen;
        seen = SceneUserInterface.IsInView(camera, place);
        return before && !seen;
    }
}
