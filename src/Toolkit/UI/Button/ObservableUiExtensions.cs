using Shared.Audio;

namespace Shared.UI;

/// <summary>Groups of controls that guard each other against double taps.</summary>
public static class ChatteringGroups
{
    public const string Common = "Common", Map = "Map", CharacterAwakening = "CharacterAwakening", Scratch = "Scratch";
}

public static class ObservableUiExtensions
{
    /// <summary>The pause in seconds after which a click begins a new series.</summary>
    const float SeriesPauseSeconds = .7f;

    /// <summary>Plays a sound for each element before passing it on.</summary>
    public static Observable<T> WithSe<T>(this Observable<T> source, string soundPath) =>
        source.WithSe(SoundCatalogue.Group.Se.Root, soundPath);

    /// <inheritdoc cref="WithSe{T}(Observable{T}, string)"/>
    public static Observable<T> WithSe<T>(this Observable<T> source, string group, string soundPath) =>
        source.Do(_ => AudioMixerOperator.Instance.Play(group, soundPath, false, false));

    /// <summary>Passes an element on, and then drops all others of the same group for a while.</summary>
    public static Observable<T> GroupDefendChattering<T>(this Observable<T> source, TimeSpan span,
        string groupName = ChatteringGroups.Common) =>
        new GroupDefendChatteringObservable<T>(source, groupName, span);

    /// <summary>Uses the same interval as buttons do by default.</summary>
    public static Observable<T> GroupDefendChattering<T>(this Observable<T> source, string groupName) =>
        source.GroupDefendChattering(TimeSpan.FromSeconds(1), groupName);

    /// <summary>
    /// Leaves out the second half of a double click. If the player goes on clicking, all further clicks count, however fast they are.
    /// </summary>
    public static Observable<T> WithoutDoubleClicks<T>(this Observable<T> clicks) => Observable.Defer(() =>
    {
        var last = double.NegativeInfinity;
        var wasFirst = false;
        return clicks.Where(_ =>
        {
            var pause = Time.RealNow - last;
            var isSecondHalf = wasFirst && pause < Input.DoubleClickSeconds;
            last = Time.RealNow;
            wasFirst = pause > SeriesPauseSeconds;
            return !isSecondHalf;
        });
    });

    sealed class GroupDefendChatteringObservable<T>(Observable<T> source, string groupName, TimeSpan span) : Observable<T>
    {
        protected override IDisposable SubscribeCore(Observer<T> observer) => source.Subscribe(new Guard(observer, groupName, span));

        sealed class Guard(Observer<T> observer, string groupName, TimeSpan span) : Observer<T>
        {
            protected override void OnNextCore(T value) => GroupThrottleGate.Pass(observer, value, groupName, span);
            protected override void OnErrorResumeCore(Exception error) => observer.OnErrorResume(error);
            protected override void OnCompletedCore(Result result) => observer.OnCompleted(result);
        }
    }
}

public static class AsyncEnumerableUiExtensions
{
    /// <summary>Plays a sound for each element before passing it on.</summary>
    public static IAsyncEnumerable<T> WithSe<T>(this IAsyncEnumerable<T> source, string soundPath) =>
        source.WithSe(SoundCatalogue.Group.Se.Root, soundPath);

    /// <inheritdoc cref="WithSe{T}(IAsyncEnumerable{T}, string)"/>
    public static async IAsyncEnumerable<T> WithSe<T>(this IAsyncEnumerable<T> source, string group, string soundPath)
    {
        await foreach (var item in source)
        {
            AudioMixerOperator.Instance.Play(group, soundPath, false, false);
            yield return item;
        }
    }
}
