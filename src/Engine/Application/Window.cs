using System.Numerics;
using System.Text;
using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>Says in both languages why the program cannot start: none is chosen yet, or the choice cannot be read.</summary>
public sealed class StartFailed(string turkish, string english) : Exception($"{turkish}\n\n{english}");

/// <summary>The native window with its OpenGL context, and where the user's input comes from.</summary>
public sealed unsafe class Window : IDisposable, IWindow
{
    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;
    readonly Dictionary<CursorShape, IntPtr> cursors = [];

    // Without a display the surface keeps its first size: smaller pictures use a part of it.
    const int LargestOffscreen = 1440;
    Vector2? offscreenSize;
    CursorShape cursor;
    bool typing;
    TaskCompletionSource? called;

    /// <param name="offscreen">Without a display: for tests, which read the pictures back.</param>
    public Window(string title, int width, int height, bool offscreen = false)
    {
        // The first picture needs them, and the graphics driver takes as long to open.
        Task.Run(LineShaper.Prepare);
        // Elsewhere the driver for this lacks OpenGL, and a window that nobody sees takes its place.
        if (offscreen && OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        // The program decides what closing its window means.
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new StartFailed($"Pencere açılamıyor: {SDL_GetError()}", $"No window can be opened: {SDL_GetError()}");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        if (offscreen)
        {
            offscreenSize = new Vector2(width, height);
            width = Math.Max(width, LargestOffscreen);
            height = Math.Max(height, LargestOffscreen);
        }
        var flags =
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (offscreen)
            flags |= SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        // Where a window is measured in pixels, as on Windows, it grows with what it shows.
        var scale = offscreen ? 1 : Math.Max(1, SDL_GetDisplayContentScale(SDL_GetPrimaryDisplay()));
        (width, height) = ((int)(width * scale), (int)(height * scale));
        // On a small screen its edges, and the bar to move it by, would lie outside.
        SDL_Rect free;
        if (!offscreen && SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free) && (width > free.w || height > free.h))
        {
            (width, height) = (Math.Min(width, free.w), Math.Min(height, free.h));
            flags |= SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
        }
        window = SDL_CreateWindow(title, width, height, flags);
        context = window is null ? null : SDL_GL_CreateContext(window);
        if (context is null)
        {
            var reason = SDL_GetError();
            SDL_Quit();
            throw new StartFailed(
                $"Bu bilgisayarda OpenGL 3.3 yok: {reason}. Ekran kartının sürücüsünü yenileyin ya da Mesa'nın yazılımla çizimini kullanın.",
                $"OpenGL 3.3 is not available: {reason}. A newer graphics driver helps, or Mesa's software drawing."
            );
        }
        SDL_GL_MakeCurrent(window, context);
        SDL_GL_SetSwapInterval(1);
        // Letters would be lost while a slow frame has not yet seen the click into a field, so the interface sorts out which ones somebody
        // reads.
        SDL_StartTextInput(window);
        // On a small screen with a large scale that would be more than the screen has beside the window's edges.
        SDL_SetWindowMinimumSize(window, Math.Min((int)(640 * scale), width * 3 / 4), Math.Min((int)(480 * scale), height * 3 / 4));
        Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        KeepsPicture = Gl.GetStringS(StringName.Renderer).Contains("pipe") && FindsLastPicture();
    }

    /// <summary>
    /// Says something in a small window of its own, which needs nothing else to have worked. Waits until the user closes it.
    /// </summary>
    public static void Tell(string title, string text)
    {
        const int longestLine = 80;
        // Not every system breaks the lines itself.
        var lines = new StringBuilder();
        var length = 0;
        foreach (var word in text.Replace('\0', ' ').Split(' '))
        {
            var breaks = length > 0 && length + word.Length > longestLine;
            lines
                .Append(
                    breaks ? "\n"
                    : length > 0 ? " "
                    : ""
                )
                .Append(word);
            length = (breaks || word.Contains('\n') ? 0 : length) + word.Length + 1;
        }
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, lines.ToString(), null);
    }

    public GL Gl { get; }
    nint IWindow.Handle => (nint)window;

    public Vector2 Size
    {
        get
        {
            if (offscreenSize is { } own)
                return own;
            int width,
                height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return new Vector2(width, height);
        }
    }

    public void Resize(int width, int height)
    {
        if (offscreenSize is null)
        {
            SDL_SetWindowSize(window, width, height);
            return;
        }
        offscreenSize = new Vector2(width, height);
        Exposed?.Invoke();
    }

    /// <summary>How many pixels a unit of the interface takes, by the display's settings.</summary>
    public float Scale => Math.Max(1, SDL_GetWindowDisplayScale(window));

    /// <summary>Pictures a second that the display shows.</summary>
    public double Rate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
            return mode is null || mode->refresh_rate < 20 ? 60 : mode->refresh_rate;
        }
    }

    /// <summary>The user closes the window, or wants the program to end.</summary>
    public event Action? Closing;

    /// <summary>The system asks for a new picture.</summary>
    public event Action? Exposed;

    /// <summary>What taskbars and lists of windows show for the program.</summary>
    public void ShowIcon(Stream picture)
    {
        using var read = SKBitmap.Decode(picture, new SKImageInfo(256, 256, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        if (read is null)
            return;
        var surface = SDL_CreateSurfaceFrom(
            read.Width,
            read.Height,
            SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888,
            read.GetPixels(),
            read.RowBytes
        );
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>It stands in front of all others.</summary>
    public event Action? CameForward;

    /// <summary>Puts the window in front of all others with the next events; any thread may ask, and wait for it.</summary>
    public Task ComeForward()
    {
        var mine = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        return (Interlocked.CompareExchange(ref called, mine, null) ?? mine).Task;
    }

    /// <summary>Nobody sees it any more while the program has something left to do.</summary>
    public void Hide() => SDL_HideWindow(window);

    public void Swap() => SDL_GL_SwapWindow(window);

    /// <summary>
    /// Whether the last picture is still there after it was shown, so that only changes have to be drawn. Asked only of drawing without a
    /// graphics card, where that saves most.
    /// </summary>
    public bool KeepsPicture { get; }

    bool FindsLastPicture()
    {
        byte red = 0;
        foreach (var shade in new byte[] { 243, 244 })
        {
            Gl.ClearColor(shade / 255f, Palette.Ground.G, Palette.Ground.B, 1);
            Gl.Clear(ClearBufferMask.ColorBufferBit);
            Swap();
        }
        Gl.ReadPixels(0, 0, 1, 1, PixelFormat.Red, PixelType.UnsignedByte, &red);
        return red == 244;
    }

    /// <summary>
    /// Reads what the system has to tell while a long picture is being made. A key means what the keyboard says when it is read, so that
    /// must not be late.
    /// </summary>
    public void FetchEvents() => SDL_PumpEvents();

    /// <summary>Hands on what the user did; waits for it at most this long.</summary>
    public void TakeEvents(Input input, int waitMilliseconds = 0)
    {
        if (Interlocked.Exchange(ref called, null) is { } caller)
        {
            if ((SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0)
                SDL_RestoreWindow(window);
            SDL_RaiseWindow(window);
            CameForward?.Invoke();
            caller.SetResult();
        }
        SDL_Event happened;
        if (waitMilliseconds > 0)
        {
            if (!SDL_WaitEventTimeout(&happened, waitMilliseconds))
                return;
            Take(in happened, input);
        }
        while (SDL_PollEvent(&happened))
            Take(in happened, input);
    }

    void Take(in SDL_Event happened, Input input)
    {
        switch (happened.Type)
        {
            // Some systems have a menu or a key that ends programs, and wait for the answer when the user leaves his desktop.
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED or SDL_EventType.SDL_EVENT_QUIT:
                Closing?.Invoke();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED or SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                Exposed?.Invoke();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST or SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                input.Add(new InputEvent(InputKind.Leave));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                var density = SDL_GetWindowPixelDensity(window);
                input.Add(
                    new InputEvent(InputKind.Move)
                    {
                        Position = Place(happened.motion.x, happened.motion.y),
                        Movement = SDL_GetWindowRelativeMouseMode(window)
                            ? new Vector2(happened.motion.xrel, -happened.motion.yrel) * density
                            : Vector2.Zero,
                    }
                );
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                if (happened.button.Button is not (SDLButton.SDL_BUTTON_LEFT or SDLButton.SDL_BUTTON_MIDDLE or SDLButton.SDL_BUTTON_RIGHT))
                    break;
                input.Add(
                    new InputEvent(happened.button.down ? InputKind.Press : InputKind.Release)
                    {
                        Position = Place(happened.button.x, happened.button.y),
                        Time = happened.button.timestamp / 1e9,
                        Button = happened.button.Button switch
                        {
                            SDLButton.SDL_BUTTON_MIDDLE => MouseButton.Middle,
                            SDLButton.SDL_BUTTON_RIGHT => MouseButton.Right,
                            _ => MouseButton.Left,
                        },
                    }
                );
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                var turned = happened.wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
                input.Add(new InputEvent(InputKind.Wheel) { Wheel = new Vector2(happened.wheel.x, happened.wheel.y) * turned });
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                var key = Keys.From(happened.key.scancode, happened.key.key);
                if (key != Key.None)
                    input.Add(
                        new InputEvent(happened.key.down ? InputKind.KeyDown : InputKind.KeyUp)
                        {
                            Key = key,
                            Repeated = happened.key.repeat,
                        }
                    );
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                input.Add(new InputEvent(InputKind.Text) { Text = happened.text.GetText() });
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                input.Add(new InputEvent(InputKind.Composition) { Text = happened.edit.GetText() });
                break;
        }
    }

    Vector2 Place(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(window);
        return new Vector2(x * density, Size.Y - y * density);
    }

    /// <summary>Brings the pointer's look and the system's helpers for writing in line with the interface.</summary>
    public void Follow(Interface ui, Input input)
    {
        if (typing && !input.Typing)
            SDL_ClearComposition(window);
        typing = input.Typing;
        if (typing)
        {
            var area = new SDL_Rect
            {
                x = (int)(ui.Caret.X * ui.Scale),
                y = (int)(ui.Caret.Y * ui.Scale) - 20,
                w = 1,
                h = 20,
            };
            SDL_SetTextInputArea(window, &area, 0);
        }
        if (input.HoldsPointer != SDL_GetWindowRelativeMouseMode(window))
            SDL_SetWindowRelativeMouseMode(window, input.HoldsPointer);
        if (ui.Cursor == cursor)
            return;
        cursor = ui.Cursor;
        if (!cursors.TryGetValue(cursor, out var shape))
            cursors[cursor] = shape = (IntPtr)SDL_CreateSystemCursor(
                cursor switch
                {
                    CursorShape.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
                    CursorShape.Hand => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
                    CursorShape.Move => SDL_SystemCursor.SDL_SYSTEM_CURSOR_MOVE,
                    CursorShape.SizeAcross => SDL_SystemCursor.SDL_SYSTEM_CURSOR_EW_RESIZE,
                    CursorShape.SizeUpright => SDL_SystemCursor.SDL_SYSTEM_CURSOR_NS_RESIZE,
                    CursorShape.Crosshair => SDL_SystemCursor.SDL_SYSTEM_CURSOR_CROSSHAIR,
                    CursorShape.Forbidden => SDL_SystemCursor.SDL_SYSTEM_CURSOR_NOT_ALLOWED,
                    _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
                }
            );
        SDL_SetCursor((SDL_Cursor*)shape);
    }

    public void Dispose()
    {
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
}
