/*
 * Builds the dialog that chooses where projects are kept, and carries out the choice. Init makes
 * the controls, connects their events and shows the first folder through Goto. Submit puts the
 * target together and asks first if it exists; Take then tries it with TakeFolder and closes the
 * dialog on success. The control fields are filled only by Init, so nothing that reads or writes
 * them may run earlier. The component outlives its dialog: each opening builds new controls, while
 * the last address and the history remain.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// Lets the user walk through the device's folders and name the one that keeps projects. Where he has been before stays known.
/// </summary>
public sealed partial class FileBrowser : Component, IUpdate
{
    /// <summary>
    /// ListHeight also bounds the rows that Fresh makes, so a list allowed to grow taller than this
    /// would show gaps at its end.
    /// </summary>
    const float Width = 720,
        ListHeight = 324,
        LeastListHeight = 120;

    /// <summary>
    /// Both may still refer to something destroyed, so they are tested with Exists or OrNone rather
    /// than against null alone.
    /// </summary>
    SceneObject? dialog,
        alert;
    SceneObject content = null!,
        marks = null!,
        nothing = null!;
    ScrollView list = null!;
    TextInput address = null!,
        name = null!;
    Dropdown types = null!;
    Button back = null!,
        forward = null!;

    /// <summary>Shown unless there is a better place to begin.</summary>
    public string DefaultPath { get; set; } =
        new[] { Environment.SpecialFolder.MyDocuments, Environment.SpecialFolder.UserProfile }
            .Select(Environment.GetFolderPath)
            .FirstOrDefault(Directory.Exists)
        ?? "";

    /// <summary>Opens where it was closed.</summary>
    public bool ShowLastAddressOnRestart { get; set; } = true;

    public BookMarkList BookMarks { get; } = BookMarkList.Usual();

    /// <summary>
    /// The text field itself holds the value. What the user types changes this at once, while
    /// PrevShownAddress stays until a folder is shown.
    /// </summary>
    public string AddressPath
    {
        get => address.Text;
        set => address.Text = value;
    }
    public string FileName
    {
        get => name.Text;
        set => name.Text = value;
    }
    public bool IsOpen => dialog.Exists();

    public void Open() => Init();

    /// <summary>
    /// Does nothing while the dialog is open; a second one would replace the fields under the
    /// first.
    /// </summary>
    public void Init()
    {
        if (IsOpen)
            return;
        var tools = Ui.Row(
            "Tools",
            4,
            Ui.IconButton("Back", "back", Texts.Of("Geri", "Back"), Back).Keep(out back),
            Ui.IconButton("Forward", "forward", Texts.Of("İleri", "Forward"), Forward).Keep(out forward),
            Ui.IconButton("Parent", "chevron-up", Texts.Of("Üst klasör", "Parent folder"), GotoParent),
            Ui.Input("Address").Keep(out address).Sized(grow: 1),
            new SceneObject("Types", new Dropdown()) { Rect = { Width = 170 } }.Keep(out types)
        );
        marks = Ui.Column("BookMarks", 2).Sized(width: 150);
        content = new SceneObject("Rows");
        nothing = Ui.Label(
            "Nothing",
            Texts.Of("Burada başka klasör yok.", "There are no other folders here."),
            TextStyle.Compact,
            Palette.Ink2
        );
        nothing.Rect.Pin(0, 1, 14, -12);
        var frame = new SceneObject(
            "Folders",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 8,
                Outline = Palette.Line,
                Clips = true,
            }
        )
        {
            Rect = { Grow = 1 },
            Children =
            {
                new SceneObject("List", new ScrollView()) { Children = { content } }
                    .Keep(out list)
                    .Filling(),
                nothing,
            },
        };
        var places = new SceneObject("Places", new Row { Spacing = 12, Align = Align.Stretch })
        {
            Rect =
            {
                Height = ListHeight,
                MinHeight = LeastListHeight,
                Yields = true,
            },
            Children = { marks, frame },
        };
        dialog = Object.World!.Interface.Dialog(
            "FileBrowser",
            Width,
            Close,
            Ui.Label("Title", Texts.Of("Projeler hangi klasörde saklansın?", "Which folder should keep the projects?"), TextStyle.Title),
            Ui.Label(
                "Now",
                Texts.Of($"Şu anda: {Repository.Current.LocalProjectPath}", $"At present: {Repository.Current.LocalProjectPath}"),
                TextStyle.Compact,
                Palette.Ink2
            ),
            Ui.Gap(4),
            tools,
            places,
            Ui.Input(
                    "Name",
                    Texts.Of("Yeni klasörün adı; boşsa açık olan klasör", "The name of a new folder; without it the open one"),
                    "folder"
                )
                .Keep(out name),
            Ui.Gap(4),
            FormPanel.Buttons(
                Ui.Button("Cancel", Texts.Of("Vazgeç", "Cancel"), clicked: Close),
                Ui.Button("Submit", Texts.Of("Bu klasörü seç", "Choose this folder"), ButtonKind.Primary, clicked: Submit)
            )
        );
        // Connected after the dialog is built, since the handlers use fields such as name that the
        // calls above fill.
        address.Submitted += () => Goto(address.Text);
        name.Submitted += Submit;
        list.Moved += OnMainContentScroll;
        // CurrentSupportType looks the chosen number up in the unfiltered Offered. The positions
        // agree because all present patterns pass this test; one that failed would shift those
        // after it.
        types.Options =
        [
            .. FileTypes
                .Offered.Where(type => FileTypes.GetSupportTypeErrotID(type.Pattern) == 0)
                .Select(type => Texts.Of(type.Turkish, type.English)),
        ];
        // Set before the handler is attached, so the folder is first read by the Goto at the end.
        types.SetQuietly(0);
        types.Changed += OnTypeChange;
        ReloadBookMark();
        // Comes last, because showing a folder needs the controls and the chosen type. An empty
        // DefaultPath leads to the top.
        Goto(ShowLastAddressOnRestart && PrevShownAddress.Length > 0 ? PrevShownAddress : DefaultPath);
    }

    public void ReloadBookMark()
    {
        TransformUtil.Clear(marks);
        // Marks without a path are left out. A click reads the path anew instead of keeping the
        // one tested here.
        foreach (var mark in BookMarks.Where(mark => mark.Path.Length > 0))
            marks.Children.Add(RowOf(mark.Label, mark.Icon, () => Goto(mark.Path)));
    }

    /// <summary>
    /// Used for bookmarks and for the listing. The height must stay RowHeight, from which Fresh and
    /// AddItem reckon positions.
    /// </summary>
    static SceneObject RowOf(string text, string icon, Action clicked)
    {
        var button = new Button { Kind = ButtonKind.Row, Radius = 6 };
        button.Clicked += clicked;
        return new SceneObject(text, button, new Row { Padding = (10, 0), Spacing = 8 })
        {
            Rect = { Height = RowHeight },
            Children = { Ui.Icon(icon, 18, Palette.Ink2), Ui.Label("Text", text).Sized(grow: 1) },
        };
    }

    void IUpdate.Update()
    {
        // While the user types, Backspace belongs to the text field, and while the question is
        // open the folder behind it must not change.
        if (!IsOpen || alert.Exists() || Object.World!.Input is not { Typing: false } input || !input.Pressed(Key.Backspace))
            return;
        if (input.Control)
            Back();
        else
            GotoParent();
    }

    /// <summary>Takes the named folder. One that is there already is taken after a question.</summary>
    public void Submit()
    {
        // A later absolute part replaces those before it. With /home/a/ shown and in the address
        // field, an empty name gives /home/a/ and the name New gives /home/a/New. An address typed
        // but not yet opened counts too.
        var target = Path.Combine(PrevShownAddress, AddressPath.Trim(), FileName.Trim());
        // The list of drives is not a folder that could keep anything.
        if (IsComputer(target))
            return;
        // Submitting again while the question is open counts as a yes. A folder that does not
        // exist yet holds nothing to ask about.
        if (alert.Exists() || !Directory.Exists(target))
        {
            Take(target);
            return;
        }
        alert = Object.World!.Interface.Ask(
            Texts.Of("Bu klasör kullanılsın mı?", "Use this folder?"),
            Texts.Of(
                $"{target} zaten var. İçindekiler olduğu gibi kalır, projeler yanına eklenir.",
                $"{target} exists already. What it holds stays as it is, and projects join it."
            ),
            Texts.Of("Başka klasör seç", "Choose another"),
            Texts.Of("Kullan", "Use it"),
            () => Take(target)
        );
    }

    void Take(string folder)
    {
        alert.OrNone()?.Destroy();
        // Read before TakeFolder changes the project path, because the message speaks of what
        // stays in the old folder.
        var (ui, left) = (Object.World!.Interface, Repository.Current.NamesOfUnsent());
        // On failure the dialog stays open, so that another folder can be chosen.
        if (!TakeFolder(folder))
        {
            ui.Toast(
                Texts.Of("Bu klasöre yazılamıyor. Başka bir klasör seçin.", "Nothing can be written into this folder. Choose another one."),
                "warning",
                error: true
            );
            return;
        }
        Close();
        var told = Texts.Of(
            "Projeler bundan sonra burada durur. Öncekiler eski klasörde kalır.",
            "From now on projects are kept here. Earlier ones stay in the old folder."
        );
        if (left.Length > 0)
            told +=
                "\n"
                + Texts.Of(
                    $"Sunucuya henüz ulaşmayanlar da orada: {left}. Açmak için eski klasörü yeniden seçin.",
                    $"So do those that have not reached the server yet: {left}. To open them, choose the old folder again."
                );
        ui.Toast(told, "folder");
    }

    /// <summary>Takes a folder, which is made where it is missing. False when nothing can be written there.</summary>
    public static bool TakeFolder(string folder)
    {
        try
        {
            // Made absolute, so that the stored path does not depend on the current directory of a
            // later run.
            folder = Path.GetFullPath(folder);
            Directory.CreateDirectory(folder);
            // CreateDirectory also succeeds for an existing folder that cannot be written to, so
            // only a real file proves it. The random name keeps the trial from overwriting a file.
            var trial = Path.Combine(folder, $".{Guid.NewGuid():N}");
            File.WriteAllText(trial, "");
            File.Delete(trial);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            return false;
        }
        // Reached only after the trial, so a refused folder leaves the old setting in force. The
        // path is set for the running session and stored for the next.
        Repository.Current.LocalProjectPath = folder;
        PreferenceStore.SetString("LocalProjectPath", folder);
        PreferenceStore.Flush();
        return true;
    }

    /// <summary>
    /// Also works when nothing is open. The address and the history are kept for the next opening.
    /// </summary>
    public void Close()
    {
        ClearItems();
        StopRoutines();
        dialog.OrNone()?.Destroy();
    }
}
