/*
 * Drives the designer's folder browser over a real temporary directory tree: typed addresses,
 * history, scrolled rows, and handing a folder in as the project path. The constructor builds the
 * tree and opens the browser for each test, and Dispose takes both down again. Tests call the
 * browser directly or click overlay objects by name; a click runs two frames, so its effect can be
 * checked at once.
 */
using Engine;
using Venmora.Backend;
using Venmora.Designer;

namespace Venmora.Tests.Designer;

public sealed class FileBrowserTests : IDisposable
{
    /// <summary>
    /// Ends in a separator, so relative names can be appended as they are.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("folders").FullName + Path.DirectorySeparatorChar;
    readonly OpenDesigner designer = new();

    public FileBrowserTests()
    {
        Directory.CreateDirectory(folder + "Projeler/2026");
        File.WriteAllText(folder + "Projeler/Projects.txt", "[]");
        // Has to be set before Open, because the tests count on the browser starting in this
        // folder.
        Browser.DefaultPath = folder;
        Browser.Open();
        designer.Frames(2);
    }

    FileBrowser Browser => designer.Gui.Need<FileBrowser>();
    SceneObject[] Rows => [.. designer.World.Interface.Overlay.Child("FileBrowser")!.Tree().First(item => item.Name == "Rows").Children];

    /// <summary>As this system writes it.</summary>
    string Below(string path) => folder + path.Replace('/', Path.DirectorySeparatorChar);

    void Click(string name)
    {
        designer.World.Interface.Click(designer.World.Interface.Overlay.Tree().Last(item => item.Name == name));
        designer.Frames(2);
    }

    public void Dispose()
    {
        designer.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Addresses_lead_to_folders_and_back()
    {
        foreach (
            var (typed, shown) in (IEnumerable<(string, string)>)
                [
                    (folder + "Projeler", "Projeler/"),
                    (folder + "/Projeler//2026", "Projeler/2026/"),
                    (folder + "Projeler/Projects.txt", "Projeler/"),
                    (folder + "nowhere", "Projeler/"),
                ]
        )
        {
            Browser.Goto(typed);
            Assert.Equal(Below(shown), Browser.AddressPath);
        }
        // Visited so far: start, Projeler, 2026, Projeler. Two steps back reach the first
        // Projeler; had the failed "nowhere" been recorded, they would end at 2026.
        Browser.Back();
        Browser.Back();
        Assert.Equal(Below("Projeler/"), Browser.AddressPath);
        Browser.Forward();
        Assert.Equal(Below("Projeler/2026/"), Browser.AddressPath);
        designer.Key(Key.Backspace);
        // Projects.txt lies in this folder too, yet the file count is 0.
        Assert.Equal((Below("Projeler/"), 1, 0), (Browser.AddressPath, Browser.DirNum, Browser.FileNum));
        Browser.Goto("2026");
        Assert.Equal(Below("Projeler/2026/"), Browser.AddressPath);
    }

    [Fact]
    public void Only_rows_in_sight_exist_and_a_double_click_opens_one()
    {
        for (var i = 0; i < 1000; i++)
            Directory.CreateDirectory($"{folder}Projeler/2026/{i:0000}");
        Browser.Goto(folder + "Projeler/2026");
        designer.Frames(2);
        // Rows are 36 high: a view of 360 may hold at most 360 / 36 + 2 = 12 of the 1000.
        Assert.InRange(Rows.Length, 5, (int)(Browser.ViewPortHeight / 36) + 2);
        Browser.Object.World!.Interface.Overlay.All<ScrollView>().Last().Offset = 36 * 500;
        designer.Frames(2);
        Assert.Equal("0500", Rows.Min(row => row.Name));
        // The first click only selects; the second on the same row opens it.
        Click("0501");
        Assert.Equal("0501", Browser.FileName);
        Click("0501");
        Assert.Equal(Below("Projeler/2026/0501/"), Browser.AddressPath);
    }

    [Fact]
    public void A_new_folder_is_made_and_one_that_exists_is_taken_after_a_question()
    {
        var before = designer.Session.LocalProjectPath;
        Click("Projeler");
        Click("Submit");
        Click("Safe");
        // "Safe" declines, so the path stays and the browser remains open for another try.
        Assert.Equal((before, true), (designer.Session.LocalProjectPath, Browser.IsOpen));
        Click("Submit");
        Click("Yes");
        Assert.Equal((folder + "Projeler", false), (designer.Session.LocalProjectPath, Browser.IsOpen));

        Browser.Open();
        // No such folder exists yet, so Submit makes it without a question.
        Browser.FileName = "Yeni";
        Click("Submit");
        Assert.Equal((folder + "Yeni", true), (PreferenceStore.GetString("LocalProjectPath"), Directory.Exists(folder + "Yeni")));
    }

    /// <summary>
    /// The number is a code, not a position: "*.", "*.*" and "*.txt" all give 0.
    /// </summary>
    [Theory]
    [InlineData("*", -1)]
    [InlineData("txt", 1)]
    [InlineData("*.", 0)]
    [InlineData("*.*", 0)]
    [InlineData("*.txt", 0)]
    [InlineData("*.t?t", 2)]
    public void Patterns_name_kinds_of_files(string pattern, int wrong) => Assert.Equal(wrong, FileTypes.GetSupportTypeErrotID(pattern));
}
