using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

/// <summary>
/// Makes a room from its sizes: a rectangle from two lengths, an L from four. Whatever is refused leaves the room as it is.
/// </summary>
public sealed partial class ScaleChange : Component
{
    /// <summary>Centimetres.</summary>
    const float Shortest = 100;

    readonly AppBuilder plan;

    /// <summary>The corners of the last room that was made here.</summary>
    Vector2[] ready = [];

    public ScaleChange(AppBuilder plan)
    {
        this.plan = plan;
        Rectangle = SizesForm.Rectangle("Sizes", BackToFirstPage, ChangeKareOdaPanel);
        L = SizesForm.L("Sizes", BackToFirstPage, CreateL, canMirror: true);
        RectengularPanel = SidePanel.Make("RectengularRoomPanel", Rectangle.Object).Hidden();
        LPanel = SidePanel.Make("LRoomPanel", L.Object).Hidden();

        RectangleInstead = SizesForm.Rectangle("KareOdaPanel", ClosePages, OpenAreYouSureRoomCreatePanelK);
        LInstead = SizesForm.L("LOdaPanel", ClosePages, OpenAreYouSureRoomCreatePanelL, canMirror: false);
        Creation = new RoomCreatePanel(
            plan,
            OpenRectengularRoomPanel,
            OpenLRoomPanel,
            () => PutUp(Rooms.LoadSelectedRoom),
            () => PutUp(Rooms.LoadRoomT),
            RectangleInstead.Object.Hidden(),
            LInstead.Object.Hidden()
        );
        Basic = BasicRoomPanel.Make(plan, this);
        plan.Changed += GiveWayToDrawing;
    }

    /// <summary>Beside the plan, and beside the one of the designer that has no free plans.</summary>
    public RoomCreatePanel Creation { get; }
    public SceneObject Basic { get; }

    /// <summary>The first room of an empty plan, by its sizes.</summary>
    public SceneObject RectengularPanel { get; }
    public SceneObject LPanel { get; }
    public SizesForm Rectangle { get; }
    public SizesForm L { get; }

    static RoomRepository Rooms =>
        World.Current.Find<RoomRepository>("Repository") ?? throw new InvalidOperationException("The sales session has not begun.");

    public void OpenRectengularRoomPanel() => Ask(RectengularPanel);

    public void OpenLRoomPanel() => Ask(LPanel);

    /// <summary>The form stands beside the plan, in the place of the first page.</summary>
    void Ask(SceneObject form) => (Creation.AtFirstPage, Creation.Object.Shown, form.Shown) = (false, false, true);

    /// <summary>Where walls have been drawn, a room from sizes takes their place and asks first.</summary>
    public void AskForSizes(bool l)
    {
        if (plan.Walls.Count > 0 && Creation.Object.Shown)
            OpenPage(l);
        else if (l)
            OpenLRoomPanel();
        else
            OpenRectengularRoomPanel();
    }

    void CreateL() => ChangeLOdaPanel(L.Mirrored);

    void BackToFirstPage()
    {
        RectengularPanel.Shown = LPanel.Shown = false;
        if (Basic.Shown)
            return;
        OpenRoomCreatePanel();
        ReturnFirstPanel();
    }

    /// <summary>Begins a new plan and asks how it is to be made.</summary>
    public void BackToRoomCreate()
    {
        plan.StartNew();
        if (Repository.CurrentOrNone is not { isPro: false })
            Creation.Object.Shown = Creation.AtFirstPage = true;
    }

    /// <summary>Whoever draws instead, or goes back to the old room, has no use for sizes.</summary>
    void GiveWayToDrawing()
    {
        if (plan.Walls.Count == 0 || !RectengularPanel.Shown && !LPanel.Shown)
            return;
        RectengularPanel.Shown = LPanel.Shown = false;
        if (!Basic.Shown)
            Creation.Object.Shown = true;
    }

    /// <summary>A room that somebody has drawn or changed is not thrown away without a question; a ready one is.</summary>
    void Replace(Action make)
    {
        if (plan.Walls.Count == 0 || plan.Corners.SequenceEqual(ready))
            MakeReady();
        else
            AskToReplace(MakeReady);

        void MakeReady()
        {
            make();
            ready = plan.Corners;
        }
    }

    public void ChangeKareOdaPanel()
    {
        if (AreLengths(Rectangle))
            Replace(() =>
            {
                Rooms.ChangeRectengularRoom(Rectangle.Texts[0], Rectangle.Texts[1]);
                plan.OpenScene();
            });
    }

    public void ChangeLOdaPanel(bool mirror)
    {
        if (!AreNumbers(L))
            return;
        var edges = L.Texts.Select(text => Numbers.ReadFloat(text)).ToArray();
        if (edges[0] <= edges[2] || edges[1] <= edges[3])
        {
            L.Error = Texts.Of("Kısa kenar uzun kenardan uzun olamaz.", "Short edge can't be longer than long edge.");
            return;
        }
        if (AreLengths(L))
            Replace(() =>
            {
                Rooms.ChangeLRoom(L.Texts[0], L.Texts[1], L.Texts[2], L.Texts[3], mirror);
                plan.OpenScene();
            });
    }

    /// <summary>Goes into a room of fixed sizes.</summary>
    void PutUp(Action shape) =>
        Replace(() =>
        {
            shape();
            plan.OpenScene();
        });

    /// <summary>Two numbers can be a room only between one metre and a hundred.</summary>
    static bool AreLengths(SizesForm form) =>
        AreNumbers(form)
        && !form.Refuses(
            text => Numbers.ReadFloat(text) < Shortest,
            Texts.Of("Uzunluk değerleri 100cmden küçük olamaz", "Length values can't be smaller than 100cm.")
        )
        && !form.Refuses(
            text => Numbers.ReadFloat(text) > Wall.Longest,
            Texts.Of($"Uzunluk değerleri {Wall.Longest} cm'den büyük olamaz.", $"Length values can't be larger than {Wall.Longest} cm.")
        );

    static bool AreNumbers(SizesForm form) =>
        !form.Refuses(
            text => !Numbers.TryRead(text, out float _),
            Texts.Of("Lütfen uzunluk değeri giriniz.", "Please enter length value.")
        );

    /// <summary>The room with which the designer without free plans begins.</summary>
    public void ChangeKareOdaPanel_Basic() =>
        Replace(() =>
        {
            Rooms.ChangeRectengularRoom_Basic("400", "400");
            Need<TBOrbit>().ResetView();
        });

    public void ChangeLOdaPanel_Basic() =>
        Replace(() =>
        {
            Rooms.ChangeLRoom_Basic("400", "400", "200", "200", false);
            Need<TBOrbit>().ResetView();
        });

    /// <summary>The same once the frame in which the designer was opened is over, unless somebody else has put up a room.</summary>
    public IEnumerator BuildFirstRoom()
    {
        yield return Wait.FrameEnd;
        if (plan.Apartment.Corners.Count == 0)
            ChangeKareOdaPanel_Basic();
    }
}
