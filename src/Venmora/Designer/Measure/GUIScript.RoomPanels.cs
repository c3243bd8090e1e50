/*
 * Closes the forms for rooms given by their sizes, which belong to Templates and are only hidden,
 * not destroyed.
 */
using Venmora.Designer.Measure;

namespace Venmora.Designer;

/// <remarks>Rooms by their sizes.</remarks>
public sealed partial class GUIScript
{
    public required ScaleChange Templates { get; init; }

    public void CloseRectengularRoomPanel() => Templates.RectengularPanel.Shown = false;

    public void CloseLRoomPanel() => Templates.LPanel.Shown = false;

    /// <summary>
    /// Hides both, so callers need not know which is open.
    /// </summary>
    public void CloseRoomPanels()
    {
        CloseRectengularRoomPanel();
        CloseLRoomPanel();
    }
}
