/*
 * Animates a festival's gauge from the draw count before a draw to the one after it, and calls
 * back when the player goes on. Setup derives both counts and starts ShowAsync, which fills the
 * gauge point by point, then presents reached rewards through ShowRewardsAsync, and ends in
 * ShowRestAsync with the way to the next reward. One animation sequence runs at a time, as Play
 * cancels the previous one. GoOn handles taps and uses _areRewardsShown to tell skipping ahead
 * from closing.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>
/// Shows how a draw fills the festival's gauge, which rewards it reaches, and how far the next
/// one is. A tap first skips to the rewards, if any were reached, and then goes on to the video.
/// </summary>
public sealed class FesGachaRewardGaugePopup : BasePopup
{
    const string ShowAnimationKey = "Show", LoopAnimationKey = "Loop", WaitAnimationKey = "Wait", ShowRewardAnimationKey = "ShowReward";
    const string WithReward = "ShowWithReward", WithoutReward = "ShowWithoutReward", NoCount = "-";

    Image _nextRewardIcon = null!, _fillImage = null!;
    Text _nextRewardAmountText = null!, _requireDrawCountText = null!, _rewardNamesText = null!, _drawCountText = null!;
    Text _currentDrawCountText = null!, _nextDrawCountText = null!;
    /// <summary>
    /// The duration of one filling, in the unit of Time.Delta; a larger value makes the gauge
    /// slower.
    /// </summary>
    float _fillSpeed = .2f;
    [States(WithReward, WithoutReward, WaitAnimationKey)]
    ClipPlayer _rootAnimation = null!;
    [States(ShowAnimationKey, ShowRewardAnimationKey, WaitAnimationKey)]
    ClipPlayer _getAnimation = null!;
    [States(ShowAnimationKey, LoopAnimationKey)]
    ClipPlayer _balloonAnimation = null!;
    [States(LoopAnimationKey)]
    ClipPlayer _efGokouAnimation = null!;
    [States(ShowAnimationKey, LoopAnimationKey)]
    ClipPlayer _tapSuggestAnimation = null!;
    Node _dotRightOn = null!, _tapSuggestObject = null!;
    CommonButton _skipButton = null!, _closeButton = null!;
    Place _rewardsRoot = null!;
    Template _rewardThumbView = null!;

    /// <summary>
    /// The points in ascending order. The first is where the gauge begins, and null there stands
    /// for 0 draws; it never counts as a reward to present.
    /// </summary>
    IReadOnlyList<FesGachaRewardDto?> _points = [];
    int _before, _after;
    Action? _completed;
    /// <summary>
    /// Cancels the running sequence when a tap skips it or closes the popup.
    /// </summary>
    CancellationTokenSource? _show;
    bool _areRewardsShown;

    /// <summary>Null, as this popup closes itself: a tap may also just skip ahead.</summary>
    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _closeButton;

    static int At(FesGachaRewardDto? point) => point?.Threshold ?? 0;
    /// <summary>
    /// The lower bound is exclusive and the upper one inclusive: going from 15 to 20 draws reaches
    /// a reward at 20, but a reward at 15 was reached earlier.
    /// </summary>
    IEnumerable<FesGachaRewardDto> Reached =>
        _points.Skip(1).OfType<FesGachaRewardDto>().Where(point => point.Threshold > _before && point.Threshold <= _after);

    /// <param name="completed">Called once, when the player goes on.</param>
    public void Setup(FesGachaGaugeProgressDto progress, Action completed)
    {
        _points = progress.Steps;
        _after = progress.DrawCount;
        // With 25 draws in total of which 10 are new, the gauge starts at 15.
        _before = progress.DrawCount - progress.AddedDraws;
        _completed = completed;
        _drawCountText.Value = $"+{progress.AddedDraws}";
        _currentDrawCountText.Value = $"{_after}";
        _tapSuggestObject.Active = _dotRightOn.Active = _efGokouAnimation.Node.Active = false;
        _nextDrawCountText.Value = NoCount;
        if (_points.Skip(1).FirstOrDefault(point => At(point) > _before) is { } next) ShowNext(next);
        // With points at 10 and 20 and 15 earlier draws, the gauge starts half full.
        _fillImage.Fill = _points.Count > 1 ? PartOf(_points[0], _points[1], _before) : 0;
        _closeButton.OnClickDefendChattering.Merge(_skipButton.OnClickDefendChattering).Subscribe(_ => GoOn()).AddTo(this);
        Setup(useDefaultButtonSE: true);
        Play(ShowAsync);
    }

    void Play(Func<CancellationToken, Task> show)
    {
        // The old sequence has to be cancelled before the new one starts, or both would move the
        // same gauge. The new token also ends with the node.
        _show?.Cancel();
        _show = CancellationTokenSource.CreateLinkedTokenSource(Node.Life);
        Node.Run(() => show(_show.Token));
    }

    static float PartOf(FesGachaRewardDto? from, FesGachaRewardDto? to, int count)
    {
        var start = At(from);
        var end = At(to);
        // Between 10 and 20, a count of 18 gives 0.8. An empty or reversed span gives 0, which
        // avoids a division by zero, and counts outside the span are clamped.
        return end <= start ? 0 : Math.Clamp((float)(count - start) / (end - start), 0, 1);
    }

    async Task ShowAsync(CancellationToken token)
    {
        var hasReward = Reached.Any();
        await _rootAnimation.PlayAsTask(hasReward ? WithReward : WithoutReward, token);
        var start = _fillImage.Fill;
        // Fills up to each point reached. With points at 10, 20 and 30, going from 15 to 25 fills
        // from 0.5 to 1 for the point at 20, and stops before 30.
        for (var i = 1; i < _points.Count && At(_points[i]) <= _after; i++)
        {
            // The first span continues from the earlier draws; each later one begins with an empty
            // gauge and shows its own reward.
            if (i > 1)
            {
                ShowNext(_points[i]!);
                _fillImage.Fill = 0;
                _dotRightOn.Active = false;
                start = 0;
            }
            await FillAsync(start, 1, token);
            _dotRightOn.Active = true;
            await _getAnimation.PlayAsTask(ShowAnimationKey, token);
        }
        if (hasReward) await ShowRewardsAsync(token);
        else
        {
            _rootAnimation.Play(WaitAnimationKey);
            await ShowRestAsync(start, token);
        }
    }

    async Task ShowRewardsAsync(CancellationToken token)
    {
        // Set before the first await, so that a tap during this presentation closes the popup
        // instead of starting the presentation again.
        _areRewardsShown = true;
        PlaySe(SoundCatalogue.Se.GetReward);
        foreach (var reward in Reached)
            _rewardThumbView.Create<FesGachaRewardThumbView>(_rewardsRoot.Node).Setup(reward.Item, reward.Amount);
        _rewardNamesText.Value = string.Join('\n', Reached.Select(reward => RewardLookup.GetName(reward.ItemType, reward.ItemId)));
        await _getAnimation.PlayAsTask(ShowRewardAnimationKey, token);
        _efGokouAnimation.Node.Active = true;
        _efGokouAnimation.Play(LoopAnimationKey);
        // The last point reached has filled the gauge, so the next span starts from 0.
        await ShowRestAsync(0, token);
    }

    /// <summary>Shows the progress towards the next reward, then asks for a tap.</summary>
    async Task ShowRestAsync(float start, CancellationToken token)
    {
        // Only a last point beyond the current count leaves something to fill. With points at 20
        // and 30 and 25 draws, the gauge goes to 0.5 and 5 more draws are required. Otherwise the
        // gauge stays as it is and the tap is suggested at once.
        if (_points[^1] is { } next && next.Threshold > _after)
        {
            _fillImage.Fill = start;
            _dotRightOn.Active = false;
            ShowNext(next);
            await FillAsync(start, PartOf(_points.Count > 1 ? _points[^2] : null, next, _after), token);
            _requireDrawCountText.Value = $"{next.Threshold - _after}";
            await _balloonAnimation.PlayAsTask(ShowAnimationKey, token);
            _balloonAnimation.Play(LoopAnimationKey);
        }
        // Without rewards, the root animation is already waiting instead.
        if (_areRewardsShown) _getAnimation.Play(WaitAnimationKey);
        _tapSuggestObject.Active = true;
        await _tapSuggestAnimation.PlayAsTask(ShowAnimationKey, token);
        _tapSuggestAnimation.Play(LoopAnimationKey);
    }

    async Task FillAsync(float from, float to, CancellationToken token)
    {
        PlaySe(SoundCatalogue.Se.Gauge);
        for (var elapsed = 0f; elapsed < _fillSpeed; elapsed += Time.Delta)
        {
            _fillImage.Fill = float.Lerp(from, to, elapsed / _fillSpeed);
            await Wait.Frame(token);
        }
        // The loop ends on a frame that rarely matches the duration, so the exact target is set
        // here. A duration of 0 jumps straight to it.
        _fillImage.Fill = to;
    }

    void ShowNext(FesGachaRewardDto next)
    {
        _nextRewardIcon.Sprite = ResourceLoader.LoadItemThumbSprite(next.ItemType, next.ItemId);
        _nextRewardAmountText.Value = next.Amount > 1 ? $"x{next.Amount:N0}" : "";
        _nextDrawCountText.Value = $"{next.Threshold}";
    }

    void GoOn()
    {
        // The first tap cuts the filling short if there are rewards to present; the gauge is set
        // to the full state that the cancelled steps would have reached.
        if (Reached.Any() && !_areRewardsShown)
        {
            _fillImage.Fill = 1;
            _dotRightOn.Active = true;
            Play(ShowRewardsAsync);
            return;
        }
        _show?.Cancel();
        // Cleared after the call, so further taps while the popup is closing do nothing.
        if (_completed is null) return;
        _completed();
        _completed = null;
        Hide();
    }
}
