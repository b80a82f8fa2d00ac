using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Engine.Sdl;

/// <summary>
/// The picture on the clipboard. Other programs fetch it when they paste, so it is held until another one takes its place.
/// </summary>
static unsafe class ClipboardPicture
{
    static byte[] _png = [];

    /// <returns>False on Windows, whose clipboard would need another format.</returns>
    public static bool Set(byte[] png)
    {
        if (OperatingSystem.IsWindows()) return false;
        _png = GC.AllocateUninitializedArray<byte>(png.Length, pinned: true);
        png.CopyTo(_png, 0);
        return SDL_SetClipboardData(&Provide, null, 0, "image/png");
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint Provide(nint data, byte* format, nuint* size)
    {
        *size = (nuint)_png.Length;
        return (nint)Unsafe.AsPointer(ref MemoryMarshal.GetArrayDataReference(_png));
    }
}
