/*
 * Keeps the one-click folders of the browser and works out each path only when it is read; Usual
 * builds the default set, and FileBrowser.ReloadBookMark turns it into rows.
 */
using System.Collections;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Places that every device has, by the numbers of the system's special folders.</summary>
public enum SpecialMark
{
    Custom = 0,
    Programs = 2,
    Personal = 5,
    MyDocuments = 5,
    Favorites = 6,
    Startup = 7,
    Recent = 8,
    MyMusic = 13,
    DesktopDirectory = 16,
    MyComputer = 17,
    History = 34,
    MyPictures = 39,
}

/// <summary>A folder that is one click away.</summary>
public sealed record BookMark(string Label, SpecialMark Type, string CustomPath = "", string Icon = "folder")
{
    /// <summary>
    /// Worked out on each read. GetFolderPath gives an empty text for a folder the system lacks,
    /// and such a mark gets no row. On Windows, FolderOf turns the "/" of MyComputer into a single
    /// backslash, which IsComputer knows as the list of drives.
    /// </summary>
    public string Path =>
        Type switch
        {
            SpecialMark.Custom => CustomPath,
            SpecialMark.MyComputer => "/",
            _ => Environment.GetFolderPath((Environment.SpecialFolder)Type),
        };
}

/// <summary>
/// Add and the enumerator together let Usual fill the list with a collection expression.
/// </summary>
public sealed class BookMarkList : IEnumerable<BookMark>
{
    readonly List<BookMark> marks = [];

    public void Add(BookMark mark) => marks.Add(mark);

    public IEnumerator<BookMark> GetEnumerator() => marks.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public static BookMarkList Usual() =>
        [
            new(
                Texts.Of("Kullanıcı", "Home"),
                SpecialMark.Custom,
                Environment.GetFolderPath(Environment.SpecialFolder.UserProfile),
                "home"
            ),
            new(Texts.Of("Belgeler", "Documents"), SpecialMark.MyDocuments, Icon: "document"),
            new(Texts.Of("Masaüstü", "Desktop"), SpecialMark.DesktopDirectory),
            new(Texts.Of("Bu bilgisayar", "This computer"), SpecialMark.MyComputer, Icon: "device"),
        ];
}
