namespace LocalBackend;

/// <summary>A request has a larger body than any that the game sends.</summary>
public sealed class TooLargeException() : Exception("the request is too large");

/// <summary>Ends the reading of a body that is too large. It counts by itself: the length that a request tells may be missing or wrong.</summary>
public sealed class LimitedStream(Stream source, long most) : ForwardStream(source)
{
    long _read;

    public override int Read(Span<byte> buffer) => Count(Source.Read(buffer));

    public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) =>
        Count(await Source.ReadAsync(buffer, cancellationToken));

    int Count(int read) => (_read += read) <= most ? read : throw new TooLargeException();
}
