/*
 * Vibrates the opened controllers whenever Haptics.Played fires. HandleEvent keeps the table of
 * controllers in step with SDL's device events, and Shake runs through it. The subscription exists
 * only if SDL's gamepad part has started, and Dispose then undoes both.
 */
using SDL;
using static SDL.SDL3;

namespace Engine.Sdl;

/// <summary>Plays <see cref="Haptics"/> on the player's game controllers.</summary>
sealed unsafe class SdlRumble : IDisposable
{
    /// <summary>
    /// Holds SDL_Gamepad pointers as nint, since a pointer can't be a type argument. Each entry is
    /// open until its removal event or Dispose closes it.
    /// </summary>
    readonly Dictionary<SDL_JoystickID, nint> _controllers = [];
    readonly bool _isOpen = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);

    public SdlRumble()
    {
        if (_isOpen) Haptics.Played += Shake;
        else Log.Warning($"no game controllers: {SDL_GetError()}");
    }

    public void HandleEvent(in SDL_GamepadDeviceEvent e)
    {
        if (e.type == SDL_EventType.SDL_EVENT_GAMEPAD_ADDED) Open(e.which);
        else if (e.type == SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED && _controllers.Remove(e.which, out var controller))
            SDL_CloseGamepad((SDL_Gamepad*)controller);
        // Controllers that can't vibrate are never in the table, so they don't count here.
        Haptics.IsAvailable.Value = _controllers.Count > 0;
    }

    /// <summary>Opens a game controller, unless it can't vibrate.</summary>
    void Open(SDL_JoystickID id)
    {
        // An id already in the table gives null, as opening it again would make Add throw.
        var controller = _controllers.ContainsKey(id) ? null : SDL_OpenGamepad(id);
        if (controller is null) return;
        if (SDL_GetBooleanProperty(SDL_GetGamepadProperties(controller), SDL_PROP_GAMEPAD_CAP_RUMBLE_BOOLEAN, false))
            _controllers.Add(id, (nint)controller);
        else SDL_CloseGamepad(controller);
    }

    /// <summary>The low motor thuds, the high one buzzes.</summary>
    void Shake(HapticKind kind)
    {
        // Strengths from 0 to 1 are scaled to 16 bits: Heavy gives 65535 and 32767 for 90 ms.
        var (low, high, milliseconds) = kind switch
        {
            HapticKind.Heavy => (1f, .5f, 90u),
            HapticKind.Medium => (.6f, .3f, 60u),
            HapticKind.Rigid => (.2f, .9f, 40u),
            _ => (0f, .5f, 25u),
        };
        foreach (var controller in _controllers.Values)
            SDL_RumbleGamepad((SDL_Gamepad*)controller, (ushort)(low * ushort.MaxValue), (ushort)(high * ushort.MaxValue), milliseconds);
    }

    public void Dispose()
    {
        if (!_isOpen) return;
        // Unsubscribe first, so that Shake can't use a closed controller.
        Haptics.Played -= Shake;
        foreach (var controller in _controllers.Values) SDL_CloseGamepad((SDL_Gamepad*)controller);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
    }
}
