using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>A gauge that shows gained experience. It fills up once for each level that the player or courier reaches, and celebrates each.</summary>
public sealed class LevelGaugeView : Component
{
    [States("Show")]
    ClipPlayer? _clipAnimation;
    /// <summary>Glows while the gauge runs.</summary>
    [States("Show_01")]
    ClipPlayer _gaugeAnimation = null!;
    [States("Show_02", "Loop")]
    ClipPlayer _levelUpAnimation = null!;
    [States("Show")]
    ClipPlayer _levelUpTextAnimation = null!;
    Text _currentLevelText = null!;
    Text? _remainingText, _gainText;
    Node? _remainingGroupObject, _levelMaxText;
    List<Image> _gaugeFillImages = [];
    float _gaugeUpDuration = .5f;

    readonly Subject<Unit> _onLevelUp = new();
    int _level, _maxLevel;
    bool _isLevelUpShown;
    Sequence? _sequence;

    /// <summary>Emits once for each new level.</summary>
    public Observable<Unit> OnLevelUp => _onLevelUp;

    /// <summary>The beat on which all gauges of a screen begin to shimmer after a new level, so that they do it together.</summary>
    public Observable<Unit>? OnStartLevelUpLoopAnim { private get; set; }

    public void Setup(ExpGain gain) => Setup(gain.Level, gain.Start, gain.End, gain.MaxLevel, gain.Steps);

    public void Setup(int level, int start, int end, int maxLevel, IReadOnlyList<int> thresholds)
    {
        _level = level;
        _maxLevel = maxLevel;
        _sequence?.Kill();
        _sequence = null;
        SetRemainingVisible(true);
        if (_gainText is not null) _gainText.Value = end > start ? $"+{end - start:N0}" : "";
        if (level == maxLevel)
        {
            ShowMaxLevel(level);
            return;
        }
        ShowLevel(level);
        if (thresholds.Count > 1) ShowRemaining(thresholds[1] - start);

        var segments = GaugeSegment.Build(start, end, thresholds);
        if (segments.Count == 0) return;
        Fill(segments[0].FillRate(start));
        var sequence = _sequence = new();
        for (var i = 0; i < Math.Min(segments.Count, maxLevel - level) && segments[i].To > segments[i].From; i++)
            sequence.Then(Run(segments[i], i + 1 < segments.Count ? segments[i + 1] : null));
        sequence.Of(Node).Hold();
    }

    /// <param name="next">The next level, at which the gauge starts again even if there is nothing left to fill.</param>
    Tween Run(GaugeSegment segment, GaugeSegment? next)
    {
        return Tween.Value<float>(segment.From, Math.Min(segment.Max, segment.To), _gaugeUpDuration, Show)
            .Ease(segment.ReachesMax ? Ease.OutQuad : Ease.OutSine).OnStart(Start).OnEnd(End);

        void Show(float exp)
        {
            ShowRemaining(segment.Max - (int)exp);
            Fill(segment.FillRate((int)exp));
        }

        void Start()
        {
            BattleSound.Play(SoundCatalogue.Group.Se.InGameCommon, SoundCatalogue.Se.Gauge);
            _gaugeAnimation.Play("Show_01");
        }

        void End()
        {
            _gaugeAnimation.Stop();
            if (!segment.ReachesMax) return;
            if (next is { } band)
            {
                ShowRemaining(band.Max - band.From);
                Fill(0);
            }
            LevelUp();
        }
    }

    public void ShowGaugeAnimation()
    {
        if (_clipAnimation is null) _sequence?.Resume();
        else _clipAnimation.Play("Show", () => _sequence?.Resume());
    }

    public void Skip() => _sequence?.Complete();

    void LevelUp()
    {
        PlayLevelUp(++_level);
        _onLevelUp.OnNext(Unit.Default);
        BattleSound.Play(SoundCatalogue.Group.Se.Attack, SoundCatalogue.Se.Lvup);
    }

    void PlayLevelUp(int level)
    {
        _levelUpTextAnimation.Play("Show");
        _levelUpAnimation.Play("Show_02", () => _isLevelUpShown = true);
        if (level >= _maxLevel) ShowMaxLevel(level);
        else ShowLevel(level);
        if (OnStartLevelUpLoopAnim is { } beat)
            beat.Where(_ => _isLevelUpShown).Take(1).Subscribe(_ => _levelUpAnimation.Play("Loop")).AddTo(this);
        else _levelUpAnimation.Play("Loop");
    }

    void ShowMaxLevel(int level)
    {
        Fill(1);
        ShowLevel(level);
        SetRemainingVisible(false);
    }

    void SetRemainingVisible(bool isVisible)
    {
        _remainingGroupObject?.Active = isVisible;
        _levelMaxText?.Active = !isVisible;
    }

    void ShowLevel(int level) => _currentLevelText.Value = TextFormat.Level(level);
    void ShowRemaining(int exp) => _remainingText?.Value = $"{exp:N0}";

    void Fill(float rate)
    {
        foreach (var image in _gaugeFillImages) image.Fill = rate;
    }
}
