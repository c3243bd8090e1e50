using System.Drawing;
using System.Numerics;
using Engine;

namespace Venmora.SignInKit;

/// <summary>
/// The window for the account on the maker's website. It lies on "KVLogin", slides in over the catalogue, and shows what its state says.
/// </summary>
public sealed partial class KVLoginGUI : KVLogin, IUpdate
{
    /// <summary>Messages stand below the window.</summary>
    const float MessageRoom = 72;

    const float Padding = 24,
        LeastPadding = 8,
        HeadHeight = 48;

    static KVLoginGUI? _instance;

    readonly SceneObject ground,
        panel;
    readonly WidgetPass pass;
    readonly Action draw;
    KVLStates drawn;

    KVLoginGUI()
    {
        panel = new SceneObject(
            "Window",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 16,
                Elevation = 3,
                Catches = true,
            },
            new InputForm()
        );
        ground = new SceneObject("Ground", new Image { Colour = Palette.Scrim, Catches = true }, new ClosesOnEscape { Close = Close })
        {
            Children = { panel },
        }
            .Filling()
            .Hidden();
        (pass, draw) = (new WidgetPass(panel), DrawWindow);
        (fetch_username, fetch_display_name, fetch_email) = (true, true, true);
    }

    public zevStateMachine<KVLStates> loginState { get; private set; } = new();
    public zevSlider displayArea { get; } = new() { slideSpeed = AccountPages.Width / Motion.Panel };
    public TabbedServerDataCapture account_info { get; init; } = AccountPages.Account();
    public TabbedServerDataCapturePage login_challenge { get; init; } = AccountPages.Login();
    public TabbedServerDataCapturePage registration_challenge { get; init; } = AccountPages.Registration();
    public TabbedServerDataCapturePage pass_reset_challenge { get; init; } = AccountPages.PasswordReset();
    public TabbedServerDataCapturePage password_change_challenge { get; init; } = AccountPages.PasswordChange();
    public bool destroy_window_on_login { get; set; }

    /// <summary>Whether this device remembers the user.</summary>
    public bool attempt_auto_login
    {
        get;
        set => KVCookie.StaysOnDevice = field = value;
    }
    public bool destroy_on_scene_change { get; set; }

    /// <summary>Lays the window out for the fixed size and stretches it with the screen.</summary>
    public bool fix_resolution { get; set; }
    public float fixed_screen_width { get; set; } = 2048;
    public float fixed_screen_height { get; set; } = 1536;

    /// <summary>Lies behind everything in the window.</summary>
    public Texture? watermark { get; set; }
    public RectangleF remember_me_area { get; set; } =
        new(AccountPages.Side, AccountPages.Top + 2 * AccountPages.FieldPitch, AccountPages.Inside, 24);
    public RectangleF watermark_area { get; set; }

    public KVLStates LoginState
    {
        get => loginState.CurrentState;
        set => loginState.SetState(value);
    }

    /// <summary>Made anew when there is none, as after signing out.</summary>
    public static KVLoginGUI Instance
    {
        get
        {
            if (_instance.OrNone() is { } there)
                return there;
            var all = World.Current.All<KVLoginGUI>().ToList();
            foreach (var other in all.Skip(1))
                other.Object.Destroy();
            return _instance = all.FirstOrDefault() ?? World.Current.Add(Make()).Need<KVLoginGUI>();
        }
    }

    static SceneObject Make()
    {
        var window = new KVLoginGUI();
        return new SceneObject(
            "KVLogin",
            new Canvas { Layer = 900 },
            window,
            new MyLoginSystem(window),
            new CustomAccountClass(),
            new KVLProfileImg()
        )
        {
            Children = { window.ground },
        };
    }

    /// <summary>Opens the window with what fits who has signed in.</summary>
    public static void Show()
    {
        var window = Instance;
        if (window.HasStarted)
            window.Open();
    }

    bool HasStarted => loginState.StateFunctions.Count > 0;

    protected override void OnFirstFrame()
    {
        if (this != Instance)
            return;
        if (!destroy_on_scene_change)
            Object.World!.KeepAcrossScenes(Object);
        InitKVLoginGUI();
    }

    public void InitKVLoginGUI()
    {
        InitLoginSystem();
        if (!logged_in)
            KVCookie.LoadStoredCookie();
        if (fix_resolution)
            GUIX.SetScreenSize(fixed_screen_width, fixed_screen_height);

        var server = new zevStateMachine<KVLServerState>();
        server.AddState(KVLServerState.None);
        server.AddState(KVLServerState.Contacting, ShowPleaseWait);
        server.SetState(KVLServerState.None);
        WPServer.ServerState = server;
        TabbedServerDataCapturePage.AssignServerStateVariable(server);

        loginState = new zevStateMachine<KVLStates>();
        foreach (
            var silent in (KVLStates[])
                [
                    KVLStates.Dummy,
                    KVLStates.ValidateLoginStatus,
                    KVLStates.Logout,
                    KVLStates.FetchAccountDetails,
                    KVLStates.UpdateAccountDetails,
                ]
        )
            loginState.AddState(silent);
        loginState.AddState(KVLStates.LoginMenu, ShowLoginMenu);
        loginState.AddState(KVLStates.AccountMenu, ShowAccountMenu);
        loginState.AddState(KVLStates.AccountInfo, account_info.Draw);
        loginState.AddState(KVLStates.LoginChallenge, ShowLoginChallenge);
        loginState.AddState(KVLStates.PasswordReset, ShowPasswordReset);
        loginState.AddState(KVLStates.RegisterAccount, registration_challenge.Draw);
        loginState.AddState(KVLStates.PasswordChange, password_change_challenge.Draw);

        Listen();
        // The menu that led here gives the keyboard back when it goes.
        displayArea.OnActivated = () =>
        {
            if (Object.World!.Interface.Focus?.IsIn(panel) != true)
                FocusFirstField();
        };
        displayArea.OnDeactivated = OnClosed;
        Open();
    }

    void Open()
    {
        LoginState = logged_in ? KVLStates.AccountMenu : KVLStates.LoginMenu;
        if (!logged_in)
            FillInRemembered();
        displayArea.Slide = !Motion.Reduced;
        pass.Run(draw);
        Place();
        displayArea.Init();
        displayArea.ForceState(eSlideState.Closed);
        displayArea.Activate(force: false);
    }

    /// <summary>Leaves, and waits no longer for what the site has been asked.</summary>
    void Close()
    {
        if (WPServer.IsContacting)
            WPServer.GiveUp();
        displayArea.Deactivate(force: false);
    }

    void OnClosed()
    {
        SetToDummy();
        pass.Clear();
        foreach (var entry in AllPages.SelectMany(page => page.Entries))
            if (entry.passwordChar.Length > 0)
                entry.value = "";
        PleaseWait.Pos = default;
    }

    public void SetToDummy() => LoginState = KVLStates.Dummy;

    public void ShowPleaseWait() => PleaseWait.Draw();

    void IUpdate.Update()
    {
        if (!HasStarted)
            return;
        displayArea.Update();
        ground.Shown = !displayArea.slideState.CompareState(eSlideState.Closed);
        if (!ground.Shown)
            return;
        WPServer.ServerState.PerformAction();
        var isNew = drawn != LoginState;
        if (isNew)
            pass.Clear();
        drawn = LoginState;
        pass.Run(draw);
        if (isNew)
            FocusFirstField();
        Place();
    }

    void FocusFirstField()
    {
        var fields = panel.All<TextInput>().ToList();
        Object.World!.Interface.Focus = (fields.Find(field => field.Text.Length == 0) ?? fields.FirstOrDefault())?.Object;
    }

    /// <summary>Puts the window where it has slid to, as high as what it shows.</summary>
    void Place()
    {
        var ui = Object.World!.Interface;
        if (fix_resolution)
            GUIX.FixScreenSize();
        var screen = ui.Size / GUIX.Scale;
        // In a low window it keeps within that.
        var height = pass.Bottom + Math.Clamp(screen.Y - pass.Bottom - LeastPadding, LeastPadding, Padding);
        var target = new RectangleF(
            (screen.X - AccountPages.Width) / 2,
            Math.Max(Math.Clamp((screen.Y - height) / 2, 0, LeastPadding), (screen.Y - MessageRoom - height) / 2),
            AccountPages.Width,
            height
        );
        var (before, now) = (displayArea.targetPos, displayArea.curPos);
        displayArea.targetPos = target;
        displayArea.curPos = target with { X = now.X + target.X - before.X, Y = now.Y + target.Y - before.Y };

        var corner = new Vector2(displayArea.Pos.X, displayArea.Pos.Y) * GUIX.Scale;
        ui.PutAt(panel, corner, target.Width, target.Height);
        panel.LocalScale = new Vector3(GUIX.Scale, 1);
        displayArea.FadeGUI(ground.Rect, fade: true);
        // Whoever does not want to wait finds the cross.
        PleaseWait.Pos = new RectangleF(
            corner.X,
            corner.Y + HeadHeight * GUIX.Scale.Y,
            target.Width * GUIX.Scale.X,
            (target.Height - HeadHeight) * GUIX.Scale.Y
        );
        GUIX.ResetDisplay();
    }
}
