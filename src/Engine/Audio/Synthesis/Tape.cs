using System.Runtime.InteropServices;

namespace Engine.Synthesis;

/// <summary>What a sound is mixed on. A track takes 60 MB of it, which go back to the system at once: the collector would keep them for minutes.</summary>
sealed unsafe class Tape(int length) : IDisposable
{
    readonly Vector4* _samples = (Vector4*)NativeMemory.AllocZeroed((nuint)length, (nuint)sizeof(Vector4));

    public Span<Vector4> Samples => new(_samples, length);

    public void Dispose() => NativeMemory.Free(_samples);
}
