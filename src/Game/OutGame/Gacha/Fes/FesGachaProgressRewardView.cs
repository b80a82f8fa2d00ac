using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>The additional rewards for draws at a festival, and the player's progress towards them.</summary>
public sealed class FesGachaProgressRewardView : Component
{
    FesGachaRewardListController _rewardListController = null!;
    FesGachaProgressGaugeView _gauge = null!;
    Text _currentCountText = null!, _appealRewardText = null!;

    public void Setup() => FesGachaStore.Instance.RewardGauge.Subscribe(progress =>
    {
        _rewardListController.Setup(progress.Rewards);
        _rewardListController.JumpToNextReward();
        _gauge.SetGaugeLength(progress.Rewards.Count + 1);
        _gauge.SetProgress(PartOf([0, .. progress.Rewards.Select(reward => reward.Threshold)], progress.DrawCount));
        _currentCountText.Value = $"{progress.DrawCount}";
        _appealRewardText.Value = progress.AppealRewardText;
    }).AddTo(this);

    /// <summary>Returns how far the gauge is filled, from 0 to 1. Each step takes up the same length, however many draws it takes.</summary>
    /// <param name="thresholds">The number of draws at which each step begins, starting with 0, and that at which the last one ends.</param>
    public static float PartOf(IReadOnlyList<int> thresholds, int count)
    {
        var steps = thresholds.Count - 1;
        if (steps < 1) return 0;
        for (var i = 0; i < steps; i++)
        {
            var from = thresholds[i];
            var to = thresholds[i + 1];
            if (count < to) return (i + (to - from < 1 ? 0 : (float)(count - from) / (to - from))) / steps;
        }
        return 1;
    }
}

/// <summary>The line behind the rewards. It moves with them.</summary>
public sealed class FesGachaProgressGaugeView : Component
{
    Box _myRect = null!;
    Image _fillImage = null!;
    RecyclingList? _scroller;
    float _stepWidth = 92;
    float _offset;

    protected override void OnCreate() => _scroller?.Moved.Subscribe(_ => Follow()).AddTo(this);

    /// <param name="steps">The number of steps, including the starting point.</param>
    public void SetGaugeLength(int steps)
    {
        var padding = _scroller?.Padding.Left ?? 0;
        _myRect.Width = _stepWidth * (steps - 1) - padding;
        _offset = _stepWidth * .5f + padding;
        Follow();
    }

    public void SetProgress(float part) => _fillImage.Fill = part;

    void Follow() => _myRect.Anchored = new(_offset - (_scroller?.Position ?? 0), _myRect.Anchored.Y);
}

/// <summary>A point on the gauge. The starting point has no reward.</summary>
public sealed record FesGachaStep(FesGachaRewardDto? Reward);

public sealed class FesGachaRewardListController : ScrollableListView.Controller<FesGachaStep, FesGachaRewardListCellView>
{
    protected override float CellViewSize => 84;

    public void Setup(IEnumerable<FesGachaRewardDto> rewards)
    {
        _data = [new(null), .. rewards.Select(reward => new FesGachaStep(reward))];
        Setup();
    }

    /// <summary>Scrolls so that the list begins with the step before the next reward.</summary>
    public void JumpToNextReward()
    {
        var next = _data.FindIndex(step => step.Reward is { IsReached: false });
        _scroller.JumpTo(next < 0 ? _data.Count - 1 : Math.Max(0, next - 1));
    }
}

public sealed class FesGachaRewardListCellView : ScrollableListView.CellView<FesGachaStep>
{
    Text[] _drawCountTexts = [];
    Node _content = null!, _nextDrawCountObject = null!, _getDrawCountObject = null!, _notGetDrawCountObject = null!;
    Node _getStampObject = null!, _nextRewardFrameObject = null!, _dotGetObject = null!, _dotNotGetObject = null!;
    FesGachaRewardThumbView _thumbView = null!;

    public override void SetData(FesGachaStep? step)
    {
        base.SetData(step);
        if (step is null) return;
        var reward = step.Reward;
        _content.Active = reward is not null;
        var isReached = reward is null || reward.IsReached;
        _dotGetObject.Active = isReached;
        _dotNotGetObject.Active = !isReached;
        if (reward is null) return;
        foreach (var text in _drawCountTexts) text.Value = $"{reward.Threshold}";
        _thumbView.Setup(reward.Item, reward.Amount);
        _nextDrawCountObject.Active = _nextRewardFrameObject.Active = reward.IsNext;
        _getDrawCountObject.Active = _getStampObject.Active = reward.IsReached;
        _notGetDrawCountObject.Active = reward is { IsReached: false, IsNext: false };
    }
}

/// <summary>A reward of a festival. Its amount is only shown if it is more than 1.</summary>
public sealed class FesGachaRewardThumbView : ItemThumbView
{
    Text _valueText = null!;

    public void Setup(ThumbnailDto reward, int amount)
    {
        Setup(reward.ItemType, reward.ItemId, ThumbFrames.Of(reward.ItemType, reward.BackgroundRarity));
        _valueText.Value = amount > 1 ? $"x{amount:N0}" : "";
    }
}
