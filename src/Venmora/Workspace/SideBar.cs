/*
 * Builds the workspace's navigation bar and keeps it fitted to the window. Make puts together
 * logo, places, user and foot, and leaves some of the buttons on the panels object for other code
 * to reach. Arrange gets the window's shape through AdjustScreen and sets what depends on the
 * shape alone. FillsRows works at each update on what also depends on the width, the session and
 * the number of shown places; in the tall shape it alone sets the anchors. Both find the parts by
 * the child names given in Make and Place, so a name must be changed in all these spots together.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"TopMask": the workspace's places, and who is signed in. It is a column, a rail of icons, or a bar at the lower edge.</summary>
static class SideBar
{
    const float PlaceHeight = 40,
        StackedHeight = 52;

    /// <summary>How far above the lower edge the user's name stands, and the places above it.</summary>
    const float FromEdge = 12,
        AboveUser = 76;

    public static SceneObject Make(WorkspaceParts parts)
    {
        var panels = parts.Panels;
        var logo = new SceneObject("Logo", new Row { Padding = (12, 0), Spacing = 10 })
        {
            Rect = { Height = 48 },
            Children = { new SceneObject("Mark", new Mark()), Ui.Label("Name", "Venmora", TextStyle.Heading with { Size = 17 }) },
        };
        panels.ProjectsButton = Place("Projects", "folder", "Projelerim", "My projects", panels.OpenProjectPanel, () =>
            panels.ProjectsAreOpen
        );
        // The task panel is looked up only when the function is called, so it need not exist yet
        // while the bar is made.
        panels.TaskListButton = Place("TaskList", "task", "Görevler", "Tasks", panels.OpenTaskPanel, () => parts.Tasks.TaskPanel.Shown);
        panels.QRProjectButton = Place("QRProject", "qr", "QR ile aç", "Open by QR", panels.OpenQrCodePanel);
        var places = new SceneObject("Places", new Grid { CellHeight = PlaceHeight, Spacing = 4 })
        {
            Children =
            {
                Place("Home", "home", "Ana sayfa", "Home", panels.OpenVNHomePanel, () =>
                    panels.VNHomePanel.Shown || panels.Showcases.SceneShowCasePanel.Shown
                ),
                panels.ProjectsButton,
                panels.TaskListButton,
                panels.QRProjectButton,
            },
        };
        var foot = new SceneObject("Foot", new Grid { CellHeight = PlaceHeight, Spacing = 4 });
        // Asked once, while the bar is made. Without that scene the foot simply has one place
        // fewer, which FillsRows allows for by counting.
        if (World.Current.HasScene(PanelHandler.Catalogue))
            foot.Children.Add(Place("Catalogue", "swatches", "Ürün kataloğu", "Product catalogue", panels.BackToCorvanApp));
        foot.Children.Add(Place("Language", "globe", "Dil", "Language", panels.OpenLanguageScreen));
        foot.Children.Add(panels.LogOutButton = Place("LogOut", "logout", "Oturumu kapat", "Sign out", panels.AskLogOut));
        foot.Children.Add(panels.SignInButton = Place("SignIn", "user", "Giriş yap", "Sign in", panels.BackToSignIn));
        var user = User(parts);
        var bar = panels.TopMask = new SceneObject("TopMask", new Image { Colour = Palette.Ground, Catches = true })
        {
            Children = { logo, places, user, foot },
        }.Hidden();
        bar.Add(new AdjustScreen { Arrange = shape => Arrange(shape, bar) });
        bar.Add(
            new FillsRows
            {
                Places = places,
                Foot = foot,
                User = user,
            }
        );
        return bar;
    }

    static SceneObject Place(string name, string icon, string turkish, string english, Action clicked, Func<bool>? isOpen = null)
    {
        var button = new Button { Kind = ButtonKind.Row };
        button.Clicked += clicked;
        var place = new SceneObject(name, button, new Row { Padding = (12, 0), Spacing = 12 }, new Tooltip())
        {
            Children = { Ui.Icon(icon), Ui.Label("Text", "", TextStyle.Body.Medium).Sized(grow: 1) },
        };
        // Places without a page to watch, such as the language or signing out, get no MarksPage.
        if (isOpen is not null)
            place.Add(new MarksPage { IsOpen = isOpen });
        return place.Says(turkish, english);
    }

    static SceneObject User(WorkspaceParts parts)
    {
        static string Name() => $"{QVSConnectionPool.FirstName} {QVSConnectionPool.LastName}".Trim();
        static string Mail() => AccountName.Shown(QVSConnectionPool.Email) ?? "";
        // The first letters of those name parts that are there: "Ada" and "Lovelace" give "AL", a
        // last name alone gives one letter. Without a name it is the mail's first letter in upper
        // case, and Math.Min keeps an empty mail from failing.
        static string Initials() =>
            Name().Length == 0
                ? Mail()[..Math.Min(1, Mail().Length)].ToUpperInvariant()
                : string.Concat(
                    new[] { QVSConnectionPool.FirstName, QVSConnectionPool.LastName }
                        .Where(part => !string.IsNullOrEmpty(part))
                        .Select(part => part![0])
                );
        // Takes a function, not a string, because the bar is made once while the account's fields
        // change later.
        SceneObject Written(string name, TextStyle style, Colour? colour, Func<string> write)
        {
            var label = Ui.Label(name, "", style, colour);
            label.Add(new UserText { Login = parts.Login, Write = write });
            return label;
        }
        var initials = Written("Initials", TextStyle.Small.Strong, Palette.Accent, Initials);
        initials.Need<Text>().Align = TextAlign.Centre;
        return new SceneObject("User", new Row { Padding = (8, 0), Spacing = 10 })
        {
            Rect = { Height = 56 },
            Children =
            {
                new SceneObject("Disc", new Image { Colour = Palette.AccentTint2, Radius = 18 }, new Column { Justify = Align.Centre })
                {
                    Rect = { Width = 36, Height = 36 },
                    Children = { initials },
                },
                Ui.Column(
                        "Words",
                        0,
                        Written("Name", TextStyle.Body.Medium, null, Name),
                        Written("Mail", TextStyle.Small, Palette.Ink2, Mail)
                    )
                    .Sized(grow: 1),
            },
        };
    }

    static void Arrange(WindowShape shape, SceneObject bar)
    {
        SceneObject Part(string name) => bar.Child(name)!;
        var (logo, places, user, foot) = (Part("Logo"), Part("Places"), Part("User"), Part("Foot"));
        var (tall, rail) = (shape == WindowShape.Tall, shape == WindowShape.Small);
        logo.Shown = !tall;
        logo.Child("Name")!.Shown = user.Child("Words")!.Shown = !rail;
        user.Need<Row>().Padding = (rail ? 2 : 8, 0);
        foreach (var place in places.Children.Concat(foot.Children))
        {
            // Word and tooltip are opposites: the rail hides the word and turns the tooltip on. In
            // the lower bar FillsRows sets the pair again for the foot.
            var text = place.Child("Text")!;
            (text.Shown, place.Need<Tooltip>().Enabled) = (!rail, rail);
            // In the lower bar icon and text stand together in the middle of their place.
            text.Rect.Grow = tall ? 0 : 1;
            var row = place.Need<Row>();
            (row.Justify, row.Padding, row.Spacing) = tall ? (Align.Centre, new Insets(4, 0), 8) : (Align.Start, new Insets(12, 0), 12);
        }
        // The lower bar is divided by the number of shown places, which FillsRows counts, so the
        // anchors are set there.
        if (tall)
            return;
        // Measured down from the top: the logo, 48 high, reaches from 16 to 64, and the places
        // begin at 80.
        Fill(logo, new Vector2(0, 1), Vector2.One, -16);
        Fill(places, new Vector2(0, 1), Vector2.One, -80);
        // Measured up from the lower edge: the user, 56 high, reaches from 12 to 68, which leaves
        // 8 below the foot at 76.
        Fill(foot, Vector2.Zero, Vector2.UnitX, AboveUser);
        Fill(user, Vector2.Zero, Vector2.UnitX, FromEdge);
    }

    /// <summary>From one side to the other, hanging from its anchors' height.</summary>
    static void Fill(SceneObject part, Vector2 from, Vector2 to, float up = 0)
    {
        (part.Rect.AnchorMin, part.Rect.AnchorMax, part.Rect.Pivot) = (from, to, new Vector2(0.5f, from.Y));
        (part.Rect.RelativeSize, part.Rect.Position) = (new Vector2(-24, 0), new Vector2(0, up));
    }

    /// <summary>
    /// Places come and go with the account: those that are there share the room of the lower bar. Only who has signed in has a name.
    /// </summary>
    sealed class FillsRows : Component, IUpdate
    {
        public required SceneObject Places { get; init; }
        public required SceneObject Foot { get; init; }
        public required SceneObject User { get; init; }

        /// <summary>
        /// More shown places than this are crowded at any width.
        /// </summary>
        const int MostWords = 5;

        /// <summary>
        /// The widths in which a place has its word beside its icon, and below it. The longest words are those that go first.
        /// </summary>
        const float LeastBeside = 160,
            LeastBesideAll = 176,
            LeastBelow = 120;

        public void Update()
        {
            var tall = Object.World!.Interface.Shape == WindowShape.Tall;
            User.Shown = !tall && QVSConnectionPool.AccessToken.Length > 0;
            var (places, foot, width) = (ShownIn(Places), ShownIn(Foot), Object.Rect.Size.X);
            (Places.Need<Grid>().Columns, Foot.Need<Grid>().Columns) = tall ? (places, foot) : (1, 1);
            // The places come first where there is not room for all the words.
            var crowded = places + foot > MostWords || width < LeastBelow * (places + foot);
            // A foot place without its word counts as half a share. With 4 places and 2 in the
            // foot, 6 is over the limit, so all is 4 + 0.5 × 2 = 5 and the places get 4/5 of the
            // width.
            var all = places + (crowded ? 0.5f : 1) * foot;
            // Those 5 shares put the words below the icons under a width of 160 × 5 = 800. With 3
            // places and 2 in the foot, which are crowded only under 600, it happens under 176 × 5
            // = 880.
            var stacks = tall && width < (crowded ? LeastBeside : LeastBesideAll) * all;
            // Called in the other shapes too, where stacks is false, so that a row stacked earlier
            // gets its words back beside the icons.
            Stack(Places, stacks);
            Stack(Foot, stacks && !crowded);
            if (!tall)
            {
                // Where nobody has signed in, the foot takes the name's place.
                Foot.Rect.Position = new Vector2(0, User.Shown ? AboveUser : FromEdge);
                return;
            }
            // Arrange shows the words in this shape; a crowded foot hides them again and offers
            // tooltips instead.
            foreach (var place in Foot.Children)
                (place.Child("Text")!.Shown, place.Need<Tooltip>().Enabled) = (!crowded, crowded);
            Fill(Places, new Vector2(0, 0.5f), new Vector2(places / all, 0.5f));
            Fill(Foot, new Vector2(places / all, 0.5f), new Vector2(1, 0.5f));
        }

        /// <summary>Puts the words of a row below their icons.</summary>
        static void Stack(SceneObject row, bool now)
        {
            var (grid, height) = (row.Need<Grid>(), now ? StackedHeight : PlaceHeight);
            // The cell height tells how the row stands now, so styles and pins are touched only on
            // a change. Places must therefore be in the row before it is stacked.
            if (grid.CellHeight == height)
                return;
            grid.CellHeight = height;
            foreach (var place in row.Children)
            {
                // Relies on Place putting the icon first; only the word is found by name.
                var (icon, text) = (place.Children[0], place.Child("Text")!);
                text.Need<Text>().Style = now ? TextStyle.Small.Medium : TextStyle.Body.Medium;
                foreach (var part in (SceneObject[])[icon, text])
                    (part.Rect.Free, part.Rect.RelativeSize) = (now, Vector2.Zero);
                if (!now)
                    continue;
                icon.Rect.Pin(0.5f, 1, 0, -6);
                text.Rect.Pin(0.5f, 0, 0, 4);
            }
        }

        static int ShownIn(SceneObject row)
        {
            var count = 0;
            foreach (var place in row.Children)
                if (place.Shown)
                    count++;
            return count;
        }
    }

    /// <summary>Marks a place while its page is open.</summary>
    sealed class MarksPage : Component, IUpdate
    {
        public required Func<bool> IsOpen { get; init; }

        /// <summary>
        /// Asked at each update, so a page that was opened or closed by other means than its button
        /// is marked correctly too.
        /// </summary>
        public void Update() => Need<Button>().Active = IsOpen();
    }
}
