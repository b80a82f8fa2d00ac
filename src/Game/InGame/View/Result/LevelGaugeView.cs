using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>Experience on its way, through as many levels as it reaches.</summary>
public sealed class LevelGaugeView : Component
{
    const float SecondsPerLevel = .5f, MostSeconds = 1.5f;

    Text _currentLevelText = null!;
    Text? _gainText;
    Image _gaugeFillImage = null!;
    [States("Show")]
    ClipPlayer? _levelUpAnimation;

    readonly Subject<Unit> _onLevelUp = new();
    IReadOnlyList<int> _steps = [];
    int _level, _shownLevel, _start, _end;
    Tween? _tween;

    public Observable<Unit> OnLevelUp => _onLevelUp;

    /// <param name="steps">The experience that this level needs, the next one, and so on; empty at the last level.</param>
    public void Setup(int level, int start, int end, IReadOnlyList<int> steps)
    {
        (_level, _shownLevel, _start, _end, _steps) = (level, level, start, end, steps);
        if (_gainText is not null) _gainText.Value = end > start ? $"+{end - start}" : "";
        ShowExp(start);
    }

    public void ShowGaugeAnimation()
    {
        if (_end <= _start || _steps.Count < 2) return;
        _tween = Tween.Value((float)_start, _end, MathF.Min(MostSeconds, SecondsPerLevel * (_steps.Count - 1)), exp => ShowExp((int)exp)).Of(Node);
    }

    public void Skip()
    {
        if (_tween is null) ShowGaugeAnimation();
        _tween?.Complete();
    }

    void ShowExp(int exp)
    {
        var band = 0;
        while (band + 2 < _steps.Count && exp >= _steps[band + 1]) band++;
        var isTop = _steps.Count < 2 || exp >= _steps[^1];
        var level = _level + (isTop && _steps.Count > 1 ? _steps.Count - 1 : band);
        _gaugeFillImage.Fill = isTop ? 1 : (float)(exp - _steps[band]) / Math.Max(1, _steps[band + 1] - _steps[band]);
        _currentLevelText.Value = $"Lv.{level}";
        for (; _shownLevel < level; _shownLevel++) LevelUp();
    }

    void LevelUp()
    {
        BattleSound.Play("SE_Attack", SoundCatalogue.Se.Lvup);
        _levelUpAnimation?.Play("Show");
        _onLevelUp.OnNext(Unit.Default);
    }
}
