using Shared.Audio;

namespace Shared.UI;

/// <summary>
/// Nearly everything one can tap: a click sound, a guard against taps that come too fast, long taps.
/// <see cref="OnClickDefendChattering"/> is the ordinary stream; <see cref="OnClick"/> is for what is meant to be tapped fast.
/// </summary>
[Needs(typeof(Button), typeof(InteractableEffectTrigger))]
public class CommonButton : Component, IButtonInput
{
    static readonly TimeSpan LongTap = TimeSpan.FromSeconds(.5);

    protected Button _button = null!;
    LongTapTrigger? _longTapTrigger;
    LongTapContinueTrigger? _longTapContinueTrigger;
    LongTapContinueValidate? _longTapContinueValidate;
    LongTapValidate? _longTapValidate;
    bool _seEnabled = true;
    TimeSpan _chatteringInterval = TimeSpan.FromSeconds(1);
    string _seName = SoundCatalogue.Se.Select;

    /// <summary>
    /// None comes from a popup that swings out: it has got its answer. What the first listener does with a tap takes it from none of the others.
    /// </summary>
    Observable<Unit> Taps => field ??= _button.Clicked.Where(_ => Node.Above<SwingingPopup>() is not { IsLeaving: true }
        && (TakesHaste || !Input.IsHasty && !(Input.IsRestless && NeedsRest)) && CanAnswer()).Share();

    /// <summary>
    /// A tap that finds it false is as if it had not been: the next one counts, however soon it comes. For moments, as nobody sees it; what lasts
    /// is <see cref="SetInteractable"/>.
    /// </summary>
    public Func<bool> CanAnswer { get; set; } = () => true;

    /// <summary>
    /// Whoever taps hastily can't have seen yet what has come up there, so nothing is taken, paid, left or skipped by such a tap. It counts
    /// where one only goes on: on what fills the screen, and on what closes a popup that had been seen before.
    /// </summary>
    bool TakesHaste => Box.Size is var size && size.X >= Camera.Screen.X && size.Y >= Camera.Screen.Y
        || Node.Above<BasePopup>() is { IsKnown: true, NeedsTap: false } popup && popup.CloseButtonInput == this;

    /// <summary>
    /// What it pays, gives up or throws away doesn't come back: whoever has been tapping on since before it came has to pause first, or must
    /// have seen it for seconds.
    /// </summary>
    public bool NeedsRest { get; set; }

    public virtual Observable<Unit> OnClick => Sounding(Taps);
    public virtual Observable<Unit> OnClickDefendChattering => Sounding(Taps.ThrottleFirst(_chatteringInterval, Time.Real));
    public virtual Observable<Unit> OnClickGroupDefendChattering => Sounding(Taps.GroupDefendChattering(_chatteringInterval));
    public virtual Observable<Unit> OnClickOnce => Sounding(Taps.Take(1));
    public virtual Observable<Unit> OnTapLong => Sounding((_longTapValidate ??= new(LongTap)).Validate(_longTapTrigger).Where(_ => _button.Enabled));

    public virtual Task OnClickAsync => ClickAsync();
    public virtual Task OnTapLongAsync => TapLongAsync();
    public virtual IAsyncEnumerable<Unit> OnClickAsyncEnumerable => Sounding(Taps).ToAsyncEnumerable();

    /// <summary>Again and again while the button is held.</summary>
    public Observable<Unit> OnTapLongContinue => (_longTapContinueValidate ??= new(
        TimeSpan.FromSeconds(_longTapContinueTrigger?.DelayInterval ?? 0),
        TimeSpan.FromSeconds(_longTapContinueTrigger?.IncreaseInterval ?? 0))).Validate(_longTapContinueTrigger, Node);

    /// <summary>For so many seconds after a tap another one doesn't count.</summary>
    public float TapGuard { get => (float)_chatteringInterval.TotalSeconds; set => _chatteringInterval = TimeSpan.FromSeconds(value); }

    /// <summary>An empty sound means the usual one; the interval is in milliseconds, and stays as it is without one.</summary>
    public void Setup(string? seName, int? interval = null)
    {
        if (interval is { } guard) _chatteringInterval = TimeSpan.FromMilliseconds(guard);
        _seName = string.IsNullOrEmpty(seName) ? SoundCatalogue.Se.Select : seName;
    }

    public void WhenTapped(Action tapped, string? sound = null, Func<bool>? canAnswer = null)
    {
        if (sound is not null) Setup(sound);
        if (canAnswer is not null) CanAnswer = canAnswer;
        OnClickDefendChattering.Subscribe(_ => tapped()).AddTo(this);
    }

    /// <summary>A way that takes a while. Meanwhile the button doesn't answer, nor once the player is on it.</summary>
    /// <param name="enter">Whether they are. Otherwise, and after a failure, they may try again.</param>
    public void LeadsInto(Func<Task<bool>> enter)
    {
        Task<bool>? way = null;
        WhenTapped(() => Node.Run(() => way = enter()),
            canAnswer: () => way is null or { IsFaulted: true } or { IsCompletedSuccessfully: true, Result: false });
    }

    public void SetInteractable(bool interactable) => _button.Interactable = interactable;
    public bool GetInteractable() => _button.Interactable;
    public void SetEnabled(bool enabled) => _button.Enabled = enabled;
    public void SetSeEnabled(bool enabled) => _seEnabled = enabled;
    public bool GetSeEnabled() => _seEnabled;

    Observable<Unit> Sounding(Observable<Unit> taps) => _seEnabled ? taps.WithSe(_seName) : taps;

    async Task ClickAsync()
    {
        await Taps.FirstAsync(Node.Life);
        PlaySe();
    }

    async Task TapLongAsync()
    {
        await (_longTapValidate ??= new(LongTap)).ValidateAsync(_longTapTrigger, Node.Life);
        PlaySe();
    }

    void PlaySe()
    {
        if (_seEnabled) AudioMixerOperator.PlaySe(_seName);
    }
}
