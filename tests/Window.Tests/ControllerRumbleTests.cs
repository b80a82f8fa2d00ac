/*
 * Checks that haptic effects reach a connected controller, using SDL's virtual joysticks instead
 * of hardware. Connect attaches a gamepad with or without a rumble callback, Hear passes SDL's
 * queued events on to the SdlRumble, and the callback records each strength in Felt.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Sdl;
using SDL;
using static SDL.SDL3;

namespace Window.Tests;

public sealed unsafe class ControllerRumbleTests
{
    /// <summary>
    /// Static because the unmanaged callback has no instance to write to.
    /// </summary>
    static readonly List<(ushort Low, ushort High)> Felt = [];

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Rumble(nint data, ushort low, ushort high)
    {
        Felt.Add((low, high));
        return true;
    }

    [Fact]
    public void A_controller_shakes_while_it_is_connected()
    {
        using var rumble = new SdlRumble();
        var first = Connect(canShake: true);
        var second = Connect(canShake: false);
        Hear(rumble);
        Assert.True(Haptics.IsAvailable.Value);
        Haptics.Play(HapticKind.Heavy);
        Haptics.Play(HapticKind.Small);
        // Two entries for two effects: the second controller has no callback and adds nothing.
        // Heavy drives both motors, (65535, 32767), and Small just one, (0, 32767).
        Assert.Equal([(ushort.MaxValue, (ushort)(ushort.MaxValue / 2)), ((ushort)0, (ushort)(ushort.MaxValue / 2))], Felt);

        SDL_DetachVirtualJoystick(first);
        Hear(rumble);
        // The second controller is still attached, but one that can't shake doesn't count.
        Assert.False(Haptics.IsAvailable.Value);
        SDL_DetachVirtualJoystick(second);
    }

    static SDL_JoystickID Connect(bool canShake)
    {
        // Fills in the structure's version, which SDL checks when the joystick is attached.
        SDL_INIT_INTERFACE(out SDL_VirtualJoystickDesc controller);
        controller.type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD;
        controller.naxes = 6;
        controller.nbuttons = 15;
        if (canShake) controller.Rumble = &Rumble;
        return SDL_AttachVirtualJoystick(&controller);
    }

    static void Hear(SdlRumble rumble)
    {
        SDL_Event e;
        // Attaching or detaching merely queues events, so the rumble learns of it here. The loop
        // runs until the queue is empty.
        while (SDL_PollEvent(&e))
            if (e.Type is SDL_EventType.SDL_EVENT_GAMEPAD_ADDED or SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED) rumble.HandleEvent(e.gdevice);
    }
}
