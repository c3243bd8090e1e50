/*
 * Replaces a drawn plan with a rectangle or an L from the forms inside the creation panel. A
 * form's button leads to AskToReplace, which is handed CreateKRoom or CreateLRoom; these check the
 * sizes through TakeSizes, store them in metres and let Build load the room and close the panel.
 * The message line belongs to whichever form OpenForm picks, so it depends on which page is shown
 * at that moment.
 */
using Engine;
using Venmora.Backend;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

/// <remarks>The room-creation panel puts a new room in the place of one that is there already, after asking.</remarks>
public sealed partial class ScaleChange
{
    /// <summary>Sizes for a room that takes the place of what has been drawn.</summary>
    public SizesForm RectangleInstead { get; }
    public SizesForm LInstead { get; }

    /// <summary>
    /// With neither page shown this falls back to the rectangle's form.
    /// </summary>
    SizesForm OpenForm => LInstead.Object.Shown ? LInstead : RectangleInstead;

    /// <summary>The message line of the page that is open.</summary>
    public string warningText
    {
        get => OpenForm.Error;
        private set => OpenForm.Error = value;
    }

    /// <summary>The sizes that were taken last, in metres.</summary>
    public float scalex { get; private set; }
    /// <summary>
    /// For a rectangle scalea repeats scalex and scaleb repeats scalez, which is how Build tells it
    /// from an L.
    /// </summary>
    public float scalez { get; private set; }
    public float scalea { get; private set; }
    public float scaleb { get; private set; }

    public void OpenRoomCreatePanel()
    {
        Creation.Object.Shown = true;
        warningText = "";
    }

    public void CloseRoomCreatePanel()
    {
        Creation.Object.Shown = false;
        warningText = "";
    }

    public void ReturnFirstPanel()
    {
        ClosePages();
        Creation.AtFirstPage = true;
    }

    public void ClosePages()
    {
        // Cleared before the pages are hidden: afterwards OpenForm would pick the rectangle and an
        // L's message would stay.
        warningText = "";
        LInstead.Object.Shown = RectangleInstead.Object.Shown = false;
    }

    /// <summary>Opens the page for a rectangle or for an L.</summary>
    public void OpenPage(bool l)
    {
        ClosePages();
        Creation.AtFirstPage = false;
        (l ? LInstead : RectangleInstead).Object.Shown = true;
    }

    public void OpenAreYouSureRoomCreatePanelL() => AskToReplace(CreateLRoom);

    public void OpenAreYouSureRoomCreatePanelK() => AskToReplace(CreateKRoom);

    /// <summary>
    /// The sizes are read and checked inside create, not before the question is put.
    /// </summary>
    void AskToReplace(Action create) =>
        Object.World!.Interface.Ask(
            Texts.Of("Bu plan yeni odayla değiştirilsin mi?", "Replace this plan with the new room?"),
            Texts.Of("Çizdiğiniz duvarlar silinir.", "The walls that you have drawn will be deleted."),
            Texts.Of("Vazgeç", "Cancel"),
            Texts.Of("Değiştir", "Replace"),
            create
        );

    public void CreateKRoom()
    {
        if (!TakeSizes(RectangleInstead, out var sizes))
            return;
        (scalex, scalez, scalea, scaleb) = (sizes[0], sizes[1], sizes[0], sizes[1]);
        Build(RectangleInstead);
    }

    public void CreateLRoom()
    {
        if (!TakeSizes(LInstead, out var sizes))
            return;
        (scalex, scalez, scalea, scaleb) = (sizes[0], sizes[1], sizes[2], sizes[3]);
        // Both short edges are held against both full ones. 500, 400, 250, 180 passes; an a of 450
        // is refused because 4.5 > 4. Equal lengths pass and are left to Build.
        if (scaleb > scalez || scalea > scalex || scalea > scalez || scaleb > scalex)
        {
            LInstead.Clear();
            LInstead.Error = Texts.Of("a,b Değerleri x,y Değerlerinden Küçük Olmalıdır !", "a, b Values must be less than x, y!");
            return;
        }
        Build(LInstead);
    }

    /// <summary>
    /// A blank field keeps what was typed in the others, while a size out of range empties the
    /// form. Both limits are themselves allowed: 100 cm gives 1 m and passes, 99 does not.
    /// </summary>
    static bool TakeSizes(SizesForm form, out float[] metres)
    {
        metres = [.. form.Texts.Select(text => Numbers.ReadFloat(text) / 100)];
        if (form.Texts.Contains(""))
        {
            form.Error = Texts.Of("Ölçü Alanları Boş Bırakılamaz !", "Size Fields Not Available !");
            return false;
        }
        if (metres.Any(size => size < Shortest / 100))
            form.Error = Texts.Of("100cm Altında Değer Girilemez !", "Under 100cm Value cannot be entered !");
        else if (metres.Any(size => size > Wall.Longest / 100f))
            form.Error = Texts.Of($"{Wall.Longest} cm Üstünde Değer Girilemez !", $"Values over {Wall.Longest} cm cannot be entered !");
        else
            return true;
        form.Clear();
        return false;
    }

    /// <summary>
    /// Sizes of 5, 4, 3, 4 fail the second test, since b takes up the whole edge, and give a
    /// rectangle of 3 by 4.
    /// </summary>
    void Build(SizesForm form)
    {
        // An L whose short edges are as long as the full ones has no corner missing.
        Rooms.LoadRoom(
            scalea < scalex && scaleb < scalez
                ? RoomShapes.L(scalex, scalez, scalea, scaleb, mirror: false)
                : RoomShapes.Rectangle(scalea, scalez)
        );
        form.Clear();
        ReturnFirstPanel();
        CloseRoomCreatePanel();
    }
}
