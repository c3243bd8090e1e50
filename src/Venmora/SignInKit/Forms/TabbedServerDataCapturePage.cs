using System.Drawing;
using Engine;

namespace Venmora.SignInKit;

/// <summary>Fields with the buttons that do something with them.</summary>
public sealed class TabbedServerDataCapturePage
{
    /// <summary>Hears the page's name and the label of each button that is pressed.</summary>
    public Action<string, string>? onButtonClicked { get; set; }
    public string tabname { get; set; } = "";

    /// <summary>In the order of reading; the last one is the main action.</summary>
    public string[] buttons { get; set; } = [];
    public ServerDataCapture[] Entries { get; set; } = [];

    /// <summary>Side by side, or below each other.</summary>
    public bool horizontal_button_layout { get; set; } = true;
    public RectangleF buttons_area { get; set; }

    /// <summary>While the site is asked, nothing can be typed or pressed on any page.</summary>
    public static zevStateMachine<KVLServerState> serverState { get; private set; } = WPServer.ServerState;

    public static void AssignServerStateVariable(zevStateMachine<KVLServerState> state) => serverState = state;

    static bool IsLocked => !serverState.CompareState(KVLServerState.None);

    public void Draw()
    {
        ShowChallengeFields();
        DrawButtons();
    }

    public void ShowChallengeFields()
    {
        var locked = WidgetPass.Current.Locked = IsLocked;
        foreach (var entry in Entries)
            entry.Draw(locked);
    }

    /// <summary>Returns the label of the button that was pressed.</summary>
    public string DrawButtons()
    {
        var pressed = "";
        for (var i = 0; i < buttons.Length; i++)
        {
            var kind = i == buttons.Length - 1 ? ButtonKind.Primary : ButtonKind.Secondary;
            if (!WidgetPass.Current.Button(buttons[i], ButtonArea(i), Labels.Shown(buttons[i]), kind))
                continue;
            pressed = buttons[i];
            if (IsLocked)
                continue;
            // What was wrong the last time would stand below what is wrong now.
            StatusMessage.ClearStatusMessage();
            OnButtonClicked(tabname, pressed);
        }
        return pressed;
    }

    /// <summary>The buttons share their area, with a fiftieth of a share between them.</summary>
    public RectangleF ButtonArea(int number)
    {
        var (width, height) = (buttons_area.Width / buttons.Length, buttons_area.Height / buttons.Length);
        return horizontal_button_layout
            ? new RectangleF(buttons_area.X + number * width, buttons_area.Y, width * 0.98f, buttons_area.Height)
            : new RectangleF(buttons_area.X, buttons_area.Y + number * height, buttons_area.Width, height * 0.98f);
    }

    public void OnButtonClicked(string name, string label) => onButtonClicked?.Invoke(name, label);

    /// <summary>Says of the first field that is wrong what is wrong with it.</summary>
    public bool ValidateChallengeData() => Array.TrueForAll(Entries, entry => entry.ValidInput(Entries.ElementAtOrDefault(entry.verify)));

    /// <summary>What is sent to the site.</summary>
    public cmlData ChallengeToCMLData(bool allow_empty = true) => Collect([this], allow_empty);

    internal static cmlData Collect(IEnumerable<TabbedServerDataCapturePage> pages, bool allow_empty)
    {
        var fields = new cmlData();
        foreach (var entry in pages.SelectMany(page => page.Entries))
            if (entry.fieldType != eFieldType.Verify && (allow_empty || entry.value.Length > 0))
                fields.Set(entry.serverfield, entry.value);
        return fields;
    }
}
