using Ostra.InGame.View;
using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.OutGame.Event;

public sealed record RaidStageCard(int Index, RaidStageDto Stage) : ISlideBoxContent
{
    int ISlideBoxContent.Id => Index;
}

public sealed class RaidStageSlideBoxModel : SlideBoxModel<RaidStageCard>
{
    List<RaidStageCard> _cards = [];

    protected override List<RaidStageCard> CreateItems() => _cards;

    /// <param name="first">The index of the stage that is in front at first.</param>
    public void Load(IReadOnlyList<RaidStageDto> stages, int first)
    {
        Fill(stages);
        SetCurrentIndex(Math.Max(0, first));
        ShowItems();
    }

    public void Reload(IReadOnlyList<RaidStageDto> stages)
    {
        Fill(stages);
        ReloadItems();
    }

    void Fill(IReadOnlyList<RaidStageDto> stages) => _cards = [.. stages.Select((stage, index) => new RaidStageCard(index, stage))];
}

/// <summary>The levels of a raid, a card for each.</summary>
public sealed class SelectStageSlideBoxController : SlideBoxController<RaidStageSlideBoxModel, RaidStageCard, SelectStageContentView>;

/// <summary>The card of a level, with the boss's remaining strength, the rewards, and the recommended power.</summary>
public sealed class SelectStageContentView : ContentView<RaidStageCard>
{
    const string Unknown = "???";

    Image _stageLevel = null!, _currentHpGauge = null!;
    Text _halfText = null!, _enemyHpText = null!, _clearCountText = null!, _recommendPowerText = null!, _startTermText = null!;
    Node _half = null!, _clearCount = null!, _lockObject = null!, _termArea = null!, _shade = null!;
    CommonButton _rewardListButton = null!, _detailButton = null!;
    /// <summary>The rewards for the first clear, for rank S, and two for any clear.</summary>
    StageRewardItemThumbView[] _rewardThumbs = [];

    RaidStageDto Stage => _data!.Stage;

    protected override void OnCreate()
    {
        base.OnCreate();
        _rewardListButton.WhenTapped(() => AppServices.PopupProvider.Provide<RewardListPopup>().Setup(Stage.Rewards));
        _detailButton.WhenTapped(() => AppServices.PopupProvider.Provide<EnemyStatusPopup>().Setup([.. Stage.Enemies.Select(StageEnemyDetails.Of)]));
    }

    public override void SetData(RaidStageCard card, Action? onTap)
    {
        base.SetData(card, onTap);
        var stage = card.Stage;
        RaidLevelText.Show(_stageLevel, stage.Stage.StageId);
        _half.Active = stage.Half != RaidHalf.None;
        _halfText.Value = LocalizedText.Get(stage.Half == RaidHalf.SecondHalf
            ? "label-select-stage-content-view-second-half" : "label-select-stage-content-view-first-half");
        _currentHpGauge.Fill = stage.FullHp == 0 ? 0 : (float)stage.BossHp / stage.FullHp;
        _enemyHpText.Value = stage.IsLocked ? Unknown : $"{stage.BossHp:N0} / {stage.FullHp:N0}";
        _recommendPowerText.Value = stage.IsLocked || stage.RecommendPower < 0 ? Unknown : $"{stage.RecommendPower:N0}";
        _clearCount.Active = stage.ClearCount > 0;
        _clearCountText.Value = $"{stage.ClearCount}";
        _lockObject.Active = stage.IsLocked;
        _termArea.Active = stage.Opens.Length > 0;
        _startTermText.Value = stage.Opens + LocalizedText.Get("raid-stage-content-view-start-term");
        ShowRewards(stage.Rewards);
    }

    /// <summary>Shows the rewards. Among those for any clear, temporary ones come first.</summary>
    void ShowRewards(IReadOnlyList<StageRewardDto> rewards)
    {
        var forAnyClear = rewards.Where(reward => reward.RewardType is StageRewardKind.Term or StageRewardKind.Common);
        var free = forAnyClear.Where(CollectingStore.Instance.IsGiven)
            .OrderByDescending(reward => reward.RewardType == StageRewardKind.Term).ToList();
        StageRewardDto?[] shown =
        [
            rewards.FirstOrDefault(reward => reward.RewardType == StageRewardKind.First),
            rewards.FirstOrDefault(reward => reward.RewardType == StageRewardKind.Rank),
            free.ElementAtOrDefault(0), free.ElementAtOrDefault(1),
        ];
        for (var i = 0; i < _rewardThumbs.Length; i++)
        {
            _rewardThumbs[i].Node.Active = shown[i] is not null;
            if (shown[i] is { } reward) _rewardThumbs[i].Setup(reward);
        }
    }

    /// <summary>Darkens the cards at the sides.</summary>
    protected override void OnSlideStart(bool toCenter) => _shade.Active = !toCenter;
}
