using Ostra.Stores;

namespace Ostra.OutGame.TrainingStage;

/// <summary>A series of stages and stories, opened one by one.</summary>
public sealed class SpecialStageListView : TrainingStagePage
{
    SpecialStageBannerCellView _specialStageBanner = null!;
    SpecialStageListController _controller = null!;

    public Observable<SpecialStageDetailDTO> OnTapCell => _controller.OnSelect.Select(cell => cell.Data);

    /// <param name="background">The background of the screen, which is different for each series.</param>
    /// <param name="stageId">The stage to scroll to.</param>
    public void Setup(SpecialStageGroupDTO series, Image background, int stageId)
    {
        _specialStageBanner.Setup(series, isEntrance: false);
        _controller.SetUp(BuildDisplayList(series.Stages), stageId);
        background.Sprite = ResourceLoader.LoadTrainingStageSprite(series.BackgroundName);
    }

    /// <summary>Stages that will open on a later day share one locked cell for each day.</summary>
    public static List<SpecialStageDetailDTO> BuildDisplayList(IReadOnlyList<SpecialStageDetailDTO> stages) =>
    [
        .. stages.Where(stage => !stage.IsBeforePeriod),
        .. stages.Where(stage => stage.IsBeforePeriod).GroupBy(stage => stage.ReleaseGroup).OrderBy(StartOf).Select(MakePlaceholder),
    ];

    static long StartOf(IEnumerable<SpecialStageDetailDTO> group) => TimeUtility.ParseToSeconds(group.First().Period!.StartDate);

    static SpecialStageDetailDTO MakePlaceholder(IEnumerable<SpecialStageDetailDTO> group)
    {
        var first = group.First();
        var from = group.Min(stage => stage.StageNumber);
        var to = group.Max(stage => stage.StageNumber);
        var opens = LocalizedText.Format("special-stage-list-view-lock-title", from == to ? $"{from}" : $"{from}~{to}");
        return first with { LockState = StageState.Lock, LockText = TimeUtility.FormatDateTime(first.Period!.StartDate) + opens };
    }
}

public sealed class SpecialStageListController : SelectableScrollListView.AnimationController<SpecialStageDetailDTO, SpecialStageCellView>
{
    protected override float CellViewSize => 130;

    public void SetUp(List<SpecialStageDetailDTO> stages, int stageId)
    {
        Open(stages);
        var index = stages.FindIndex(stage => stage.StageId == stageId);
        if (index > 0) _scroller.JumpTo(index);
    }
}

/// <summary>The picture of a series, with the time that is left for it.</summary>
public sealed class SpecialStageBannerCellView : Component
{
    CommonButton _button = null!;
    Image _banner = null!;
    Node _notify = null!, _termArea = null!, _iconComplete = null!;
    Text _titleText = null!, _lastDateNumberText = null!, _lastDateUnitText = null!;
    SpecialStageGroupDTO? _series;

    public Observable<SpecialStageGroupDTO> OnSelect => _button.OnClickDefendChattering.Select(_ => _series!);

    protected override void OnCreate() => this.RefreshRegularly(() =>
    {
        if (_series is not null) ShowTerm(_series);
    });

    /// <param name="isEntrance">Whether this is the button that opens the series. Otherwise it is only the heading of its stages.</param>
    public void Setup(SpecialStageGroupDTO series, bool isEntrance)
    {
        _series = series;
        _button.SetEnabled(isEntrance);
        _banner.Sprite = ResourceLoader.LoadSpecialStageBanner(series.BannerName);
        _titleText.Value = series.Caption;
        ShowTerm(series);
        _iconComplete.Active = isEntrance && series.IsComplete;
        _notify.Active = isEntrance && series.Stages.Any(stage => stage is { LockState: StageState.UnLock, IsBeforePeriod: false });
    }

    void ShowTerm(SpecialStageGroupDTO series)
    {
        var left = series.RemainingSeconds;
        (_lastDateNumberText.Value, _lastDateUnitText.Value) = TimeUtility.RemainingTimePartsOrEnd(left);
        _termArea.Active = left >= 0 && !TimeUtility.IsFarOff(left);
    }
}

/// <summary>A stage or a story of a series.</summary>
public sealed class SpecialStageCellView : SelectableScrollListView.AnimationCellView<SpecialStageDetailDTO, SpecialStageCellView>
{
    CommonButton _infoIcon = null!;
    Image _backGroundImage = null!, _charaImg = null!;
    Text _stageText = null!, _powerText = null!, _lockText = null!;
    Node _powerObject = null!, _newObject = null!, _clearObject = null!, _rankSObject = null!, _lockObject = null!, _bossLabel = null!;
    Node _storyLabel = null!;
    Stage.StageRewardItemThumbView _rewardThumb = null!;

    protected override void OnCreate() => _infoIcon.WhenTapped(() =>
        Notices.Tell(LocalizedText.Get("special-stage-cell-view-info-popup-title"),
            StageLimitPatternAPI.BuildDescription(_data!.StageLimitId, showAll: true)));

    public override void SetData(SpecialStageDetailDTO? stage)
    {
        base.SetData(stage);
        if (stage is null) return;
        var isOpen = stage.LockState != StageState.Lock;
        var isStory = stage.Kind == SpecialStageKind.Story;
        var isBest = stage.Rank == InGame.ScoreRank.S;
        var isCleared = stage.LockState == StageState.Clear;
        _backGroundImage.Sprite = isStory ? ResourceLoader.LoadStoryBackgroundSprite(stage.IconName)
            : ResourceLoader.LoadEnemyBackgroundSprite(new(StageType.Special, stage.StageId));
        _bossLabel.Active = isOpen && stage.Kind == SpecialStageKind.BossStage;
        _storyLabel.Active = isOpen && isStory;
        _stageText.Node.Active = isOpen;
        _stageText.Value = $"{stage.Title} {stage.StageNumber}";
        _lockObject.Active = !isOpen;
        _lockText.Value = stage.LockText;
        _newObject.Active = stage is { IsNew: true, IsBeforePeriod: false };
        _clearObject.Active = isCleared && !isBest;
        _rankSObject.Active = isCleared && isBest && !isStory;
        _powerObject.Active = isOpen && stage.RecommendPower != 0;
        _powerText.Value = stage.RecommendPower < 0 ? "???" : $"{stage.RecommendPower:#,0}";
        _charaImg.Node.Active = isOpen && stage.CharacterId > 0;
        if (_charaImg.Node.Active) _charaImg.Sprite = ResourceLoader.LoadCharacterThumbSprite(stage.CharacterId, "default");
        _rewardThumb.Node.Active = stage.Rewards.Count > 0;
        if (stage.Rewards is [var reward, ..]) _rewardThumb.Setup(reward);
        _infoIcon.Node.Active = isOpen && !stage.IsBeforePeriod && stage.StageLimitId > 0;
    }

    public override void SetEnabled(bool enabled) => base.SetEnabled(enabled && _data is { LockState: not StageState.Lock });
}
