using System.Numerics;
using Engine;
using Venmora.Designer.Measure;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>Chooses the product that everything else works on. A click chooses it, the next click anywhere ends that.</summary>
public sealed partial class TouchControl(Workbench bench) : Component, ITapped, IUpdate
{
    /// <summary>Parts of products can be touched, not the boxes round them: a cushion lies inside the box of its sofa.</summary>
    public static readonly Layers Parts = Layers.Of(9, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20);

    /// <summary>Boxes of whole products.</summary>
    public static readonly Layers Products = Layers.Of(6, 7, 8, 21, 23, 24);

    /// <summary>The designer's one.</summary>
    public static TouchControl? instance => World.Current.Find<TouchControl>("SceneObjects");

    // Turns what is selected, and only then.
    readonly TwistRecogniser twistRecognizerScript = new() { Tells = Picked.Start, Enabled = false };
    TBTwistToRotate? twistScript;
    TBDragToMove? dragScript;

    TBOrbit orbitScript => bench.Orbit;

    /// <summary>A press that meets none of these ends the selection at once: beside products, and the same drag turns the camera.</summary>
    public Layers ignoredLayers { get; set; } = Parts;

    /// <summary>What distances are measured to, and what things snap to.</summary>
    public Layers MeasureLayers { get; set; } = Products.With(10, 29);

    /// <summary>What measures distances now.</summary>
    internal Measurements Measurements { get; } = new();

    /// <summary>The selected product. One that has been taken out of the room is none.</summary>
    public SceneObject? selectedObject { get; private set; }
    public bool IsObjectSelected { get; private set; }

    /// <summary>The selected product is moved up and down, not across the floor.</summary>
    public bool Y_AxisMovement { get; private set; }

    /// <summary>Another product is selected, or none; or the selected one moves another way.</summary>
    public event Action? Changed;

    public override int Order => -13;

    // A designer that was closed with a selection would leave the next one's camera frozen.
    protected override void OnCreated()
    {
        Remember(false);
        ContactRules.Set(Object.World!.Space);
        bench.Endings.Add(Ending.Carried, () =>
            dragScript.Exists() && dragScript.GiveUp() || selectedObject.OrNone()?.Get<OnWall>()?.GiveUp() == true
        );
        bench.Endings.Add(Ending.Selection, () =>
        {
            var selected = IsObjectSelected;
            DeselectObject();
            return selected;
        });
        bench.Products.Deleting += product =>
        {
            if (selectedObject is not null && selectedObject.IsIn(product))
                DeselectObject();
        };
        Object.Add(new TapRecogniser());
        Object.Add(new DragRecogniser { Tells = Picked.Start });
        Object.Add(twistRecognizerScript);
    }

    /// <summary>Whether something about the selected product is written at a point of the screen.</summary>
    public Func<Vector2, bool>? IsLabel { get; set; }

    public void OnTap(TapGesture tap)
    {
        if (bench.Modes.Current is { } mode)
        {
            mode.Clicked?.Invoke(tap);
            return;
        }
        // Who clicks on its size means the product, whatever lies behind the words.
        if (IsObjectSelected && IsLabel?.Invoke(tap.Position) == true)
            return;
        if (tap.Hit is null)
        {
            DeselectObject();
            return;
        }
        if (tap.Over is not { Tag: PlacedProducts.Tag } product || product.Get<ObjectProperties>() is not { selectable: true })
            return;
        if (IsObjectSelected)
            DeselectObject();
        else
            Select(product);
    }

    /// <summary>Makes a product the selected one, whatever was selected before.</summary>
    public void Select(SceneObject product)
    {
        if (selectedObject == product)
            return;
        if (IsObjectSelected)
            DeselectObject();
        (selectedObject, IsObjectSelected) = (product, true);
        (twistScript, dragScript) = (product.Get<TBTwistToRotate>(), product.Get<TBDragToMove>());
        foreach (var other in Object.World!.Tagged(PlacedProducts.Tag))
        {
            if (other.Get<TBDragToMove>() is { } drag)
                drag.Enabled = drag.selected = other == product;
            if (other.Get<TBTwistToRotate>() is { } twist)
                twist.Enabled = twist.Selected = other == product;
        }
        ShowCanvas(true);
        (orbitScript.yawSensitivity, orbitScript.pitchSensitivity, orbitScript.FingersAreBusy) = (0, 0, true);
        twistRecognizerScript.Enabled = true;
        if (dragScript is { } own && own.Y_Axis_Move != Y_AxisMovement)
            Y_AxisMovement = own.Y_Axis_Move;
        if (product.Get<ObjectSelected>() is null)
            product.Add(new ObjectSelected());
        Remember(true);
        OfferMaterials(product);
        Changed?.Invoke();
    }

    /// <summary>Opens the row of one of a configured product's parts.</summary>
    public void SelectObjectCatalog(SceneObject? toSelect)
    {
        if (toSelect.Exists())
            Select(toSelect);
    }

    public void DeselectObject()
    {
        if (!IsObjectSelected)
            return;
        orbitScript.yawSensitivity = TBOrbit.UsualSensitivity;
        if (!orbitScript.isTopView)
            orbitScript.pitchSensitivity = TBOrbit.UsualSensitivity;
        orbitScript.FingersAreBusy = false;
        if (twistScript.Exists())
            twistScript.Enabled = twistScript.Selected = false;
        if (dragScript.Exists())
            dragScript.Enabled = dragScript.selected = false;
        twistRecognizerScript.Enabled = false;
        ShowCanvas(false);
        selectedObject.OrNone()?.Get<ObjectSelected>()?.Destroy();
        (selectedObject, IsObjectSelected, twistScript, dragScript) = (null, false, null, null);
        Remember(false);
        Changed?.Invoke();
    }

    void ShowCanvas(bool shown)
    {
        if (selectedObject.OrNone()?.Child("SelectedCanvas") is not { } canvas)
            return;
        canvas.Shown = shown;
        foreach (var part in canvas.Children)
            part.Shown = false;
    }

    static void Remember(bool selected) => DataFolder.Current.Values.Set("IsObjectSelected", selected ? 1 : 0);

    /// <summary>From moving across the floor to moving up and down, and back. What hangs on a wall does both at once.</summary>
    public void YAxisMovementActivationDeactivation()
    {
        if (dragScript is not { } drag || selectedObject.OrNone() is not { } product || product.Get<OnWall>() is not null)
            return;
        drag.Y_Axis_Move = Y_AxisMovement = !drag.Y_Axis_Move;
        if (product.Get<Body>() is { } body)
            body.Freeze = Freeze.Rotation | (Y_AxisMovement ? Freeze.PositionX | Freeze.PositionZ : Freeze.PositionY);
        Changed?.Invoke();
    }

    void IUpdate.Update()
    {
        if (IsObjectSelected && selectedObject is not { World: not null } || IsObjectSelected && !selectedObject.Exists())
            DeselectObject();
        var input = Object.World!.Input;
        ShowPointer(input);
        if (bench.Modes.Current is not null || !input.Pressed(MouseButton.Left) || Object.World.Interface.HasPointer)
            return;
        if (Camera.Main is not { } camera)
            return;
        if (!Object.World.Space.Cast(camera.ScreenRay(input.Pointer), out _, ignoredLayers))
            DeselectObject();
    }

    System.Numerics.Vector2 lookedAt;

    /// <summary>A hand over what can be chosen, arrows over what can be moved.</summary>
    void ShowPointer(Input input)
    {
        var ui = Object.World!.Interface;
        if (bench.Modes.Current is { } mode)
        {
            ui.CursorOverScene = mode.Pointer;
            return;
        }
        // While something is held the pointer keeps its look.
        if (input.Pointer == lookedAt || input.Touches.Count > 0)
            return;
        lookedAt = input.Pointer;
        if (ui.Covers(input.Pointer))
            return;
        var over = Get<ScreenPicker>()?.Pick(input.Pointer, out _);
        ui.CursorOverScene =
            over is not { Tag: PlacedProducts.Tag } ? CursorShape.Arrow
            : over != selectedObject ? CursorShape.Hand
            : Y_AxisMovement ? CursorShape.SizeUpright
            : CursorShape.Move;
    }
}
