namespace Shared.UI;

/// <summary>
/// The events of a button. Each property creates a new stream when it is read, with the sound and the interval that the button has at that moment.
/// </summary>
public interface IButtonInput
{
    Observable<Unit> OnClick { get; }

    /// <summary>Clicks. After each, others on this button are ignored for a while.</summary>
    Observable<Unit> OnClickDefendChattering { get; }

    /// <summary>Clicks. After each, others on all buttons of the group are ignored for a while.</summary>
    Observable<Unit> OnClickGroupDefendChattering { get; }
    Observable<Unit> OnClickOnce { get; }
    Observable<Unit> OnTapLong { get; }
    Task OnClickAsync { get; }
    Task OnTapLongAsync { get; }
    IAsyncEnumerable<Unit> OnClickAsyncEnumerable { get; }

    /// <summary>Sets what a tap does. An empty sound means the usual one; null leaves it unchanged.</summary>
    void WhenTapped(Action tapped, string? sound = null, Func<bool>? canAnswer = null);
}

public static class ButtonInputs
{
    /// <summary>Stands for a button that a popup doesn't have. It is never tapped, but its tasks are already completed.</summary>
    public static readonly IButtonInput Empty = new EmptyButtonInput();
}

sealed class EmptyButtonInput : IButtonInput
{
    public Observable<Unit> OnClick => Observable.Empty<Unit>();
    public Observable<Unit> OnClickDefendChattering => Observable.Empty<Unit>();
    public Observable<Unit> OnClickGroupDefendChattering => Observable.Empty<Unit>();
    public Observable<Unit> OnClickOnce => Observable.Empty<Unit>();
    public Observable<Unit> OnTapLong => Observable.Empty<Unit>();
    public Task OnClickAsync => Task.CompletedTask;
    public Task OnTapLongAsync => Task.CompletedTask;
    public IAsyncEnumerable<Unit> OnClickAsyncEnumerable => AsyncEnumerable.Empty<Unit>();

    public void WhenTapped(Action tapped, string? sound, Func<bool>? canAnswer)
    {
    }
}
