using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>
/// "ProductInfoPanel": a product on its stage, and beside it what there is to know and to choose. The texts are there at once, the stage
/// follows.
/// </summary>
sealed partial class ProductInfoPanel : Component, IUpdate
{
    const int OnFurniture = 122,
        Alone = 121;

    /// <summary>What products say of their light is meant beside this.</summary>
    const float UsualLight = 2;

    /// <summary>Degrees in a second, while an arrow key is held.</summary>
    const float KeyTurn = 90;

    /// <summary>Between the stage's edge and what lies over it.</summary>
    const float Edge = 24;

    const float HintPadding = 14;

    /// <summary>A floor is shown as a piece of a room, in centimetres.</summary>
    static readonly Vector2 floorSize = new(390, 220);

    readonly ProductScene scene;
    readonly SceneObject list,
        view,
        waiting,
        picture,
        again,
        hint,
        back,
        folding,
        furniture,
        onTheWeb;
    readonly PreviewPicture preview = new();
    readonly Text progress,
        advice;
    readonly ProductWords words;
    readonly ProductSizes sizes;
    MaterialProperties? shown;
    bool folded,
        across,
        advises;
    Vector2 seenFrom;
    readonly StageCover cover = new(ProductStage.Ground);

    /// <param name="list">Where the products are chosen. The panel takes its place.</param>
    public ProductInfoPanel(ProductScene scene, SceneObject list)
    {
        (this.scene, this.list) = (scene, list);
        sizes = new ProductSizes(() => Stage.Resize(Piece()), scene.ModelRotation);
        words = new ProductWords(scene, sizes);
        back = Ui.Button("BackButton", " ", icon: "back", clicked: scene.CloseProductInfoPanel, height: Ui.Large);
        back.Rect.Pin(0, 1, Edge, -Edge);
        back.Add(new ClosesOnEscape { Close = StepBack });
        folding = new SceneObject("Fold", new Image { Colour = Palette.Surface.WithOpacity(0.95f), Radius = 10 }, new Row())
        {
            Children =
            {
                Ui.IconButton("Settings", "sliders", " ", scene.OpenCloseSettingsPanel, Ui.Large)
                    .Says("Görünüm ayarları", "Display settings"),
                Ui.IconButton("InfoButton", "fullscreen", " ", Fold, Ui.Large)
                    .Says("Bilgileri gizle ya da göster", "Hide or show the information"),
            },
        };
        folding.Rect.Pin(1, 1, -Edge, -Edge);
        Text? caption = null;
        furniture = Ui.Button(
            "FurnitureButton",
            " ",
            icon: "cabinet",
            clicked: () => scene.ActivateDeactivateFurniture(caption!),
            height: Ui.Large
        );
        caption = furniture.FirstBelow<Text>();
        furniture.Rect.Pin(0.5f, 0, 0, 24);
        hint = new SceneObject(
            "GestureInfoImage",
            new Image { Colour = Palette.Surface.WithOpacity(0.95f), Radius = 16 },
            new Row { Padding = (HintPadding, 0) }
        )
        {
            Rect = { Height = 32 },
            Children =
            {
                Ui.Label("Text", "", TextStyle.Compact, Palette.Ink2).Says("Çevirmek için sürükleyin", "Drag to turn it").Keep(out advice),
            },
        };
        picture = new SceneObject("Preview", new Image { Colour = Palette.Sunken, Radius = 12 }, preview);
        again = Ui.Button("Again", "", icon: "refresh", clicked: () => Dress(scene.SelectedBumpCode), height: Ui.Large)
            .Says("Yeniden dene", "Try again");
        waiting = new SceneObject("MaterialLoadingPanel", new Column { Spacing = 16, Align = Align.Centre })
        {
            Children =
            {
                picture,
                Ui.Label("MaterialLoadingText", "", TextStyle.Body.Medium, align: TextAlign.Centre).Keep(out progress),
                again,
            },
        };
        onTheWeb = Ui.Bar(
                "WebViewPanel",
                Ui.Gap(4),
                Ui.Icon("external", 18, Palette.Accent),
                Ui.Label("Text", "", TextStyle.Compact).Says("Tarayıcınızda da açık", "Open in your browser too"),
                Ui.IconButton("Close", "close", " ", scene.ChangeMode).Says("Yalnızca burada göster", "Show it here only")
            )
            .Hidden();
        onTheWeb.Rect.Pin(0.5f, 0, 0, 80);
        view = new SceneObject("Stage") { Children = { cover.Object, waiting, hint, furniture, onTheWeb, back, folding } };
        _ = new SceneObject("ProductInfoPanel", this, new AdjustScreen { BySize = true, Arrange = _ => Arrange() })
        {
            Children = { view, words.Object },
        }
            .Filling()
            .Hidden();
    }

    public ProductStage Stage { get; } = new();

    public bool ShowsFurniture { get; private set; }

    public bool ShowsInformation => Object.Shown && !folded;

    /// <summary>Opens with everything that is known without asking anybody.</summary>
    public void Open(MaterialProperties tile)
    {
        (shown, worn, boards) = (tile, "", null);
        (across, ShowsFurniture) = (tile.OnlyHorizontal, false);
        if (folded)
            Fold();
        Texts.Place(back, scene.Page.Title);
        words.Show(tile);
        sizes.Show(FirstSize(tile), lies: tile.ProductType == Floor, MayTurn);
        // A door is one picture: a wider one would be two doors.
        sizes.Object.Shown = tile.ProductType != Door;
        Texts.Place(furniture, Texts.Of(OnFurniture));
        preview.Path = tile.PreviewURL;
        // Whoever goes on by keyboard finds himself in here, and later at the same card.
        (Object.Shown, list.Shown, Stage.Seen) = (true, false, true);
        cover.Close();
        if (Screen.ShowsFocus)
            Screen.Focus = back;
        SeeThrough(true);
        CameraSpeeds.Apply(Stage.Orbit);
        Stage.Light = tile.PointLightIntensity > 0 ? tile.PointLightIntensity / UsualLight : 1;
        Stage.Sharpness = 0;
        Stage.Orbit.InitialCameraState();
        Stage.Orbit.UnlockCamera();
        Follow();
        Stage.Stand(Piece());
        seenFrom = Direction;
        Stage.Material = null;
        Dress(scene.SelectedBumpCode);
    }

    public void Close()
    {
        if (shown is null)
            return;
        CancelDownload();
        DisplaySettings.Close();
        Stage.Orbit.LockCamera();
        Stage.Material = null;
        SeeThrough(false);
        (list.Shown, Object.Shown, Stage.Seen) = (true, false, false);
        shown = null;
        Assets.ReleaseUnused();
    }

    const int Floor = 3,
        Door = 4;

    bool MayDressFurniture => shown is { ProductType: not (Floor or Door) } && Stage.Model.Shown;

    Interface Screen => Object.World!.Interface;

    /// <summary>The page's own ground would lie over the stage.</summary>
    void SeeThrough(bool clear)
    {
        for (var above = Object.Parent; above is not null; above = above.Parent)
            if (above.Get<Image>() is { } ground)
                ground.Enabled = !clear;
    }

    static Vector2 FirstSize(MaterialProperties tile)
    {
        if (tile.ProductType == Floor)
            return floorSize;
        var size = FaceSize.Of(tile.productProperties!) is { } face ? new Vector2(face.Width, face.Height) : new Vector2(100);
        return tile.OnlyHorizontal && size.Y > size.X ? new Vector2(size.Y, size.X) : size;
    }

    StagePiece Piece()
    {
        var size = sizes.Size / 100;
        if (ShowsFurniture)
            return StagePiece.Furniture();
        if (shown!.ProductType == Floor)
            return StagePiece.Floor(size, boards);
        if (shown.ProductType == Door)
            return StagePiece.Door(size);
        // Such as "18 mm".
        var thickness = Numbers.TryRead(shown.Thickness?.Split(' ')[0], out float millimetres) ? Math.Clamp(millimetres, 2, 60) : 5;
        return StagePiece.Panel(size, thickness / 1000, across);
    }

    /// <summary>Shows the product on a piece of furniture, or alone again.</summary>
    public void SwitchFurniture(Text caption)
    {
        if (!MayDressFurniture)
            return;
        ShowsFurniture = !ShowsFurniture;
        caption.Content = Texts.Of(ShowsFurniture ? Alone : OnFurniture);
        sizes.Object.Shown = !ShowsFurniture;
        if (ShowsFurniture)
            Stage.Orbit.FurnitureCameraState();
        else
            Stage.Orbit.InitialCameraState();
        Stage.Stand(Piece());
    }

    bool MayTurn => shown is { ProductType: not (Floor or Door), OnlyHorizontal: false };

    /// <summary>Lays a panel on its side, or puts it up again.</summary>
    public void Turn()
    {
        if (!MayTurn)
            return;
        across = !across;
        sizes.Show(new Vector2(sizes.Size.Y, sizes.Size.X));
        Stage.Resize(Piece());
    }

    /// <summary>Straight from the front, with all of it in sight; a floor from above.</summary>
    public void ShowFront()
    {
        if (ShowsFurniture)
            Stage.Look(Screen.Shape == WindowShape.Tall ? 18 : 36, 24);
        else
            Stage.Look(0, shown?.ProductType == Floor ? 85 : 0);
    }

    /// <summary>Whoever looks at the product in the browser goes on choosing its finish here.</summary>
    internal void SayWhere(bool onTheWeb) => this.onTheWeb.Shown = onTheWeb;

    Vector2 Direction => new(Stage.Orbit.IdealYaw, Stage.Orbit.IdealPitch);
    bool HasTurned => Vector2.Distance(Direction, seenFrom) > 1;

    void IUpdate.Update()
    {
        Follow();
        var world = Object.World!;
        if (Screen.Focus is null || Screen.Focus == back)
        {
            Stage.Orbit.IdealYaw -= world.Input.Horizontal * KeyTurn * world.Clock.Delta;
            Stage.Orbit.IdealPitch += world.Input.Vertical * KeyTurn * world.Clock.Delta;
        }
        advises &= !HasTurned;
    }

    public void Fold()
    {
        folded = !folded;
        Arrange();
    }

    /// <summary>The information comes back before the product goes.</summary>
    void StepBack()
    {
        if (folded)
            Fold();
        else
            scene.CloseProductInfoPanel();
    }

    void Arrange()
    {
        var shape = Screen.Shape;
        words.Object.Shown = !folded;
        words.Arrange(shape, Screen.Size);
        var width = shape == WindowShape.Wide ? 520 : MathF.Min(400, Screen.Size.X / 2);
        words.Object.Rect.Fill();
        view.Rect.Fill();
        (words.Object.Rect.Width, words.Object.Rect.Pivot) = (null, new Vector2(0.5f));
        if (shape == WindowShape.Tall)
        {
            const float share = 0.45f;
            words.Object.Rect.AnchorMax = new Vector2(1, share);
            if (!folded)
                view.Rect.AnchorMin = new Vector2(0, share);
            return;
        }
        (words.Object.Rect.AnchorMin, words.Object.Rect.Pivot, words.Object.Rect.Width) = (Vector2.UnitX, new Vector2(1, 0.5f), width);
        if (!folded)
            view.Rect.Fill(right: width);
    }

    /// <summary>
    /// The way back may have a long name. It becomes shorter where it meets the buttons, and the hint goes below the product where it meets
    /// that, or is left out where there is a button as well.
    /// </summary>
    void ArrangeAbove(float width)
    {
        const float between = 12;
        back.Rect.MaxWidth = width - 2 * Edge - folding.Rect.Size.X - between;
        var reach = Screen.SizeOf(advice.Content, advice.Style).X / 2 + HintPadding;
        var beside = width / 2 - Edge - Math.Max(back.Rect.Size.X, folding.Rect.Size.X) - between >= reach;
        hint.Shown = advises && (beside || !furniture.Shown);
        hint.Rect.Pin(0.5f, beside ? 1 : 0, 0, beside ? -30 : 30);
    }

    /// <summary>The preview keeps clear of the buttons above it, with its text and the button for another try below.</summary>
    void ArrangeWaiting(float height)
    {
        const float above = Edge + Ui.Large + 12,
            below = 96;
        var side = Math.Clamp(height - above - Edge - below, 96, 240);
        (picture.Rect.Width, picture.Rect.Height) = (side, side);
        waiting.Rect.Pin(0.5f, 0.5f, 0, Math.Clamp((height - side - below) / 2 - above, (Edge - above) / 2, 0));
    }

    /// <summary>The camera sees what the stage's place in the window shows.</summary>
    void Follow()
    {
        var (corner, size) = Screen.PlaceOf(view);
        ArrangeAbove(size.X);
        ArrangeWaiting(size.Y);
        var window = Screen.Size;
        if (size.X > 0 && size.Y > 0)
            Stage.Arrange(new Vector4(corner.X / window.X, 1 - (corner.Y + size.Y) / window.Y, size.X / window.X, size.Y / window.Y));
    }
}
