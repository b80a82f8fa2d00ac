using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>
/// The clock of a timed battle: the time that the current team has left, and a countdown before
/// the next one takes over and before the end. Events may bring a countdown of their own.
/// </summary>
public sealed class TimeCountView : SimpleViewBase
{
    const float AlertSeconds = 5;
    const string CountdownFolder = "Prefab/Event/Raid/InGame/UI/{0}", CountdownSound = SoundCatalogue.Se.RaidCountdown;
    static readonly Color White = Color.Parse("#FFFFFFFF"), FinalText = Color.Parse("#FF3333FF"), FinalAlert = Color.Parse("#FF0000FF");

    Text _countText = null!;
    [States("Default", "Loop")]
    List<ClipPlayer> _alertAnimations = [];
    List<Text> _countdownTexts = [];
    [States("Show")]
    ClipPlayer _countdownAnimation = null!;
    CanvasGroup _canvasGroup = null!;
    /// <summary>One for each team.</summary>
    List<Image> _timeBgImages = [];
    Image _alertAddImage = null!;
    CharacterAreaView _characterAreaView = null!;
    Node _countdownAreaTransform = null!;

    EditionBaseEntity? _eventRecord;
    bool _isFinalPhase;

    static RaidInGameModel Raid => RaidInGameModel.Instance;

    // The event is only known when the stage starts.
    public override void Setup() => BoardModel.Instance.StageStarted.Take(1).Subscribe(_ => Bind()).AddTo(this);

    void Bind()
    {
        _eventRecord = BoardModel.Instance.CurrentEventMaster;
        if (CreateOwnCountdown() is { } own)
        {
            _countdownAnimation.Node.Active = false;
            _countdownAnimation = own.Get<ClipPlayer>() ?? _countdownAnimation;
            _canvasGroup = own.Get<CanvasGroup>() ?? own.Add<CanvasGroup>();
        }
        _canvasGroup.Alpha = 0;
        foreach (var text in _countdownTexts) text.Color = White;
        _alertAddImage.Color = White;

        Raid.RemainingToNextProperty.Subscribe(OnRemainingTimeChanged).AddTo(this);
        Raid.RemainingObservable.Subscribe(OnTotalRemainingTimeChanged).AddTo(this);
        Raid.IsRunningObservable.Subscribe(OnTimerRunningChanged).AddTo(this);
        Raid.CountdownStarted.Subscribe(_ => OnCountdownStart()).AddTo(this);
        PartyModel.Instance.DeckIndex.Subscribe(index => Node.Run(() => ChangeTimeBackgroundAsync(index))).AddTo(this);
    }

    /// <summary>Creates the event's own countdown. Returns null if it has none.</summary>
    Node? CreateOwnCountdown()
    {
        if (Own(_eventRecord?.RaidCountDownPath) is not { } name) return null;
        return ResourceLoader.LoadTemplate(string.Format(CountdownFolder, name))?.Create(_countdownAreaTransform);
    }

    /// <summary>Returns null if the name is "0", which means that the event has none.</summary>
    static string? Own(string? name) => name is null or "" or "0" ? null : name;

    void OnRemainingTimeChanged(float seconds)
    {
        _countText.Value = TextFormat.FormatDecimal(seconds, "F1");
        var state = seconds <= AlertSeconds ? "Loop" : "Default";
        foreach (var alert in _alertAnimations)
            if (alert.Current != state) alert.Play(state);
    }

    void OnTotalRemainingTimeChanged(float seconds)
    {
        _isFinalPhase = seconds <= AlertSeconds;
        if (!_isFinalPhase) return;
        _alertAddImage.Color = FinalAlert;
        if (_eventRecord is not null) return;
        foreach (var text in _countdownTexts) text.Color = FinalText;
    }

    void OnTimerRunningChanged(bool isRunning)
    {
        var alpha = isRunning ? 1 : .5f;
        if (_canvasGroup.Alpha > 0) _canvasGroup.Alpha = alpha;
        _countdownAnimation.Speed = isRunning ? 1 : 0;
        if (_eventRecord is null) _countText.Color = _countText.Color.WithAlpha(alpha);
    }

    void OnCountdownStart()
    {
        _canvasGroup.Alpha = 1;
        _countdownAnimation.Play("Show");
        Node.Run(PlayCountdownSoundsAsync);
    }

    async Task PlayCountdownSoundsAsync()
    {
        var own = Own(_eventRecord?.SeRaidCountDownPath);
        var phase = _isFinalPhase ? 2 : 1;
        var sound = own is null ? string.Format(CountdownSound, phase) : SoundCatalogue.Se.Root + own;
        for (var second = (int)AlertSeconds; second > 0; second--)
        {
            await Wait.Until(() => Raid.RemainingToNextProperty.CurrentValue <= second, Node.Life);
            AudioMixerOperator.Instance.Play("SE", sound, isLoop: false, bindOnScene: false);
        }
    }

    async Task ChangeTimeBackgroundAsync(int index)
    {
        await _characterAreaView.WaitUntilGoneAsync(Node.Life);
        for (var i = 0; i < _timeBgImages.Count; i++) _timeBgImages[i].Node.Active = i == index;
        // Prepare the images of the countdown, whose numbers fill half of the screen.
        Display.Prepare(_countdownAreaTransform, zoom: 1.8f);
    }
}
