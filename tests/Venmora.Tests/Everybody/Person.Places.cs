using Engine;
using Venmora.Backend;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Tests.Everybody;

// Where his device keeps its projects, and what its clock has to do with them.
public sealed partial class Person
{
    /// <summary>His projects are kept in another folder than the program's own.</summary>
    public void KeepIn(string folder)
    {
        PreferenceStore.SetString("LocalProjectPath", folder);
        if (Repository.CurrentOrNone is { } session)
            session.LocalProjectPath = folder;
    }

    /// <summary>The project of this device that stands before all others.</summary>
    public string Latest => Projects(here: true).FirstOrDefault() ?? "";

    /// <summary>The server's projects with this title that were not made today, if he believes their cards.</summary>
    public string[] NotFromToday(string title)
    {
        Projects(here: false);
        // It was still yesterday when he began.
        if (DateTime.Now.TimeOfDay < TimeSpan.FromMinutes(10))
            return [];
        string Day(ProjectCard card)
        {
            user.World.Interface.BringIntoView(card.Object);
            Visitor.Frames(1);
            return card.Object.All<Text>().First(text => text.Object.Name == "ProjectDateValue").Content;
        }
        var cards = Cards<ProjectCard>(Login.ProjectPanelContent).Where(card => card.Title == title);
        return [.. cards.Select(Day).Where(day => !day.Contains("bugün"))];
    }
}
