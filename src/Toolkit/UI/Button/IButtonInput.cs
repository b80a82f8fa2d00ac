namespace Shared.UI;

/// <summary>What a button tells. Each stream is made anew when it is read, and sounds as the button was set then.</summary>
public interface IButtonInput
{
    Observable<Unit> OnClick { get; }

    /// <summary>Without the clicks that follow too soon on this button.</summary>
    Observable<Unit> OnClickDefendChattering { get; }

    /// <summary>Without the clicks that follow too soon on any button of the group.</summary>
    Observable<Unit> OnClickGroupDefendChattering { get; }
    Observable<Unit> OnClickOnce { get; }
    Observable<Unit> OnTapLong { get; }
    Task OnClickAsync { get; }
    Task OnTapLongAsync { get; }
    IAsyncEnumerable<Unit> OnClickAsyncEnumerable { get; }

    /// <summary>What a tap does, and how it sounds: an empty sound means the usual one, and without any it keeps the one it has.</summary>
    void WhenTapped(Action tapped, string? sound = null, Func<bool>? canAnswer = null);
}

public static class ButtonInputs
{
    /// <summary>The button of a popup that has none.</summary>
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
