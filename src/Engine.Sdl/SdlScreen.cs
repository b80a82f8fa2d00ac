using SDL;
using static SDL.SDL3;

namespace Engine.Sdl;

/// <summary>Shows the finished frame in the window, pixel for pixel, with bars if the window is wider or higher.</summary>
sealed unsafe class SdlScreen : IDisposable
{
    readonly SDL_Window* _window;
    readonly FramePacer _pacer;
    SDL_Renderer* _renderer;
    SDL_Texture* _texture;
    (int Width, int Height) _size;
    long _shownVersion = -1;
    bool _isWindowShown;

    /// <summary>Whether the screen shows each frame several times, but the renderer can only wait for the next refresh.</summary>
    bool _needsPacer;

    public SdlScreen(SDL_Window* window, FramePacer pacer)
    {
        _window = window;
        _pacer = pacer;
        Create();
        Resize();
    }

    /// <summary>Called when the window's size in pixels has changed.</summary>
    public void Resize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        Display.Resize(width, height);
        Refresh();
    }

    /// <summary>Called when the window has lost its content. The next frame is then shown even if it is the same.</summary>
    public void Refresh() => _shownVersion = -1;

    /// <summary>Called when the graphics device has lost everything.</summary>
    public void RecreateRenderer()
    {
        Destroy();
        Create();
        Refresh();
    }

    /// <summary>Called when the window has moved to another screen, or the screen's refresh rate has changed.</summary>
    public void FollowRefreshRate()
    {
        _needsPacer = false;
        if (SDL_GetRendererName(_renderer) == "software") return;
        // SDL reports 0 if it doesn't know the rate.
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
        var refresh = mode is not null && mode->refresh_rate >= 40 ? mode->refresh_rate : 60;
        // A fast screen shows each frame several times, as 50 per second are enough.
        var refreshesPerFrame = Math.Max(1, (int)(refresh / 50));
        _pacer.Length = refreshesPerFrame / refresh;
        // No renderer can wait for more than four refreshes, and those of macOS and Wayland only for the next one. The pacer waits for the others.
        if (refreshesPerFrame <= 4 && SDL_SetRenderVSync(_renderer, refreshesPerFrame)) return;
        SDL_SetRenderVSync(_renderer, 1);
        _needsPacer = refreshesPerFrame > 1;
    }

    public void Show()
    {
        if (_shownVersion == Display.Version || Display.Pixels == 0) return;
        _shownVersion = Display.Version;
        var area = Display.Area;
        if (_texture is null || _size != (area.Width, area.Height))
        {
            SDL_DestroyTexture(_texture);
            _size = (area.Width, area.Height);
            _texture = SDL_CreateTexture(_renderer, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888,
                SDL_TextureAccess.SDL_TEXTUREACCESS_STREAMING, area.Width, area.Height);
            if (_texture is null) Log.Once(LogKind.Error, $"no texture of {area.Width} x {area.Height}: {SDL_GetError()}");
            SDL_SetTextureScaleMode(_texture, SDL_ScaleMode.SDL_SCALEMODE_NEAREST);
        }
        SDL_UpdateTexture(_texture, null, Display.Pixels, Display.RowBytes);
        SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 255);
        SDL_RenderClear(_renderer);
        var place = new SDL_FRect { x = area.Left, y = area.Top, w = area.Width, h = area.Height };
        SDL_RenderTexture(_renderer, _texture, null, &place);
        if (_needsPacer)
        {
            SDL_FlushRenderer(_renderer);
            _pacer.WaitToShow();
        }
        SDL_RenderPresent(_renderer);
        if (_isWindowShown) return;
        // Show the window only now, so that nobody sees it empty.
        _isWindowShown = true;
        SDL_ShowWindow(_window);
        Refresh();
    }

    void Create()
    {
        if (HasNoGraphicsCard)
        {
            // Draw straight to the window. An emulated graphics card would take a quarter of a second to start, and 8 ms for each frame.
            SDL_SetHint(SDL_HINT_RENDER_DRIVER, "software"u8);
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        }
        _renderer = SDL_CreateRenderer(_window, (byte*)null);
        if (_renderer is null) throw new HostException($"nothing can be drawn in the window: {SDL_GetError()}");
        FollowRefreshRate();
    }

    static bool HasNoGraphicsCard => OperatingSystem.IsLinux() && !Directory.Exists("/dev/dri");

    void Destroy()
    {
        SDL_DestroyTexture(_texture);
        SDL_DestroyRenderer(_renderer);
        _texture = null;
        _renderer = null;
    }

    public void Dispose()
    {
        Display.Resize(0, 0);
        Destroy();
    }
}
