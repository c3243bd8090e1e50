using Engine;
using Venmora.Browsing;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>
/// The configurator: shows a product alone, with what can be chosen for it and for the products that it consists of. The designer rests
/// meanwhile. However it is closed, what was chosen stays.
/// </summary>
public sealed partial class CatalogHandler : Component
{
    readonly Workbench bench;
    readonly TouchControl touch;
    readonly SettingsPanel settings;
    readonly ProductHand hand;
    readonly ConfiguratorStage stage;
    readonly ConfiguratorCanvas canvas;
    readonly PartsPanel parts;
    readonly ValuesPanel values;
    readonly PriceBar price;
    readonly Toggle front,
        doors,
        edges,
        measures;
    readonly FittingLines lines;
    readonly SceneObject fittings,
        zoom;
    readonly DesignerSceneScript carrying = new();

    CatalogSelection? holder;
    ConfiguredState? before;
    bool opening;

    /// <summary>Something was configured. Until it is a step of the history, the design is unsaved all the same.</summary>
    bool changed
    {
        get;
        set
        {
            field = value;
            if (value)
                bench.History.TellChanged();
        }
    }

    /// <summary>Somebody wants to sign in; told with what follows when he has.</summary>
    public event Action<Action>? SigningIn;

    public CatalogHandler(
        Workbench bench,
        TouchControl touch,
        SettingsPanel settings,
        ProductHand hand,
        ObjectFunctionalities operations,
        DemoScript pictures
    )
    {
        (this.bench, this.touch, this.settings, this.hand) = (bench, touch, settings, hand);
        stage = new ConfiguratorStage(bench, settings);
        parts = new PartsPanel(ShowPart, OpenValues, BackToGroupObjects);
        parts.Collapsed += ShowParts;
        values = new ValuesPanel(CloseCatalogPropertiesPanel);
        values.Object.Shown = false;
        price = new PriceBar(DeActivateCatalogCanvas, () => Run(Learn()));
        // Beside open values there is no room for more words.
        static SceneObject Wordless(string name, string icon, Action<bool> changed)
        {
            var tool = Ui.Toggle(name, ToggleKind.Tool, "", changed, icon: icon);
            tool.Add(new Tooltip());
            return tool;
        }
        var tools = Bars.Tools(
            "StageTools",
            upright: false,
            Ui.Toggle("FrontViewToggle", ToggleKind.Tool, "-", SetFrontView, icon: "view-front").Says("Önden", "Front").Keep(out front),
            Ui.Toggle("HideDoorButton", ToggleKind.Tool, "-", _ => HideDoor(), icon: "door")
                .Says("Kapakları gizle", "Hide the doors")
                .Keep(out doors),
            Ui.Button("aksesuarButton", "", ButtonKind.Quiet, "plus", addInnerObject)
                .Says("İç donanım ekle", "Add a fitting")
                .Keep(out fittings),
            Wordless("aksesuarMeasuresToggle", "dimension", SetAksesuarMeasures)
                .Says("İç donanımın ölçüleri", "Distances of the fittings")
                .Keep(out measures),
            Wordless("WireFrameToggle", "cube", on => bench.Orbit.Need<Camera>().EdgeView = on).Says("Kenarlar", "Edges").Keep(out edges)
        );
        lines = new FittingLines(touch);
        zoom = new ZoomBar(bench.Orbit, stage.ShowUsual, "Ürünü sığdır", "Fit the product").Object;
        canvas = new ConfiguratorCanvas(
            bench,
            stage,
            parts,
            values,
            price,
            tools,
            zoom,
            new FittingBar(touch, operations, DeletePart).Object,
            lines.Object,
            pictures.TakeScreenshot,
            DeActivateCatalogCanvas
        );
        canvas.Object.Children.Add(carrying.Object);
        Tool = new ProductTool(
            Ui.Button("configButton", "", ButtonKind.Soft, "sliders", () => ActivateCatalogCanvas(touch.selectedObject))
                .Says("Yapılandır", "Configure"),
            product => product.Get<ObjectProperties>() is { ActivateCatalogBus: true }
        );
        touch.Changed += FollowSelection;
        bench.Products.Moved += (_, _) =>
        {
            if (targetObject is not null)
                changed = true;
        };
        // A copy may have been made while it was awaited what a texture costs on the other product.
        bench.Products.Placed += product =>
        {
            if (WornChoices.Lacks(product))
                Complete([product]);
        };
        bench.Endings.Add(Ending.Configurator, EndOne);
    }

    public static CatalogHandler? instance => World.Current.Find<CatalogHandler>("CatalogBus");

    /// <summary>Opens the selected product here.</summary>
    public ProductTool Tool { get; }

    public SceneObject Stage => stage.Object;
    public SceneObject Canvas => canvas.Object;

    /// <summary>The designer's own interface, which rests meanwhile.</summary>
    public SceneObject? Covers { get; set; }

    /// <summary>The product on the stage; none while the configurator is closed.</summary>
    public SceneObject? targetObject { get; private set; }
    public bool objectConfigurationActive => targetObject is not null;

    /// <summary>The doors that the product has now.</summary>
    public SceneObject? currentDoor => targetObject is { } product ? ProductShape.DoorOf(product) : null;

    public void ActivateCatalogCanvas(SceneObject? product)
    {
        if (targetObject is not null || !product.Exists() || product.Get<ObjectProperties>() is not { } record)
            return;
        bench.Modes.End();
        touch.DeselectObject();
        before = new ConfiguredState(product);
        changed = false;
        bench.History.Resting = true;
        holder = CatalogSelection.HolderOf(product) ?? product.Add(new CatalogSelection());
        targetObject = product;
        foreach (var part in Fittings.Of(product))
            SetPart(part, open: true);

        (front.On, edges.On, parts.Collapses) = (false, false, false);
        doors.Object.Shown = currentDoor is not null;
        doors.SetQuietly(currentDoor is { Shown: false });
        fittings.Shown = measures.Object.Shown = record.Layer == "1" || record.kodu == "FGB427";
        SetAksesuarMeasures(measures.On);
        canvas.SetNameAndIdText(PartsPanel.NameOf(product), record.kodu);
        stage.Begin(product);
        if (Covers is not null)
            Covers.Shown = false;
        canvas.Open();
        stage.Arrive();

        if (record.GroupedObject)
            ShowParts();
        else
            parts.BeginProperties();
        setPriceText();
        Run(Learn());
    }

    void SetPart(SceneObject part, bool open)
    {
        if (part.Get<TBDragToMove>() is not { } drag)
            return;
        (drag.objectConfigurationActive, drag.catHandTargetObjectLayer) = (open, targetObject?.Get<ObjectProperties>()?.Layer);
    }

    /// <summary>Back into the room, where the product stands as before, with all that was chosen.</summary>
    void DeActivateCatalogCanvas()
    {
        if (targetObject is not { } product)
            return;
        touch.DeselectObject();
        CloseCatalogPropertiesPanel();
        MakeWay(false);
        front.On = false;
        if (currentDoor is { } door)
            product.Need<ObjectProperties>().isDoorOpen = door.Shown;
        foreach (var part in Fittings.Of(product))
            SetPart(part, open: false);
        lines.Measure(null);
        // Whoever was faster than the backend gets the prices in the room.
        Run(
            ChoicePrices.BringUpToDate([.. holder!.SelectionList.Select(list => list.Selections)], new OfferedChoices(), onlyMissing: true)
        );
        canvas.Object.Shown = false;
        stage.End();
        if (Covers is not null)
            Covers.Shown = true;
        // The room's own interface fits the view anew: nobody is to see the way there.
        bench.Orbit.Arrive();
        (targetObject, holder, part) = (null, null, null);
        known.Clear();
        offered.Forget();
        asked.Forget();
        bench.History.Resting = false;
        if (changed)
            bench.History.Record(new ConfigureCommand(bench.History, product, before!));
        before = null;
        touch.Select(product);
    }

    /// <summary>Escape goes back by one step; the last one leads into the room.</summary>
    bool EndOne()
    {
        if (targetObject is null)
            return false;
        if (touch.IsObjectSelected)
            touch.DeselectObject();
        else if (canvas.ShowsValues)
            CloseCatalogPropertiesPanel();
        else if (part is not null && HasParts)
            BackToGroupObjects();
        else
            DeActivateCatalogCanvas();
        return true;
    }

    /// <summary>What is touched on the stage is found in the list. A fitting goes up and down as far as its compartment lets it.</summary>
    void FollowSelection()
    {
        if (targetObject is not { } product || touch.selectedObject.OrNone() is not { } selected)
            return;
        if (selected.Get<TBDragToMove>() is { } drag && Compartments.LimitsOf(selected, product) is var (lowest, highest))
            (drag.minYAksesuar, drag.maxYAksesuar) = (lowest, highest);
        if (!opening)
            BackToGroupObjects();
    }

    void DeletePart()
    {
        if (targetObject is not { } product || touch.selectedObject.OrNone() is not { } selected)
            return;
        if (product.Need<ObjectProperties>().GroupedObject && Fittings.Of(product).Count() == 1)
        {
            Warn(Texts.Of("Son parça kalır. Takımı odada silebilirsiniz.", "The last part stays. You can delete the set in the room."));
            return;
        }
        touch.DeselectObject();
        hand.DeleteObject(selected);
        changed = true;
        BackToGroupObjects();
        setPriceText();
    }

    void Warn(string message) => Object.World!.Interface.Toast(message, "warning", error: true);

    bool madeWay;

    /// <summary>Nobody sees what he puts behind closed doors. They are back in the room, unless the user hides them himself.</summary>
    void MakeWay(bool open)
    {
        if (open == madeWay)
            return;
        madeWay = open && currentDoor is { Shown: true };
        if (currentDoor is not { } door || open != madeWay)
            return;
        door.Shown = !open;
        doors.SetQuietly(open);
    }

    /// <summary>Hides the doors, and shows them again.</summary>
    public void HideDoor()
    {
        if (currentDoor is not { } door)
            return;
        madeWay = false;
        door.Shown = !door.Shown;
        changed = true;
        doors.SetQuietly(!door.Shown);
    }

    /// <summary>Shows how far fittings are from what is above and below them.</summary>
    public void SetAksesuarMeasures(bool on) => lines.Measure(on && measures.Object.Shown ? targetObject : null);

    public void SetFrontView(bool on)
    {
        // An elevation is neither turned nor zoomed.
        foreach (var gesture in bench.Orbit.Object.Components.OfType<GestureRecogniser>())
            gesture.Enabled = !on;
        zoom.Shown = !on;
        if (targetObject is null)
            return;
        if (on)
            stage.ShowFront();
        else
            stage.ShowUsual();
    }
}
