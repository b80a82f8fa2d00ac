namespace Drovlet;

/// <summary>While it is closed, callers of <see cref="PassAsync"/> have to wait.</summary>
sealed class PauseGate
{
    volatile TaskCompletionSource? _closed;

    public void Close() => _closed ??= new(TaskCreationOptions.RunContinuationsAsynchronously);

    public void Open()
    {
        var closed = _closed;
        _closed = null;
        closed?.SetResult();
    }

    public ValueTask PassAsync(CancellationToken cancellation) =>
        _closed is { } closed ? new(closed.Task.WaitAsync(cancellation)) : default;
}
