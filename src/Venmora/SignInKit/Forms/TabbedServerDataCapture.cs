using System.Drawing;

namespace Venmora.SignInKit;

/// <summary>A form of several pages behind a bar of tabs.</summary>
public sealed class TabbedServerDataCapture
{
    readonly Action drawPage;

    public TabbedServerDataCapture() => drawPage = () => pages[active_page].Draw();

    public TabbedServerDataCapturePage[] pages { get; set; } = [];
    public int active_page { get; set; }
    public RectangleF view_area { get; set; }
    public RectangleF tabs_area { get; set; }
    public string[]? tab_names { get; private set; }

    public string[] TabNames
    {
        get
        {
            if (tab_names is null)
                RefreshTabNames();
            return tab_names!;
        }
    }

    public void RefreshTabNames() => tab_names = [.. pages.Select(page => page.tabname)];

    public void Draw()
    {
        active_page = WidgetPass.Current.Tabs("Tabs", tabs_area, TabNames, active_page);
        if (active_page < pages.Length)
            WidgetPass.Current.Group(pages[active_page].tabname, view_area, drawPage);
    }

    /// <summary>Looks at every page, so that each can say what is wrong with it, and opens one that does.</summary>
    public bool AllFieldsAreValid()
    {
        var wrong = pages.Where(page => !page.ValidateChallengeData()).ToList();
        if (wrong.Count > 0 && !wrong.Contains(pages[active_page]))
            active_page = Array.IndexOf(pages, wrong[0]);
        return wrong.Count == 0;
    }

    public cmlData ChallengeToCMLData(bool allow_empty = true) => TabbedServerDataCapturePage.Collect(pages, allow_empty);
}
