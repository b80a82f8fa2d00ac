using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The score on its way past the marks of the ranks, D to S.</summary>
public sealed class ScoreGaugeView : Component
{
    [States("Up")]
    ClipPlayer _animation = null!;
    Text _currentScoreText = null!;
    Image _gaugeFillImage = null!;
    /// <summary>In the order of the ranks, from D.</summary>
    List<ScoreGaugeRankView> _rankViews = [];

    (long Score, float Rate)[] _marks = [];
    long _shownScore, _targetScore;
    Tween? _scoreTween, _fillTween;

    /// <summary>Starts at 0. <see cref="UpdateScore(float)"/> then counts up to the score.</summary>
    public void Setup(Func<ScoreRank, long> scoreOf, long score, bool showNow = true)
    {
        _targetScore = score;
        _marks = [(0, 0), .. _rankViews.Select((view, i) => (scoreOf(ScoreRank.D + i), RateAt(view)))];
        if (showNow) UpdateScore(0, 0);

        float RateAt(ScoreGaugeRankView view)
        {
            var gauge = _gaugeFillImage.Box;
            return gauge.Place.ToLocal(view.Place.Position).X / gauge.Width + gauge.Pivot.X;
        }
    }

    public void UpdateScore(float duration)
    {
        if (duration > 0) BattleSound.Play("SE", SoundCatalogue.Se.Gauge);
        UpdateScore(_targetScore, duration);
    }

    public void UpdateScore(long score, float duration)
    {
        _scoreTween?.Kill();
        _fillTween?.Complete();
        _scoreTween = Tween.Value(_shownScore, score, duration, value =>
        {
            _shownScore = value;
            _currentScoreText.Value = $"{value:N0}";
        }).Of(Node);
        var rate = RateOf(score);
        _fillTween = _gaugeFillImage.FillTo(rate, duration);
        if (score == 0) return;
        _animation.Play("Up");
        for (var i = 0; i < _rankViews.Count; i++)
            if (_marks.Length > i + 1 && score >= _marks[i + 1].Score) _rankViews[i].RankUp();
    }

    public void Skip()
    {
        _scoreTween?.Complete();
        UpdateScore(_targetScore, 0);
    }

    /// <summary>Returns how full the gauge is at a score. It rises evenly between two marks, and at the same pace beyond the last.</summary>
    float RateOf(long score)
    {
        if (_marks.Length < 2) return 0;
        var next = Math.Clamp(Array.FindIndex(_marks, mark => score <= mark.Score), 1, _marks.Length - 1);
        if (score > _marks[^1].Score) next = _marks.Length - 1;
        var from = _marks[next - 1];
        var to = _marks[next];
        if (to.Score <= from.Score) return to.Rate;
        var part = (float)((double)(score - from.Score) / (to.Score - from.Score));
        return from.Rate + part * (to.Rate - from.Rate);
    }
}

/// <summary>The mark of a rank; it lights up when the score has passed it.</summary>
public sealed class ScoreGaugeRankView : Component
{
    [States("Up")]
    ClipPlayer _animation = null!;
    bool _isReached;

    public void RankUp()
    {
        if (_isReached) return;
        _isReached = true;
        _animation.Play("Up");
    }
}
