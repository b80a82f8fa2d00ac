using System.Runtime.InteropServices;

namespace Engine.Tests.View;

/// <summary>Memory between two inaccessible pages. Any access beyond it ends the program and prints a stack trace.</summary>
sealed unsafe class GuardedMemory : IDisposable
{
    const int None = 0, ReadAndWrite = 3;
    static readonly int Page = Environment.SystemPageSize;
    readonly byte* _start;
    readonly int _size;

    public GuardedMemory(int pages)
    {
        _size = pages * Page;
        _start = (byte*)NativeMemory.AlignedAlloc((nuint)(_size + 2 * Page), (nuint)Page) + Page;
        Protect(None);
    }

    /// <summary>Returns the first or the last bytes.</summary>
    public byte* Take(int bytes, bool fromEnd) => fromEnd ? _start + _size - bytes : _start;

    public void Dispose()
    {
        Protect(ReadAndWrite);
        NativeMemory.AlignedFree(_start - Page);
    }

    void Protect(int access)
    {
        Assert.Equal(0, Protect(_start - Page, Page, access));
        Assert.Equal(0, Protect(_start + _size, Page, access));
    }

    [DllImport("libc", EntryPoint = "mprotect")]
    static extern int Protect(byte* address, nint length, int access);
}
