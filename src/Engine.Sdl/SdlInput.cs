using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Sdl;

/// <summary>Passes mouse, fingers and keys to the engine, in the engine's units. The left mouse button is finger 0.</summary>
sealed unsafe class SdlInput(SDL_Window* window)
{
    readonly List<(SDL_TouchID Device, SDL_FingerID Finger)?> _fingers = [];
    TextField? _fieldWithInput;
    (int X, int Y, int Width, int Height, int Caret) _inputPlace;
    Vector2 _mouse;
    float _pinchScale = 1;
    bool _isNextPressLost;

    public void HandleEvent(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                _mouse = FromWindow(e.motion.x, e.motion.y);
                Input.MoveTo(0, _mouse);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                _isNextPressLost = false;
                _mouse = FromWindow(e.button.x, e.button.y);
                Input.PressAt(0, _mouse);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                _mouse = FromWindow(e.button.x, e.button.y);
                if (_isNextPressLost) Input.PressAt(0, _mouse);
                _isNextPressLost = false;
                Input.ReleaseAt(0, _mouse);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // These numbers already take into account which scrolling direction the player has chosen in the system.
                Input.TurnWheel(FromWindow(e.wheel.mouse_x, e.wheel.mouse_y), e.wheel.y, e.wheel.x);
                break;
            case SDL_EventType.SDL_EVENT_PINCH_BEGIN:
                _pinchScale = 1;
                break;
            case SDL_EventType.SDL_EVENT_PINCH_UPDATE:
                // On Linux, SDL reports the scale since the pinch began, on other systems since the last event.
                Input.Pinch(_mouse, OperatingSystem.IsLinux() ? e.pinch.scale / _pinchScale : e.pinch.scale);
                _pinchScale = e.pinch.scale;
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                Input.PressAt(NumberOf(e.tfinger), FromTouch(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                Input.MoveTo(NumberOf(e.tfinger), FromTouch(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                var number = NumberOf(e.tfinger);
                if (e.Type == SDL_EventType.SDL_EVENT_FINGER_UP) Input.ReleaseAt(number, FromTouch(e.tfinger));
                else Input.Cancel(number);
                _fingers[number - 1] = null;
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when IsForFullScreen(e.key):
                if (!e.key.repeat) WindowPlacement.ToggleFullScreen(window);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                if (IsEditShortcut(e.key) && TextField.Focused is { Composing: "" } field) RunShortcut(field, e.key.key);
                else if (KeyOf(e.key.key) is var key && key != Key.None) Input.PressKey(key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Input.ReleaseKey(KeyOf(e.key.key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Type(Marshal.PtrToStringUTF8((nint)e.text.text) ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                TextField.Focused?.Compose(Marshal.PtrToStringUTF8((nint)e.edit.text) ?? "");
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_ENTER when !Input.IsDown:
                CheckForLostPress();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                // If the mouse button is held, another window may get its release.
                Input.Cancel(0);
                TextField.Focused?.KeepComposed();
                break;
        }
    }

    /// <summary>
    /// Called when the window or the mouse is back. The button may have been released meanwhile without SDL noticing. SDL then doesn't report the next press.
    /// </summary>
    public void CheckForLostPress() => _isNextPressLost = IsHeld(SDL_GetMouseState(null, null)) && !IsHeld(SDL_GetGlobalMouseState(null, null));

    public void FollowMouse()
    {
        // A press over another window isn't meant for the game.
        if (!_isNextPressLost || SDL_GetMouseFocus() != window || !IsHeld(SDL_GetGlobalMouseState(null, null))) return;
        _isNextPressLost = false;
        Input.PressAt(0, _mouse);
    }

    static bool IsHeld(SDL_MouseButtonFlags buttons) => (buttons & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;

    /// <summary>Shows the system's input method next to the caret while a text field is focused.</summary>
    public void FollowTextField()
    {
        if (TextField.Focused?.ScreenArea is { } spot) PlaceInputMethod(ToWindow(spot.Low), ToWindow(spot.High), ToWindow(spot.Caret));
        if (_fieldWithInput == TextField.Focused) return;
        _fieldWithInput = TextField.Focused;
        if (_fieldWithInput is null) SDL_StopTextInput(window);
        else SDL_StartTextInput(window);
    }

    void PlaceInputMethod(Vector2 low, Vector2 high, Vector2 caret)
    {
        var place = ((int)low.X, (int)high.Y, (int)(high.X - low.X), (int)(low.Y - high.Y), (int)(caret.X - low.X));
        if (place == _inputPlace) return;
        _inputPlace = place;
        var area = new SDL_Rect { x = _inputPlace.X, y = _inputPlace.Y, w = _inputPlace.Width, h = _inputPlace.Height };
        SDL_SetTextInputArea(window, &area, _inputPlace.Caret);
    }

    // The window is measured in points, frames in pixels. On a high-density screen, a point is two or three pixels wide.
    Vector2 FromWindow(float x, float y) => Display.ToScreen(new Vector2(x, y) * SDL_GetWindowPixelDensity(window));

    Vector2 ToWindow(Vector2 screen)
    {
        var area = Display.Area;
        var part = screen / Camera.Screen;
        return new Vector2(area.Left + part.X * area.Width, area.Top + (1 - part.Y) * area.Height) / SDL_GetWindowPixelDensity(window);
    }

    Vector2 FromTouch(in SDL_TouchFingerEvent finger)
    {
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        return FromWindow(finger.x * width, finger.y * height);
    }

    /// <summary>Fingers count from 1; a number is free again when its finger is lifted.</summary>
    int NumberOf(in SDL_TouchFingerEvent finger)
    {
        var known = (finger.touchID, finger.fingerID);
        var slot = _fingers.IndexOf(known);
        if (slot < 0) slot = _fingers.IndexOf(null);
        if (slot < 0)
        {
            slot = _fingers.Count;
            _fingers.Add(known);
        }
        _fingers[slot] = known;
        return slot + 1;
    }

    static bool IsForFullScreen(in SDL_KeyboardEvent e)
    {
        if (e.key == SDL_Keycode.SDLK_F11) return true;
        return e.key is SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER && IsAnyHeld(e, SDL_Keymod.SDL_KMOD_ALT);
    }

    /// <summary>Whether this is a shortcut for editing text.</summary>
    static bool IsEditShortcut(in SDL_KeyboardEvent e)
    {
        // Control and Alt together type letters in some languages.
        if (IsAnyHeld(e, SDL_Keymod.SDL_KMOD_ALT)) return false;
        if (!IsAnyHeld(e, SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) return false;
        return e.key is SDL_Keycode.SDLK_A or SDL_Keycode.SDLK_C or SDL_Keycode.SDLK_X or SDL_Keycode.SDLK_V;
    }

    static bool IsAnyHeld(in SDL_KeyboardEvent e, SDL_Keymod keys) => (e.mod & keys) != 0;

    static void RunShortcut(TextField field, SDL_Keycode command)
    {
        if (command == SDL_Keycode.SDLK_A) field.SelectAll();
        else if (command == SDL_Keycode.SDLK_V) Input.Type(SDL_GetClipboardText() ?? "");
        else if (field.IsAllSelected)
        {
            SDL_SetClipboardText(field.Text);
            if (command == SDL_Keycode.SDLK_X) field.Text = "";
        }
    }

    static Key KeyOf(SDL_Keycode code) => code switch
    {
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_LSHIFT or SDL_Keycode.SDLK_RSHIFT => Key.Shift,
        SDL_Keycode.SDLK_LCTRL or SDL_Keycode.SDLK_RCTRL => Key.Control,
        SDL_Keycode.SDLK_A => Key.A,
        SDL_Keycode.SDLK_C => Key.C,
        SDL_Keycode.SDLK_V => Key.V,
        SDL_Keycode.SDLK_X => Key.X,
        SDL_Keycode.SDLK_F1 => Key.F1,
        SDL_Keycode.SDLK_F2 => Key.F2,
        SDL_Keycode.SDLK_F3 => Key.F3,
        SDL_Keycode.SDLK_F4 => Key.F4,
        _ => Key.None,
    };
}
