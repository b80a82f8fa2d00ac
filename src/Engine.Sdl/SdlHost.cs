using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Sdl;

/// <summary>
/// The game's window. It passes real time and the player's input to the loop, shows the frames and plays the sound. Without a sound device the game is silent.
/// </summary>
public sealed unsafe class SdlHost : IHost, IDisposable
{
    /// <summary>
    /// The seconds that the game may use in each frame; the rest is for showing the frame and for other programs.
    /// What <see cref="Loop.Step"/> leaves of them is spare time, for example to prepare images.
    /// </summary>
    const double GameSecondsPerFrame = FramePacer.FrameSeconds * .7;

    readonly SDL_Window* _window;
    readonly SdlScreen _screen;
    readonly SdlInput _input;
    // Not SDL_DelayPrecise: it wakes up every millisecond and ends with a busy wait. On a screen at rest, that is nearly half of the main thread's CPU time.
    readonly FramePacer _pacer = new(static seconds => SDL_DelayNS((ulong)(seconds * 1e9)));
    readonly SleepDetector _sleepDetector = new();
    readonly Stopwatch _sinceStart = Stopwatch.StartNew();
    // When the player logs out or closes the terminal, the game still ends properly and saves.
    readonly PosixSignalRegistration[] _signals = [EndOn(PosixSignal.SIGTERM), EndOn(PosixSignal.SIGINT), EndOn(PosixSignal.SIGHUP)];
    SdlSound? _sound;
    SdlRumble? _rumble;
    bool _isInFrame;

    public SdlHost(string title)
    {
        App.Name = title;
        SDL_SetAppMetadata(title, App.Version, title);
        // Fingers have events of their own. If they also moved the mouse, every tap would count twice.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        // A pen also moves the mouse. If it had finger events as well, it would count as two fingers.
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0"u8);
        // The click that brings the window to the front also counts as a click in the game.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        // The game's text fields show text that an input method is composing. Without this hint, some systems show it nowhere, and Enter would end the field.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new HostException($"there is no screen to open a window on ({SDL_GetError()}). On Linux, xvfb-run provides a virtual one.");
        var (width, height) = FittingSize(SDL_GetPrimaryDisplay());
        const SDL_WindowFlags flags =
            SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        _window = SDL_CreateWindow(title, width, height, flags);
        if (_window is null) throw new HostException($"the window cannot be opened: {SDL_GetError()}");
        SDL_SetWindowMinimumSize(_window, width / 4, height / 4);
        _screen = new SdlScreen(_window, _pacer);
        // Only after the renderer is there: for OpenGL, SDL creates the window again, which loses its position.
        WindowPlacement.Restore(_window);
        _input = new SdlInput(_window);
        App.Host = this;
        SDL_AddEventWatch(&RenderWhileMoved, 0);
    }

    /// <summary>Plays until the player closes the window or the game quits.</summary>
    public void Run()
    {
        Loop.TakeOver();
        while (!App.IsQuitting)
        {
            HandleEvents();
            if (_sleepDetector.HasSlept() && !App.IsPaused)
            {
                App.Pause();
                _pacer.Restart();
                App.Resume();
            }
            if (App.IsPaused)
            {
                WaitWhilePaused();
                continue;
            }
            ShowFrame();
            if (_sound is null)
            {
                Log.Info($"first picture {_sinceStart.Elapsed.TotalSeconds:0.00} s after the window was asked for");
                // Sound and controllers can take a while to start. The first frame doesn't wait for them.
                _sound = new SdlSound();
                _rumble = new SdlRumble();
            }
            _pacer.Wait();
        }
        App.End();
    }

    void ShowFrame()
    {
        _isInFrame = true;
        _input.FollowTextField();
        _input.FollowMouse();
        var start = Stopwatch.GetTimestamp();
        Loop.Step(_pacer.Next());
        var spare = GameSecondsPerFrame - Stopwatch.GetElapsedTime(start).TotalSeconds;
        _screen.Show();
        Display.UseSpareTime(GarbageCollector.CollectInSpareTime(spare));
        _isInFrame = false;
    }

    /// <summary>
    /// Shows frames while the player moves or resizes the window. Some systems don't return
    /// from polling for events until this is over, and only ask for the window to be redrawn.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool RenderWhileMoved(nint data, SDL_Event* e)
    {
        const int isBeingMoved = 1;
        if (e->Type != SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || e->window.data1 != isBeingMoved) return true;
        if (App.Host is not SdlHost { _isInFrame: false } host || App.IsPaused) return true;
        try
        {
            host._screen.Resize();
            host.ShowFrame();
        }
        catch (Exception error)
        {
            // No exception may leave a method that native code has called.
            host._isInFrame = false;
            Log.Once(LogKind.Error, $"error in a frame while the window is moved: {error}");
        }
        return true;
    }

    /// <summary>Wayland doesn't tell when the player minimises the window, only whether it can be seen.</summary>
    static bool IsOnWayland => SDL_GetCurrentVideoDriver() == "wayland";

    void HandleEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e)) HandleEvent(e);
    }

    static PosixSignalRegistration EndOn(PosixSignal signal) => PosixSignalRegistration.Create(signal, static context =>
    {
        context.Cancel = true;
        App.Quit();
    });

    /// <summary>Waits while the game is minimised, and shows the notifications that fall due.</summary>
    void WaitWhilePaused()
    {
        SDL_Event e;
        if (SDL_WaitEventTimeout(&e, 500)) HandleEvent(e);
        Notifications.ShowDue(TimeProvider.System.GetUtcNow());
    }

    void HandleEvent(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED or SDL_EventType.SDL_EVENT_TERMINATING:
                App.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_DID_ENTER_BACKGROUND:
            case SDL_EventType.SDL_EVENT_WINDOW_OCCLUDED when IsOnWayland:
                App.Pause();
                _sound?.Pause();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED or SDL_EventType.SDL_EVENT_DID_ENTER_FOREGROUND:
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED when IsOnWayland && App.IsPaused:
                KeepOnScreen();
                if (!App.IsPaused) break;
                Notifications.ShowDue(TimeProvider.System.GetUtcNow());
                _pacer.Restart();
                _sound?.Resume();
                App.Resume();
                _input.CheckForLostPress();
                _screen.Refresh();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                _screen.Resize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED or SDL_EventType.SDL_EVENT_RENDER_TARGETS_RESET:
                _screen.Refresh();
                break;
            case SDL_EventType.SDL_EVENT_RENDER_DEVICE_RESET or SDL_EventType.SDL_EVENT_RENDER_DEVICE_LOST:
                _screen.RecreateRenderer();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED or SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED:
                _screen.FollowRefreshRate();
                break;
            case SDL_EventType.SDL_EVENT_DISPLAY_REMOVED or SDL_EventType.SDL_EVENT_DISPLAY_DESKTOP_MODE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                KeepOnScreen();
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED or SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                _rumble?.HandleEvent(e.gdevice);
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED or SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED:
                _sound?.HandleEvent(e.adevice);
                break;
            default:
                _input.HandleEvent(e);
                break;
        }
    }

    /// <summary>Makes the window smaller if it is larger than its screen, for example after a large monitor has been disconnected.</summary>
    void KeepOnScreen()
    {
        const SDL_WindowFlags keepsSize =
            SDL_WindowFlags.SDL_WINDOW_FULLSCREEN | SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_MINIMIZED;
        var display = SDL_GetDisplayForWindow(_window);
        SDL_Rect screen;
        int width, height;
        if ((SDL_GetWindowFlags(_window) & keepsSize) != 0) return;
        if (!SDL_GetDisplayBounds(display, &screen) || !SDL_GetWindowSize(_window, &width, &height)) return;
        if (width <= screen.w && height <= screen.h) return;
        (width, height) = FittingSize(display);
        SDL_SetWindowSize(_window, width, height);
        SDL_SetWindowPosition(_window, screen.x + (screen.w - width) / 2, screen.y + (screen.h - height) / 2);
    }

    /// <summary>Returns the window's size: that of the reference screen, smaller if it doesn't fit on the player's screen, larger on a large one.</summary>
    static (int Width, int Height) FittingSize(SDL_DisplayID display)
    {
        SDL_Rect room;
        var width = (int)Camera.Screen.X;
        var height = Camera.Screen.Y;
        if (SDL_GetDisplayUsableBounds(display, &room))
        {
            // SDL centres the window without its title bar. Leave room for the bar above, and so the same below.
            var free = room.h - 2 * WindowPlacement.TitleHeight(display);
            width = room.w;
            height = MathF.Max(room.h * .85f, MathF.Min(height, free));
        }
        return Display.SizeIn(width, (int)MathF.Round(height));
    }

    /// <summary>Sets the icon that the system shows for the window.</summary>
    public void SetIcon(Texture texture)
    {
        fixed (byte* pixels = texture.Pixels)
        {
            // Alpha comes first in memory, which makes it the last part of a little-endian number.
            var icon = SDL_CreateSurfaceFrom(texture.Width, texture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_BGRA8888, (nint)pixels,
                texture.Width * 4);
            SDL_SetWindowIcon(_window, icon);
            SDL_DestroySurface(icon);
        }
    }

    public bool Open(string address)
    {
        if (OperatingSystem.IsLinux() && address.StartsWith("mailto:", StringComparison.Ordinal)) return OpenMail(address);
        // Windows needs the path: it finds no file by an address that contains letters such as é or 中. The other systems need
        // an address. Uri can't make it: if a path has such letters, it takes "%20" in the name of a folder for a space.
        if (!OperatingSystem.IsWindows() && Path.IsPathRooted(address))
            address = "file://" + string.Join('/', address.Split('/').Select(Uri.EscapeDataString));
        return SDL_OpenURL(address);
    }

    /// <summary>
    /// Returns false if there is no mail program, as on many Linux desktops: SDL_OpenURL doesn't tell. The
    /// mail program gets a session of its own and no output, so that it stays open when the game ends.
    /// </summary>
    static bool OpenMail(string address) =>
        SystemProgram.Run("sh", "-c", "exec setsid --wait xdg-open \"$0\" </dev/null >/dev/null 2>&1", address);

    public void CopyText(string text) => SDL_SetClipboardText(text);
    public bool CopyPicture(byte[] png) => ClipboardPicture.Set(png);
    public string PictureFolder => Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.Create);

    public void Notify(string title, string text)
    {
        if (!SystemNotification.Show(title, text)) SDL_FlashWindow(_window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);
    }

    public void Dispose()
    {
        App.Host = null;
        SDL_RemoveEventWatch(&RenderWhileMoved, 0);
        foreach (var signal in _signals) signal.Dispose();
        _sound?.Dispose();
        _rumble?.Dispose();
        _screen.Dispose();
        WindowPlacement.Save(_window);
        SDL_DestroyWindow(_window);
        SDL_Quit();
    }
}
