using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>
/// The experience gauge. It previews where the chosen items would lead, through every level gained. When they are used, it rises once more from the old level.
/// </summary>
public abstract class LevelUpgradeOperatorView<TStore> : SimpleViewBase where TStore : LevelUpgradeStore<TStore>, new()
{
    const float PreviewSeconds = .7f, RiseSeconds = 1;

    [States("Show_01")]
    ClipPlayer _levelUpAnime = null!;
    LevelView _levelView = null!;
    ExpView _expView = null!;
    PowerCellView _powerCellView = null!;

    /// <summary>The progress in levels, counted from the start of the current one: 1.5 is the middle of the next level.</summary>
    float _progress, _shownProgress;
    int _shownLevel;
    Tween? _gaugeTween;
    (int Level, float Progress, PowerDto? Power) _before;

    static TStore Store => LevelUpgradeStore<TStore>.Instance;
    static int Level => Store.CurrentLevel.CurrentValue;
    static int NextLevel => Store.NextLevel.CurrentValue;

    public override void Setup()
    {
        Rest();
        // The store raises this event whenever it loads a courier or keepsake, after it has set the new level and experience.
        Store.ReplaceHasLevelupExpObservable.Subscribe(_ => Rest()).AddTo(this);
        Store.OnResultReserveExp.Subscribe(Preview).AddTo(this);
        Store.OnResetReserveExpGauge.Subscribe(_ => Rest()).AddTo(this);
        Store.OnShowPreviewPower.Subscribe(preview =>
        {
            if (preview.IsLevelUp) _powerCellView.LevelUpPreview(preview.Power);
            else _powerCellView.PreviewNotAnime(preview.Power);
        }).AddTo(this);
        Store.OnConfirm.Where(isLevelUp => isLevelUp).Subscribe(_ => _before = (Level, _progress, _powerCellView.Fixed)).AddTo(this);
        Store.OnShowFixLevelUp.Subscribe(Celebrate).AddTo(this);
    }

    /// <summary>Shows the current level and experience, without a preview.</summary>
    void Rest()
    {
        _gaugeTween?.Kill();
        _shownLevel = Level;
        _progress = _shownProgress = Store.IsMaxLevel ? 1 : PartOfBar(Store.CurrentExp.CurrentValue);
        _expView.ShowGauge(_progress, 0);
    }

    static float PartOfBar(int exp)
    {
        var from = Store.PreviousExp.CurrentValue;
        var to = Store.NextExp.CurrentValue;
        return to == from ? 0 : Math.Clamp((exp - from) / (float)(to - from), 0, 1);
    }

    void Preview(int reserved)
    {
        var exp = Store.CurrentExp.CurrentValue + reserved;
        var isMax = NextLevel >= Store.CurrentLevelMax.CurrentValue;
        _expView.ShowRemaining(isMax, Store.NextExp.CurrentValue - exp);
        if (NextLevel != _shownLevel) ShowLevel(_shownLevel, NextLevel);
        var goal = NextLevel - Level + (isMax ? 0 : PartOfBar(exp));
        MoveGaugeTo(goal, PreviewSeconds, value =>
        {
            // At the highest level the bar stays full. Otherwise it starts again at 0 with each level.
            var part = isMax && value >= NextLevel - Level ? 1 : value % 1;
            _expView.ShowGauge(value < 1 ? _progress : 0, part);
        });
    }

    void ShowLevel(int from, int to)
    {
        if (from < to) _levelView.PlayLevelGaugeLevelUp();
        _shownLevel = to;
        Node.Run(() => _levelView.PlayShowCurrentLevel(from, to, loops: to > Level));
    }

    void MoveGaugeTo(float goal, float seconds, Action<float> show)
    {
        _gaugeTween?.Kill();
        _gaugeTween = Tween.Value(_shownProgress, goal, seconds, value =>
        {
            _shownProgress = value;
            show(value);
        }).Of(Node);
    }

    /// <summary>Animates the gauge from the old values to the new ones, which the store already has.</summary>
    void Celebrate(PowerDto? power)
    {
        var (level, progress, powerBefore) = _before;
        _levelUpAnime.Stop();
        _levelUpAnime.Play("Show_01");
        _powerCellView.Setup(powerBefore);
        _powerCellView.FixPower(power);
        _shownProgress = progress;
        _shownLevel = level;
        _levelView.SetCurrentLevel(level);
        var reached = _progress;
        var isMax = Store.IsMaxLevel;
        if (isMax) _expView.HideMax();
        var goal = Level - level + (isMax ? 0 : reached);
        MoveGaugeTo(goal, RiseSeconds, value =>
        {
            var passed = Math.Min(Level, level + (int)value);
            if (passed > _shownLevel) ShowLevel(_shownLevel, passed);
            var isFull = isMax && passed == Level;
            _expView.ShowGauge(isFull ? 1 : value % 1, 0);
            if (isFull) _expView.ShowRemaining(true, 0);
        });
    }
}
