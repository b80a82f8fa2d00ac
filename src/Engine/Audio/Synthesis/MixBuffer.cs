using System.Runtime.InteropServices;

namespace Engine.Synthesis;

/// <summary>
/// The memory in which a sound is mixed: 60 MB for a track. It isn't managed, so that
/// it goes back to the system at once. The garbage collector would keep it for minutes.
/// </summary>
sealed unsafe class MixBuffer(int length) : IDisposable
{
    readonly Vector4* _samples = (Vector4*)NativeMemory.AllocZeroed((nuint)length, (nuint)sizeof(Vector4));

    public Span<Vector4> Samples => new(_samples, length);

    public void Dispose() => NativeMemory.Free(_samples);
}
