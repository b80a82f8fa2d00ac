/*
 * Wraps a source stream so that only reading is left, while seeking, writing, Length and Position
 * throw NotSupportedException. The array overloads turn their range into a span or memory and pass
 * it to the two abstract methods, so a derived class writes its limit once for blocking and once
 * for asynchronous reads.
 */
namespace Shared.Utility;

/// <summary>A stream that can only be read from front to back. Derived classes decide how much of its source can be read.</summary>
public abstract class ForwardOnlyStream(Stream source) : Stream
{
    protected Stream Source => source;

    public override bool CanRead => true;
    public override bool CanSeek => false;
    public override bool CanWrite => false;
    public override long Length => throw new NotSupportedException();
    public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

    public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));
    public override abstract int Read(Span<byte> buffer);

    public override Task<int> ReadAsync(byte[] buffer, int offset, int count, CancellationToken cancellationToken) =>
        ReadAsync(buffer.AsMemory(offset, count), cancellationToken).AsTask();

    public override abstract ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default);

    public override void Flush()
    {
    }

    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
    public override void SetLength(long value) => throw new NotSupportedException();
    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();

    protected override void Dispose(bool disposing)
    {
        // The wrapper owns its source: disposing of it closes the source too, so a caller mustn't
        // read on from there afterwards.
        source.Dispose();
        base.Dispose(disposing);
    }
}
