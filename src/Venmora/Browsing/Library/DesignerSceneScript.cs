using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Designer.Measure;
using Venmora.Products;

namespace Venmora.Browsing;

/// <summary>
/// Lets the picture of what is dragged out of a panel hang at the pointer, while view and selection rest. Its element lies over all panels
/// and catches nothing.
/// </summary>
public sealed class DesignerSceneScript : Component, IUpdate
{
    static readonly Vector2 pictureSize = new(96, 72),
        beside = new(14, 14);

    Action? dropped,
        givenUp;
    Func<bool>? fits,
        seen;
    SceneObject? forbidden;
    Vector2? lookedAt;
    Vector2 place;
    bool wasLocked,
        wasTouchable;

    public DesignerSceneScript() => _ = new SceneObject("Dragged", this).Filling();

    public SceneObject? InstantiatedPreviewImg { get; private set; }
    public bool DraggingObject { get; private set; }

    static TBOrbit? Orbit => World.Current.Find<TBOrbit>("Main Camera");
    GestureManager? Touches => Object.World!.All<GestureManager>().FirstOrDefault();

    /// <summary>Takes a copy of the picture along until the pointer is let go.</summary>
    /// <param name="dropped">Called when that happens over the scene and not over a panel.</param>
    /// <param name="fits">Whether it can be let go where the pointer is now; when left out, it can everywhere.</param>
    /// <param name="seen">Whether the scene shows the thing itself, so that its picture is not needed.</param>
    /// <param name="givenUp">Called when it was not dropped.</param>
    public void ObjectPreview(
        SceneObject template,
        Action? dropped = null,
        Func<bool>? fits = null,
        Func<bool>? seen = null,
        Action? givenUp = null
    )
    {
        if (DraggingObject)
            End();
        (this.dropped, this.fits, this.seen, this.givenUp) = (dropped, fits, seen, givenUp);
        (wasLocked, wasTouchable) = (Orbit is { Locked: true }, Touches is { TouchEnabled: true });
        DraggingObject = true;
        EnableTouch(false);
        var picture = template.Copy();
        picture.Rect.Fill();
        InstantiatedPreviewImg = new SceneObject(
            template.Name,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 8,
                Elevation = 2,
                Clips = true,
            },
            new ClosesOnEscape { Close = End }
        )
        {
            Rect = { Opacity = 0 },
            Children = { picture, ForbiddenSign().Keep(out forbidden).Hidden() },
        };
        lookedAt = null;
        place = Pointer;
        Follow();
        Object.Children.Add(InstantiatedPreviewImg);
    }

    static SceneObject ForbiddenSign()
    {
        var sign = new SceneObject(
            "Forbidden",
            new Image { Colour = Palette.Danger, Radius = 11 },
            new Row { Align = Align.Centre, Justify = Align.Centre }
        )
        {
            Children = { Ui.Icon("close", 14, Colour.White) },
        };
        sign.Rect.Pin(1, 1, -4, -4);
        (sign.Rect.Width, sign.Rect.Height) = (22, 22);
        return sign;
    }

    Vector2 Pointer => Object.World!.Interface.ToElement(Object, Object.World.Input.Pointer) + beside;

    void Follow() => Object.World!.Interface.PutAt(InstantiatedPreviewImg!, place, pictureSize.X, pictureSize.Y);

    void IUpdate.Update()
    {
        if (!DraggingObject)
            return;
        var input = Object.World!.Input;
        var overPanel = Object.World.Interface.Covers(input.Pointer);
        if (!input.Held(MouseButton.Left))
        {
            var drop = dropped;
            if (!overPanel)
                givenUp = null;
            End();
            if (!overPanel)
                drop?.Invoke();
            return;
        }
        if (fits is not null && input.Pointer != lookedAt)
        {
            lookedAt = input.Pointer;
            forbidden!.Shown = !overPanel && !fits();
        }
        place = Vector2.Distance(place, Pointer) < 1 ? Pointer : Vector2.Lerp(place, Pointer, 0.5f);
        Follow();
        // Over the panel it is still a list that can be scrolled.
        InstantiatedPreviewImg!.Rect.Opacity = overPanel || seen?.Invoke() == true ? 0 : 1;
    }

    void End()
    {
        (DraggingObject, dropped) = (false, null);
        InstantiatedPreviewImg?.Destroy();
        InstantiatedPreviewImg = null;
        if (Touches is { } touches)
            touches.TouchEnabled = wasTouchable;
        if (Orbit is { } orbit)
            orbit.Locked = wasLocked;
        givenUp?.Invoke();
        (givenUp, seen) = (null, null);
    }

    protected override void OnDisabled()
    {
        if (DraggingObject)
            End();
    }

    /// <summary>Switches touches and the camera; while something is dragged both rest whatever is asked for.</summary>
    public void EnableTouch(bool enable)
    {
        var allowed = enable && !DraggingObject;
        if (Touches is { } touches)
            touches.TouchEnabled = allowed;
        if (Orbit is { } orbit)
            orbit.Locked = !allowed;
    }
}
