using Engine;
using Venmora.Backend;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

/// <remarks>The room-creation panel puts a new room in the place of one that is there already, after asking.</remarks>
public sealed partial class ScaleChange
{
    public SceneObject RoomCreatePanel { get; set; } = null!;

    /// <summary>The panel's first page and those of the two kinds of room.</summary>
    public SceneObject FirstPanel { get; set; } = null!;
    public SceneObject LOdaPanel { get; set; } = null!;
    public SceneObject KareOdaPanel { get; set; } = null!;

    public TextInput LOdaxIF { get; set; } = null!;
    public TextInput LOdayIF { get; set; } = null!;
    public TextInput LOdaaIF { get; set; } = null!;
    public TextInput LOdabIF { get; set; } = null!;
    public TextInput KOdaxIF { get; set; } = null!;
    public TextInput KOdayIF { get; set; } = null!;
    public Text LOdaWarning { get; set; } = null!;
    public Text KareOdaWarning { get; set; } = null!;

    /// <summary>The message line of the page that is open.</summary>
    public Text warningText => LOdaPanel.Shown ? LOdaWarning : KareOdaWarning;

    /// <summary>The sizes that were taken last, in metres.</summary>
    public float scalex { get; private set; }
    public float scalez { get; private set; }
    public float scalea { get; private set; }
    public float scaleb { get; private set; }

    public void OpenRoomCreatePanel()
    {
        RoomCreatePanel.Shown = true;
        warningText.Content = "";
    }

    public void CloseRoomCreatePanel()
    {
        RoomCreatePanel.Shown = false;
        warningText.Content = "";
    }

    public void ReturnFirstPanel()
    {
        ClosePages();
        FirstPanel.Shown = true;
    }

    public void ClosePages()
    {
        warningText.Content = "";
        LOdaPanel.Shown = KareOdaPanel.Shown = false;
    }

    /// <summary>Opens the page for a rectangle or for an L.</summary>
    public void OpenPage(bool l)
    {
        ClosePages();
        FirstPanel.Shown = false;
        (l ? LOdaPanel : KareOdaPanel).Shown = true;
    }

    public void OpenLOdaPanel()
    {
        FirstPanel.Shown = false;
        Rooms.LoadRoomL();
    }

    public void OpenKareOdaPanel()
    {
        FirstPanel.Shown = false;
        Rooms.LoadRectengularRoom();
    }

    public void OpenAreYouSureRoomCreatePanelL() => AskToReplace(CreateLRoom);
    public void OpenAreYouSureRoomCreatePanelK() => AskToReplace(CreateKRoom);

    void AskToReplace(Action create) => Object.World!.Interface.Ask(
        Texts.Of("Bu plan yeni odayla değiştirilsin mi?", "Replace this plan with the new room?"),
        Texts.Of("Çizdiğiniz duvarlar silinir.", "The walls that you have drawn will be deleted."),
        Texts.Of("Vazgeç", "Cancel"), Texts.Of("Değiştir", "Replace"), create);

    public void CreateKRoom()
    {
        if (!TakeSizes(KOdaxIF, KOdayIF)) return;
        (scalea, scaleb) = (scalex, scalez);
        Build(KOdaxIF, KOdayIF);
    }

    public void CreateLRoom()
    {
        if (!TakeSizes(LOdaxIF, LOdayIF, LOdaaIF, LOdabIF)) return;
        if (scaleb > scalez || scalea > scalex || scalea > scalez || scaleb > scalex)
        {
            Clear(LOdaxIF, LOdayIF, LOdaaIF, LOdabIF);
            warningText.Content = Texts.Of("a,b Değerleri x,y Değerlerinden Küçük Olmalıdır !", "a, b Values must be less than x, y!");
            return;
        }
        Build(LOdaxIF, LOdayIF, LOdaaIF, LOdabIF);
    }

    bool TakeSizes(params ReadOnlySpan<TextInput> fields)
    {
        var sizes = new float[4];
        for (var i = 0; i < fields.Length; i++)
        {
            if (fields[i].Text.Length == 0)
            {
                warningText.Content = Texts.Of("Ölçü Alanları Boş Bırakılamaz !", "Size Fields Not Available !");
                return false;
            }
            sizes[i] = Numbers.ReadFloat(fields[i].Text);
        }
        var taken = sizes.AsSpan(0, fields.Length);
        if (taken.ContainsAnyExceptInRange(Shortest, Wall.Longest))
        {
            warningText.Content = taken.ContainsAnyInRange(float.MinValue, MathF.BitDecrement(Shortest))
                ? Texts.Of("100cm Altında Değer Girilemez !", "Under 100cm Value cannot be entered !")
                : Texts.Of($"{Wall.Longest} cm Üstünde Değer Girilemez !", $"Values over {Wall.Longest} cm cannot be entered !");
            Clear(fields);
            return false;
        }
        (scalex, scalez, scalea, scaleb) = (sizes[0] / 100, sizes[1] / 100, sizes[2] / 100, sizes[3] / 100);
        return true;
    }

    static void Clear(params ReadOnlySpan<TextInput> fields)
    {
        foreach (var field in fields) field.SetQuietly("");
    }

    void Build(params ReadOnlySpan<TextInput> fields)
    {
        // x runs along the one full wall and y along the other; a and b are what is left of them beside the missing corner.
        var (arm, notch) = (scalez - scaleb, scalex - scalea);
        Rooms.LoadRoom(arm > 0 && notch > 0 ? RoomShapes.L(scalez, scalex, arm, notch, mirror: false) : RoomShapes.Rectangle(scalez, notch > 0 ? scalea : scalex));
        Clear(fields);
        ReturnFirstPanel();
        CloseRoomCreatePanel();
    }
}
