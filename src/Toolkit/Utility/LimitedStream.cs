namespace Shared.Utility;

/// <summary>More data was received than the game ever sends or needs.</summary>
public sealed class TooLargeException() : Exception("the data exceeds the size limit");

/// <summary>Throws when more than a limit has been read. It counts the bytes, as the length that the sender gives may be missing or wrong.</summary>
public sealed class LimitedStream(Stream source, long maxBytes) : ForwardOnlyStream(source)
{
    long _bytesRead;

    public override int Read(Span<byte> buffer) => Count(Source.Read(buffer));

    public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) =>
        Count(await Source.ReadAsync(buffer, cancellationToken));

    int Count(int read) => (_bytesRead += read) <= maxBytes ? read : throw new TooLargeException();
}
