using Engine;
using Venmora.Backend;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

/// <summary>Makes a room from its sizes: a rectangle from two lengths, an L from four. Whatever is refused leaves the room as it is.</summary>
public sealed partial class ScaleChange : Component
{
    /// <summary>Centimetres.</summary>
    const float Shortest = 100;

    public required GUIScript Designer { get; init; }
    public required AppartmentGUIScript Modes { get; init; }

    /// <summary>The two edges of a rectangle, and the four of an L: the full ones first.</summary>
    public TextInput RectengularEdgeA { get; set; } = null!;
    public TextInput RectengularEdgeB { get; set; } = null!;
    public TextInput LEdgeA { get; set; } = null!;
    public TextInput LEdgeB { get; set; } = null!;
    public TextInput LEdgeC { get; set; } = null!;
    public TextInput LEdgeD { get; set; } = null!;
    public Text RectengularRoomError { get; set; } = null!;
    public Text LRoomError { get; set; } = null!;

    static RoomRepository Rooms => World.Current.Find<RoomRepository>("Repository") ?? throw new InvalidOperationException("The sales session has not begun.");

    public void ChangeKareOdaPanel()
    {
        if (!AreLengths(RectengularRoomError, RectengularEdgeA, RectengularEdgeB)) return;
        Rooms.ChangeRectengularRoom(RectengularEdgeA.Text, RectengularEdgeB.Text);
        Designer.CloseRectengularRoomPanel();
        ShowRoom();
    }

    public void ChangeLOdaPanel(bool mirror)
    {
        if (!AreNumbers(LRoomError, out var edges, LEdgeA, LEdgeB, LEdgeC, LEdgeD)) return;
        if (edges[0] <= edges[2] || edges[1] <= edges[3])
        {
            LRoomError.Content = Texts.Of("Kısa kenar uzun kenardan uzun olamaz.", "Short edge can't be longer than long edge.");
            return;
        }
        if (!AreLengths(LRoomError, LEdgeA, LEdgeB, LEdgeC, LEdgeD)) return;
        Rooms.ChangeLRoom(LEdgeA.Text, LEdgeB.Text, LEdgeC.Text, LEdgeD.Text, mirror);
        Designer.CloseLRoomPanel();
        ShowRoom();
    }

    void ShowRoom()
    {
        Modes.ChangeMode(true);
        Designer.ShowUsualView();
    }

    /// <summary>Two numbers can be a room only between one metre and a hundred.</summary>
    static bool AreLengths(Text error, params ReadOnlySpan<TextInput> fields)
    {
        if (!AreNumbers(error, out var lengths, fields)) return false;
        if (lengths.Any(length => length < Shortest))
            error.Content = Texts.Of("Uzunluk değerleri 100cmden küçük olamaz", "Length values can't be smaller than 100cm.");
        else if (lengths.Any(length => length > Wall.Longest))
            error.Content = Texts.Of($"Uzunluk değerleri {Wall.Longest} cm'den büyük olamaz.", $"Length values can't be larger than {Wall.Longest} cm.");
        return error.Content.Length == 0;
    }

    static bool AreNumbers(Text error, out float[] numbers, params ReadOnlySpan<TextInput> fields)
    {
        numbers = new float[fields.Length];
        error.Content = "";
        for (var i = 0; i < fields.Length; i++)
            if (!Numbers.TryRead(fields[i].Text, out numbers[i])) error.Content = Texts.Of("Lütfen uzunluk değeri giriniz.", "Please enter length value.");
        return error.Content.Length == 0;
    }

    /// <summary>The room with which the designer without free plans begins.</summary>
    public void ChangeKareOdaPanel_Basic()
    {
        Rooms.ChangeRectengularRoom_Basic("400", "400");
        Designer.ShowUsualView();
    }

    public void ChangeLOdaPanel_Basic()
    {
        Rooms.ChangeLRoom_Basic("400", "400", "200", "200", false);
        Designer.ShowUsualView();
    }

    /// <summary>The same once the frame in which the designer was opened is over, unless somebody else has put up a room.</summary>
    public System.Collections.IEnumerator BuildFirstRoom()
    {
        yield return Wait.FrameEnd;
        if (Designer.Room.walls.Count == 0) ChangeKareOdaPanel_Basic();
    }
}
