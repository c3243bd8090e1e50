using System.Numerics;
using Engine;
using Venmora.Browsing;
using Venmora.Catalog;
using Venmora.Designer.Measure;
using Venmora.Offers;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Showcases;
using Venmora.SignInKit;

namespace Venmora.Designer;

/// <summary>
/// The designer's scene: the room, the cameras, and a line for each panel and tool. Others find its objects by their names, so names stay.
/// </summary>
static class DesignerSceneTree
{
    public const string SceneName = SceneNames.Designer;

    public static IEnumerable<SceneObject> Make()
    {
        var inside = RoomObjects.Make();
        var focus = new SceneObject("FocusCameraHere") { LocalPosition = new Vector3(3.5f, RoomSpace.Floor, 0) };
        var orbit = new TBOrbit
        {
            target = focus,
            initialDistance = 25,
            maxDistance = 100,
            maxPitch = 90,
            allowPanning = true,
            Ground = RoomSpace.Floor + 0.1f * RoomSpace.Metre,
        };
        var plan = new AppBuilder { Apartment = inside.Need<Appartment>() };
        var bench = new Workbench(plan, orbit);
        var views = new RoomViews(orbit, bench.Room);
        var touch = new TouchControl(bench);
        var area = Ui.Label("RoomArea", "", TextStyle.Compact.Amount, Palette.Ink2).Keep(out Text areaText).Hidden();
        var light = new RoomLight();
        var collisions = new ProductCollisions();
        var lens = new Lens(orbit);
        var kitchen = new KitchenController { odaMetrajText = areaText };

        // Each panel and tool, and what it takes from others.
        var catalogue = new CatalogActivationSystem();
        var settings = new SettingsPanel(bench.Drawer, light, collisions, lens, catalogue.SettingsLines);
        var templates = new ScaleChange(plan);
        var library = new ProductLibrary(bench.Drawer);
        var company = new DesignerScene(library);
        var (offers, folder) = (new OfferSystem(), new FileBrowser());
        var guests = new UserLoginRegisterScript(offers);
        var designSaving = new DesignSaving(bench, offers, guests, folder);
        var leaving = new Leaving(bench, designSaving);
        var walker = new FlyCamera { Enabled = false };
        var zoom = new ZoomBar(orbit, views.ShowWhole, "Odayı sığdır", "Fit the room");
        var walking = new Walking(bench, views, walker, zoom);
        var hiddenWalls = new HiddenWalls(bench.Room);
        var viewBar = new ViewBar(bench, views, walking.Tool, hiddenWalls.Tool);
        bench.Modes.MakingWay = [viewBar.Object, zoom.Object];
        var history = new HistoryTools(bench);
        var textures = new TexturesOnMyObjectScript(bench.Drawer, touch);
        var screenshots = new DemoScript();
        var topBar = new TopBar(
            leaving.Ask,
            area,
            designSaving,
            [history.Object, screenshots.Tool],
            settings.Tool,
            textures.Tool,
            OfferSystem.Tool(touch, guests.OpenRegistrationPanel)
        );
        var layers = new ProductLayers(touch);
        // What is hidden would stay behind when its wall goes.
        bench.Room.Rebuilding += layers.ShowAll;
        var wallMoving = new WallMoving(bench, hiddenWalls, layers, viewBar.Object, zoom.Object, topBar.Switch);
        var (saving, preparing) = (new Veil("UploadPanel"), new Veil("FirstLoadingPanel"));
        catalogue.FirstLoadingPanel = preparing.Object;
        var sheet = new PlanSheet(plan, templates.BackToRoomCreate, templates.AskForSizes);

        var group = new ProductGroup(bench, touch);
        var steps = new ProductSteps(bench, group);
        var movements = new ProductMovements(bench, touch);
        var byWheel = new SizeByWheel(bench, touch, steps);
        var hand = new ProductHand(bench, touch, group, steps);
        var distances = new WallDistances(touch, steps);
        var copies = new ProductCopies(bench, group);
        var copying = new CopyPanel(bench, touch, group, copies);
        var beside = new ObjectFunctionalities(bench, group, steps);
        var configurator = new CatalogHandler(bench, touch, settings, hand, beside, screenshots);
        configurator.SigningIn += then =>
            guests.Ask(("Özellikler ve fiyatlar için giriş yapın", "Sign in for properties and prices"), then);
        var lines = new DimensionLines(bench, touch, kitchen, steps);
        // These work on one product.
        ProductTool Alone(ProductTool tool) => tool with { Needed = product => !group.On && tool.Needed?.Invoke(product) != false };
        var turning = new FreeTurning(bench, touch, group);
        var productTools = new ObjectTools(
            bench,
            touch,
            () => group.IsDragged || turning.On,
            [
                .. hand.Tools[..2],
                new(Ui.Divider()),
                hand.Tools[2],
                steps.MirrorTool,
                new(Ui.Divider()),
                copying.Tool,
                Alone(beside.PositioningTool),
                group.Tool,
                movements.Tool,
                Alone(configurator.Tool),
                new(Ui.Divider()),
                hand.Tools[^1],
            ]
        );
        var turnHandle = new TurnHandle(bench, touch, group, turning);
        var run = new KitchenRun(bench, kitchen);
        var snapping = new MeasureLine_Snap(bench, touch, kitchen, run, lines);
        var kitchenTools = new KitchenTools(kitchen);
        kitchen.Switched += () => distances.Rests = kitchen.isMeasurementActive;
        var productBar = new ProductBar(bench, touch, group, beside, steps, byWheel, kitchen, library.ShowDetails);
        var against = new ColidedObjectPanel(bench.Drawer, beside);
        var placing = new ProductPlacing(bench, touch, beside, settings, run, snapping);
        var guides = new GuideLines(() =>
            placing.Seen?.Get<OnWall>() ?? (touch.selectedObject.OrNone()?.Get<OnWall>() is { dragging: true } moved ? moved : null)
        );
        library.Objects.KitchenTools.Children.Add(new KitchenSide(kitchen).Object);
        library.Panel.Wanted += placing.Choose;
        bench.Modes.Changed += () => library.Panel.Marked = placing.InHand?.kodu;
        // What is dragged out of a panel hangs at the pointer, above everything else.
        var carrying = new DesignerSceneScript();
        foreach (var tree in (ProductTree[])[library.Objects, library.OtherObjects])
        {
            tree.Chosen += placing.Choose;
            tree.Dragged += (card, picture) =>
                carrying.ObjectPreview(
                    picture,
                    () => placing.Drop(card),
                    () => placing.Carry(card),
                    () => placing.Seen is not null,
                    placing.PutBack
                );
        }

        var lost = new LostProducts(bench);
        var finishing = new Finishing(bench, settings, carrying);
        var dropped = new DroppedTextures(bench.History, finishing);
        finishing.Dressed += dropped.Take;
        finishing.Dressed += (_, _) => library.Panel.ShowMarks();
        // What floats over the selected product would be in the way of a colour for it.
        finishing.Carried += on =>
            (bench.ToolsRest, lines.Object.Rect.Opacity, distances.Object.Rect.Opacity) = (on, on ? 0 : 1, on ? 0 : 1);
        run.Dressed += dropped.TakeAlong;
        library.Textures.Pressed += finishing.Prepare;
        library.Textures.Chosen += finishing.Choose;
        library.Textures.Dragged += finishing.Drag;
        library.Textures.Picture!.Chosen += () => finishing.Choose(library.Textures.Picture);
        library.Textures.Picture.Dragged += shown => finishing.Drag(library.Textures.Picture, shown);
        var picker = new MaterialPicker(bench, touch, finishing);
        library.Textures.Filters.Children.Add(picker.Object);
        var floor = new FloorTurning(bench, kitchen);
        var textureDetails = new TextureDetails(library.Panel.CloseDetails, finishing.Choose);
        library.Textures.Explained += texture =>
        {
            library.Panel.ShowDetails(textureDetails.Object);
            textureDetails.Show(texture);
        };
        var palette = new ColorPaletteScript(bench.Drawer, light, finishing);
        library.Panel.Add(palette.Colours);
        settings.ColourWanted += palette.OpenLight;
        var scenes = new SceneChange(saving);
        library.Panel.Add(scenes.Scenes);
        var publishing = new ShowcasePublishing(saving);
        designSaving.Publish = publishing.SaveShowCase;

        var photo = new PhotoBackground(bench, hiddenWalls);
        var pictures = new DirectoryHandler(photo, library.Textures.Picture!);
        var painter = new Photos.Painter(bench, photo, library.Rest);
        var photoBar = new PhotoBar(
            bench,
            photo,
            lens,
            () => pictures.OpenDirectoryPanel(1),
            painter.Button,
            whileLocked: [viewBar.Object, zoom.Object, wallMoving.Tool],
            whileOn: [walking.Tool, hiddenWalls.Tool]
        );
        pictures.TakeAway = photoBar.TakeAway;
        var (ownPictures, cameraPreview) = (new PicturesInRoom(bench, photo, library.Textures.Picture!), new DeviceCameraController_());
        var uploads = new WebCamPhotoCamera(screenshots);
        screenshots.More.AddRange([uploads.Choice, cameraPreview.Choice]);
        viewBar.Object.Children.Add(photoBar.Saved);

        var roomBar = Bars.Tools(
            "RoomBar",
            upright: true,
            kitchenTools.SnapTool,
            kitchenTools.MeasureTool,
            hand.LockTool,
            Ui.DividerAcross(),
            layers.Tool,
            wallMoving.Tool,
            pictures.Tool,
            Ui.DividerAcross(),
            floor.Tool
        );
        roomBar.Rect.Pin(0, 1, 16, -16);

        // What floats over the room in 3D.
        var tools = new SceneObject("RoomTools", new Floating { LowerBar = bench.LowerBar.Object })
        {
            Children =
            {
                guides.Object,
                lines.Object,
                distances.Object,
                roomBar,
                viewBar.Object,
                zoom.Object,
                photoBar.Object,
                cameraPreview.Object,
                walking.Stick,
                library.Object,
                bench.LowerBar.Object,
                productTools.Object,
                turnHandle.Object,
            },
        }.Hidden();

        var layouts = new BasicProController { roomCreatePanel = templates.Creation.Object, roomCreatePanel_Basic = templates.Basic };
        var modes = new AppartmentGUIScript
        {
            _2DButton = topBar.ToPlan,
            _3DButton = topBar.ToRoom,
            basicProController = layouts,
            ModeDesignObjects = [sheet.Object],
            Mode3DObjects = [tools, area, history.Object, screenshots.Tool, textures.Tool],
        };
        var gui = new GUIScript
        {
            Bench = bench,
            Views = views,
            Leaving = leaving,
            Saving = designSaving,
            Settings = settings,
            Templates = templates,
            Lens = lens,
            Walking = walking,
            HiddenWalls = hiddenWalls,
            WallMoving = wallMoving,
            Library = library,
            Placing = placing,
            Against = against,
            Hand = hand,
            designerScene = company,
            Finishing = finishing,
            Picker = picker,
            Floor = floor,
            Colours = palette,
            Scenes = scenes,
            Photo = photo,
            SketchPainter = painter,
            Steps = steps,
            Group = group,
            Copies = copies,
            CopyPanel = copying,
            Layers = layers,
            ByWheel = byWheel,
            ProductBar = productBar,
            Textures = textures,
        };
        var rebuild = new DesignRebuild(bench.Room)
        {
            Settings = settings,
            Veil = saving,
            ApplyChoices = CatalogHandler.ApplyChoices,
        };
        var session = new SessionRoom(
            bench,
            views,
            topBar,
            templates,
            layouts,
            kitchen,
            saving,
            rebuild,
            designSaving,
            leaving,
            ownPictures,
            new DesignPicture(bench, hiddenWalls, layers)
        );
        topBar.Switched += place =>
        {
            if (place == 0)
            {
                bench.Modes.End();
                copying.Close();
                // Of what cannot be seen here nothing is asked or shown.
                touch.DeselectObject();
                if (beside.Alignment)
                    beside.DeleteColidedObject();
                modes.ChangeMode(false);
                plan.EditAppartment();
                plan.ShowAll();
                return;
            }
            // A plan that no room can be built from stays where it is, and so does the switch.
            topBar.ToPlan.SetQuietly(true);
            plan.EnterRoom();
        };
        plan.AreaChanged += kitchen.ShowArea;
        plan.Built += hiddenWalls.ShowAgain;
        plan.Opened += () =>
        {
            // Whoever has moved a wall by hand goes on seeing the room from where he stood.
            var stays = bench.Room.GridMode;
            if (stays)
                views.Stay();
            modes.ChangeMode(true);
            if (!stays)
            {
                views.ShowUsual();
                orbit.Arrive();
            }
            gui.CloseRoomPanels();
        };

        yield return new SceneObject(
            "SCRIPTS",
            gui,
            company,
            kitchen,
            layouts,
            collisions,
            lens,
            walking,
            wallMoving,
            offers,
            guests,
            folder,
            designSaving,
            leaving,
            rebuild,
            session,
            beside,
            new ProductKeys(bench, touch, group, hand, beside),
            turning,
            placing,
            lost,
            new NewWalls(bench, lost, views),
            textures,
            finishing,
            palette,
            scenes,
            publishing,
            snapping,
            screenshots,
            uploads,
            catalogue,
            new OptionCache(settings)
        );
        yield return new SceneObject("SceneObjects", touch, bench.Products, new ScreenPicker { Layers = TouchControl.Parts })
        {
            Children =
            {
                new SceneObject("StartScene")
                {
                    Tag = "Scene",
                    LocalPosition = new Vector3(0, RoomSpace.Floor, 0),
                    LocalScale = new Vector3(RoomSpace.Metre),
                    Children = { inside, group.Object },
                },
            },
        };
        yield return new SceneObject("ApplicationHistory", bench.History);
        yield return new SceneObject("EventSystem", new GestureManager());
        yield return walking.Body;
        yield return photo.Object;
        yield return pictures.Object;
        yield return focus;
        yield return new SceneObject("Main Camera", new Camera { FieldOfView = 60 }, orbit, new ObjectGestures(), templates, walker)
        {
            LocalPosition = new Vector3(0, 10, -24),
            LocalAngles = new Vector3(13.9f, 0, 0),
            Children = { new SceneObject("FlyCamera", new Camera()).Hidden() },
        };
        yield return new SceneObject("Light", light.Sun, new RoomSun(bench.Room)) { LocalAngles = new Vector3(50, -30, 0) };
        yield return new SceneObject("SecondLight", light.Fill) { LocalAngles = new Vector3(35, 150, 0) };
        yield return new SceneObject("Sky", light.Daylight);

        // Later ones lie above earlier ones.
        SceneObject[] sidePanels = [templates.Creation.Object, templates.Basic, templates.RectengularPanel, templates.LPanel];
        configurator.Covers = new SceneObject(
            "InGameUI",
            new Canvas(),
            modes,
            new DesignerLayout
            {
                Bench = bench,
                Plan = sheet,
                Views = views,
                TopBar = topBar.Object,
                SidePanels = sidePanels,
                RoomTools = tools,
            }
        ).With([
            tools,
            sheet.Object,
            .. sidePanels,
            topBar.Object,
            bench.Drawer.Object,
            library.FullScreen.Object,
            saving.Object,
            preparing.Object,
            offers.offerPanelGO,
            placing.Picture,
            painter.Cursor,
            carrying.Object,
        ]);
        yield return configurator.Covers;
        yield return configurator.Canvas;
        yield return new SceneObject("CatalogBus", configurator) { Children = { configurator.Stage } };
    }
}
