/*
 * Reads a folder and shows it as a scrolling list. Goto checks an address through FolderOf, notes
 * the old folder in the history and hands over to Show, which reads the entries and resets
 * selection and scrolling. Fresh then makes rows for the visible range only, and runs again
 * whenever the list moves. A row's number is its place in folders first, files after; itemMap,
 * selected and lastClick all use it.
 */
using System.Collections;
using System.Numerics;
using Engine;

namespace Venmora.Designer;

/// <remarks>The folder that is shown. Only the rows in sight exist.</remarks>
public sealed partial class FileBrowser
{
    const float RowHeight = 36;
    const double DoubleClick = 0.4;

    readonly Dictionary<int, SceneObject> itemMap = [];
    List<DirectoryInfo> currentDirs = [];
    List<FileInfo> currentFiles = [];
    int selected = -1,
        firstShown = -1;
    (int Item, double Time) lastClick = (-1, double.MinValue);

    /// <summary>
    /// The folder that is shown now, empty before the first one. Close leaves it alone, so Init can
    /// open there again.
    /// </summary>
    public string PrevShownAddress { get; private set; } = "";
    public int DirNum => currentDirs.Count;
    public int FileNum => currentFiles.Count;
    public int ItemNum => DirNum + FileNum;

    public float ViewPortHeight => list.Object.Rect.Size.Y;
    public float ContentHeight
    {
        get => content.Rect.Height ?? 0;
        set => content.Rect.Height = value;
    }

    /// <summary>The kind of files that are listed beside the folders.</summary>
    public string CurrentSupportType => FileTypes.Offered.ElementAtOrDefault(types.Value)?.Pattern ?? FileTypes.All;

    /// <summary>Shows a folder, or the one that a file lies in. Any other address is refused.</summary>
    /// <param name="path">What does not begin at the top lies below the folder that is shown.</param>
    public void Goto(string path)
    {
        // An absolute path replaces the shown folder in Path.Combine. An empty one skips the
        // combining and means the top, which is how GotoParent leaves a folder without a parent.
        if (FolderOf(path.Length == 0 ? path : Path.Combine(PrevShownAddress, path.Trim())) is not { } target)
        {
            // Ends the wait of an earlier refusal, which would otherwise take the new mark away
            // too soon.
            StopRoutines();
            AddressPath = PrevShownAddress;
            Run(AddressInputColoring());
            return;
        }
        // Showing the same folder again, as after a change of type, adds no step to the history.
        // Nor does the first opening, when the address is still empty.
        if (Directory.Exists(PrevShownAddress) && PrevShownAddress != target)
        {
            backPath.Push(PrevShownAddress);
            forwardPath.Clear();
        }
        Show(target);
        FreshBFBtnActive();
    }

    /// <summary>With a single separator between its parts and one at its end.</summary>
    static string? FolderOf(string path)
    {
        var (separator, twice) = (Path.DirectorySeparatorChar, new string(Path.DirectorySeparatorChar, 2));
        if (path.Length == 0)
            return $"{separator}";
        path = path.Replace(Path.AltDirectorySeparatorChar, separator);
        // Windows knows the folders of other machines by two at the beginning.
        var start = OperatingSystem.IsWindows() && path.StartsWith(twice, StringComparison.Ordinal) ? 1 : 0;
        // One separator goes at a time, and the search repeats: a///b becomes a//b, then a/b.
        while (path.IndexOf(twice, start, StringComparison.Ordinal) is >= 0 and var at)
            path = path.Remove(at, 1);
        if (File.Exists(path))
            path = PathUtil.GetFileParentPath(path);
        // Goto compares addresses as text, so each folder needs one spelling, with its separator
        // at the end.
        if (!path.EndsWith(separator))
            path += separator;
        return Directory.Exists(path) ? path : null;
    }

    /// <summary>Windows has no folder above its drives.</summary>
    static bool IsComputer(string folder) => OperatingSystem.IsWindows() && folder == @"\";

    /// <summary>The address is marked for a moment.</summary>
    public IEnumerator AddressInputColoring()
    {
        address.Wrong = true;
        yield return Wait.Seconds(1.2);
        // The dialog may have been closed during the wait.
        if (address.Object.Exists())
            address.Wrong = false;
    }

    /// <summary>
    /// Leaves the history alone, so Step can move between its stacks and then call this; new
    /// addresses go through Goto.
    /// </summary>
    public void Show(string folder)
    {
        ClearItems();
        var visible = new EnumerationOptions
        {
            AttributesToSkip = FileAttributes.Hidden | FileAttributes.System,
            IgnoreInaccessible = true,
        };
        var place = new DirectoryInfo(folder);
        // The spreads read the disk here, inside the try. If either reading fails, both lists end
        // up empty and the folder is still shown.
        try
        {
            currentDirs = IsComputer(folder)
                ? [.. DriveInfo.GetDrives().Where(drive => drive.IsReady).Select(drive => drive.RootDirectory)]
                : [.. place.EnumerateDirectories("*", visible).OrderBy(item => item.Name, StringComparer.CurrentCultureIgnoreCase)];
            currentFiles =
                CurrentSupportType == FileTypes.Folders || IsComputer(folder)
                    ? []
                    :
                    [
                        .. place
                            .EnumerateFiles(CurrentSupportType == FileTypes.All ? "*" : CurrentSupportType, visible)
                            .OrderBy(item => item.Name, StringComparer.CurrentCultureIgnoreCase),
                    ];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            (currentDirs, currentFiles) = ([], []);
        }
        // The height counts all items, though few rows exist, so that the list scrolls over its
        // full length.
        ContentHeight = ItemNum * RowHeight;
        nothing.Shown = ItemNum == 0;
        AddressPath = PrevShownAddress = folder;
        address.Wrong = false;
        CancelSelect();
        list.Offset = 0;
        Fresh(true);
    }

    /// <summary>Makes the rows that have come into sight, and removes the others.</summary>
    public void Fresh(bool force)
    {
        // At offset 100 the first row is 2 (100 / 36), and the last is 2 + 324 / 36 + 1 = 12; the
        // extra one covers rows cut off at the edges. An empty folder gives a last of −1, and no
        // row is made.
        var first = (int)(list.Offset / RowHeight);
        if (first == firstShown && !force)
            return;
        firstShown = first;
        // As many as the list can ever show: it grows with the window.
        var last = Math.Min(first + (int)(ListHeight / RowHeight) + 1, ItemNum - 1);
        // Copied first, because RemoveItem changes the dictionary that is being searched.
        foreach (var id in itemMap.Keys.Where(id => id < first || id > last).ToArray())
            RemoveItem(id);
        for (var id = Math.Max(0, first); id <= last; id++)
            AddItem(id, id >= DirNum, id == selected);
    }

    public void OnMainContentScroll() => Fresh(false);

    public void OnTypeChange(int index) => Goto(AddressPath);

    /// <summary>
    /// With three folders, number 3 is the first file. Numbers out of range give null, and AddItem
    /// then makes nothing.
    /// </summary>
    public FileSystemInfo? GetItemInfo(int id) =>
        id < 0 || id >= ItemNum ? null
        : id < DirNum ? currentDirs[id]
        : currentFiles[id - DirNum];

    public void AddItem(int id, bool isFile, bool selecting)
    {
        if (itemMap.ContainsKey(id) || GetItemInfo(id) is not { } item)
            return;
        var row = RowOf(item.Name.Length > 0 ? item.Name : item.FullName, isFile ? "document" : "folder", () =>
            SelectItem(id, isFile, item.FullName)
        );
        row.Need<Button>().Active = selecting;
        // Stretched over the full width and hung from the top of the content: row 3 lies at −108.
        ComponentSetter.RectTransform(
            row,
            content,
            new Vector4(0, 1, 1, 1),
            new Vector4(0, -RowHeight * id, 0, RowHeight),
            new Vector2(0, 1)
        );
        itemMap[id] = row;
    }

    public void RemoveItem(int id)
    {
        if (itemMap.Remove(id, out var row))
            row.Destroy();
    }

    public void ClearItems()
    {
        foreach (var id in itemMap.Keys.ToArray())
            RemoveItem(id);
        firstShown = -1;
    }

    /// <summary>Names an item; the second click in a short time opens it.</summary>
    public void SelectItem(int id, bool isFile, string path)
    {
        var (now, before) = (Object.World!.Clock.RealNow, lastClick);
        lastClick = (id, now);
        if (before.Item == id && now - before.Time < DoubleClick)
        {
            // Forgotten, so that a third quick click counts as a first one and does not open
            // whatever has the same number in the new folder.
            lastClick = (-1, double.MinValue);
            if (isFile)
                Submit();
            else
                Goto(path);
            return;
        }
        // The selected row may be out of sight and not exist; Fresh marks it when it is made
        // again.
        if (itemMap.TryGetValue(selected, out var other))
            other.Need<Button>().Active = false;
        selected = id;
        if (itemMap.TryGetValue(id, out var row))
            row.Need<Button>().Active = true;
        // A file leaves the name empty, so Submit takes the open folder. A drive's root has no
        // last part, so its whole path is used, and that replaces the address in Path.Combine.
        FileName =
            isFile ? ""
            : Path.GetFileName(path) is { Length: > 0 } name ? name
            : path;
    }

    public void CancelSelect()
    {
        if (itemMap.TryGetValue(selected, out var row))
            row.Need<Button>().Active = false;
        (selected, FileName) = (-1, "");
    }
}
