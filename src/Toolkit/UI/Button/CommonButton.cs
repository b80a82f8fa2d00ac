using Shared.Audio;
using Shared.Extension;

namespace Shared.UI;

/// <summary>
/// The game's standard button, with a click sound, long taps, and a guard against taps that follow too soon. Usually,
/// subscribe to <see cref="OnClickDefendChattering"/>. <see cref="OnClick"/> is for buttons that are meant to be tapped fast.
/// </summary>
[Needs(typeof(Button), typeof(InteractableEffectTrigger))]
public class CommonButton : Component, IButtonInput
{
    static readonly TimeSpan LongTapDuration = TimeSpan.FromSeconds(.5);

    protected Button _button = null!;
    LongTapTrigger? _longTapTrigger;
    LongTapContinueTrigger? _longTapContinueTrigger;
    LongTapContinueValidate? _longTapContinueValidate;
    LongTapValidate? _longTapValidate;
    bool _seEnabled = true;
    TimeSpan _chatteringInterval = TimeSpan.FromSeconds(1);
    string _seName = SoundCatalogue.Se.Select;

    /// <summary>
    /// The taps that count. On a popup that is closing, none do, as it already has its answer. Each tap is checked only once,
    /// before the first subscriber handles it, because its effects could make the check fail for the other subscribers.
    /// </summary>
    Observable<Unit> Taps => field ??= _button.Clicked.Where(_ => IsTapValid()).Share();

    /// <summary>
    /// Whether taps count at the moment. A tap that is ignored doesn't start the guard: the next one counts, however soon
    /// it comes. Only for short moments, as the button looks the same. Otherwise, use <see cref="SetInteractable"/>.
    /// </summary>
    public Func<bool> CanAnswer { get; set; } = () => true;

    /// <summary>
    /// Whether taps count even if they may be unintended (<see cref="Input.IsHasty"/>), for example because the button has only just appeared.
    /// They do on buttons that only continue: those that fill the screen, and those that close a popup that the player has already seen.
    /// With any other button, the player might take, pay, leave or skip something by mistake.
    /// </summary>
    bool AcceptsHastyTaps
    {
        get
        {
            if (Box.FillsScreen()) return true;
            return Node.Above<BasePopup>() is { HasBeenSeen: true, NeedsTap: false } popup && popup.CloseButtonInput == this;
        }
    }

    /// <summary>
    /// Set this for buttons that pay, give up or throw away something for good. If the player has been tapping since before the button
    /// appeared, taps count only after a pause of 0.7 seconds, or once the button has been visible for 5 seconds (<see cref="Input.IsRestless"/>).
    /// </summary>
    public bool NeedsRest { get; set; }

    public virtual Observable<Unit> OnClick => WithSound(Taps);
    public virtual Observable<Unit> OnClickDefendChattering => WithSound(Taps.ThrottleFirst(_chatteringInterval, Time.Real));
    public virtual Observable<Unit> OnClickGroupDefendChattering => WithSound(Taps.GroupDefendChattering(_chatteringInterval));
    public virtual Observable<Unit> OnClickOnce => WithSound(Taps.Take(1));
    public virtual Observable<Unit> OnTapLong => WithSound((_longTapValidate ??= new(LongTapDuration)).Validate(_longTapTrigger).Where(_ => _button.Enabled));

    public virtual Task OnClickAsync => ClickAsync();
    public virtual Task OnTapLongAsync => TapLongAsync();
    public virtual IAsyncEnumerable<Unit> OnClickAsyncEnumerable => WithSound(Taps).ToAsyncEnumerable();

    /// <summary>Fires repeatedly while the button is held. Needs a <see cref="LongTapContinueTrigger"/>.</summary>
    public Observable<Unit> OnTapLongContinue
    {
        get
        {
            _longTapContinueValidate ??= new(
                TimeSpan.FromSeconds(_longTapContinueTrigger?.DelayInterval ?? 0),
                TimeSpan.FromSeconds(_longTapContinueTrigger?.IncreaseInterval ?? 0));
            return _longTapContinueValidate.Validate(_longTapContinueTrigger, Node);
        }
    }

    /// <summary>The number of seconds after a tap during which others are ignored.</summary>
    public float TapGuard { get => (float)_chatteringInterval.TotalSeconds; set => _chatteringInterval = TimeSpan.FromSeconds(value); }

    /// <summary>If the sound is empty, the usual one is used. The interval of the guard is in milliseconds; null leaves it unchanged.</summary>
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

    /// <summary>Sets an action that leads to another screen, and may take a while. Taps are ignored while it runs, and once the player has got there.</summary>
    /// <param name="enter">Returns whether the player has got there. If not, or after an exception, the button can be tapped again.</param>
    public void LeadsInto(Func<Task<bool>> enter)
    {
        Task<bool>? entering = null;
        WhenTapped(() => Node.Run(() => entering = enter()), canAnswer: CanEnter);

        bool CanEnter() => entering is null or { IsFaulted: true } or { IsCompletedSuccessfully: true, Result: false };
    }

    public void SetInteractable(bool interactable) => _button.Interactable = interactable;
    public bool GetInteractable() => _button.Interactable;
    public void SetEnabled(bool enabled) => _button.Enabled = enabled;
    public void SetSeEnabled(bool enabled) => _seEnabled = enabled;
    public bool GetSeEnabled() => _seEnabled;

    bool IsTapValid()
    {
        if (Node.Above<SwingingPopup>() is { IsClosing: true }) return false;
        if (!AcceptsHastyTaps && (Input.IsHasty || Input.IsRestless && NeedsRest)) return false;
        return CanAnswer();
    }

    Observable<Unit> WithSound(Observable<Unit> taps) => _seEnabled ? taps.WithSe(_seName) : taps;

    async Task ClickAsync()
    {
        await Taps.FirstAsync(Node.Life);
        PlaySe();
    }

    async Task TapLongAsync()
    {
        await (_longTapValidate ??= new(LongTapDuration)).ValidateAsync(_longTapTrigger, Node.Life);
        PlaySe();
    }

    void PlaySe()
    {
        if (_seEnabled) AudioMixerOperator.PlaySe(_seName);
    }
}
