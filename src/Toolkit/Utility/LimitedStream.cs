namespace Shared.Utility;

/// <summary>Somebody else has sent more than the game ever does.</summary>
public sealed class TooLargeException() : Exception("this is too large to be read");

/// <summary>
/// Ends the reading of what is too large. It counts by itself: the length that the other side tells may be missing or wrong.
/// </summary>
public sealed class LimitedStream(Stream source, long most) : ForwardStream(source)
{
    long _read;

    public override int Read(Span<byte> buffer) => Count(Source.Read(buffer));

    public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) =>
        Count(await Source.ReadAsync(buffer, cancellationToken));

    int Count(int read) => (_read += read) <= most ? read : throw new TooLargeException();
}
