/*
 * Shows one page of cells that stand either for single stages or for whole colours of skill
 * training. The page wraps each stage in a row together with a cell kind, and the cell decides by
 * that kind which texts and marks to show. For both kinds a tap yields a stage, and whoever
 * subscribes decides whether to use the stage or just its colour.
 */
using Ostra.Stores;

namespace Ostra.OutGame.TrainingStage;

/// <summary>Lists the stages of one kind of training, or the colours by which they are grouped.</summary>
public sealed class TrainingStageListView : TrainingStagePage
{
    Text _titleView = null!, _lastCountText = null!;
    TrainingStageListController _controller = null!;

    public Observable<TrainingStageDetailDTO> OnTapCell => _controller.OnSelect.Select(cell => cell.Data.Stage);

    public void Setup(string title, TrainingCategoryDTO category)
    {
        _titleView.Value = title;
        // Follows the remaining attempts for as long as the page lives, so the count changes
        // without a new Setup. Two left of three reads 2/3.
        category.RemainingChallenges.Subscribe(left => _lastCountText.Value = $"{left}/{category.MaxCount}").AddTo(this);
    }

    /// <summary>A cell for each color that has stages.</summary>
    public void SetDirectoryCells(IReadOnlyList<TrainingStageDetailDTO> stages, IEnumerable<SkillColor> colors) =>
        _controller.SetUp(colors.Select(color => stages.FirstOrDefault(stage => stage.SkillColor == color))
            .OfType<TrainingStageDetailDTO>(), TrainingListCellKind.Directory);

    public void SetStageCells(IReadOnlyList<TrainingStageDetailDTO> stages) => _controller.SetUp(stages, TrainingListCellKind.Stage);
}

/// <summary>
/// A Directory row carries the first stage found with its colour, merely as a sample: its title,
/// colour, bonus and banner stand for the group. A colour without stages gets no row.
/// </summary>
public sealed record TrainingStageListRow(TrainingStageDetailDTO Stage, TrainingListCellKind Kind);

public sealed class TrainingStageListController
    : SelectableScrollListView.AnimationController<TrainingStageListRow, TrainingStageListCellView>
{
    protected override float CellViewSize => 130;

    public void SetUp(IEnumerable<TrainingStageDetailDTO> stages, TrainingListCellKind kind) =>
        Open(stages.Select(stage => new TrainingStageListRow(stage, kind)));
}

/// <summary>One stage, or all those of a color.</summary>
public sealed class TrainingStageListCellView : SelectableScrollListView.AnimationCellView<TrainingStageListRow, TrainingStageListCellView>
{
    CommonButton _infoIcon = null!;
    Image _bannerImage = null!;
    Text _levelText = null!, _powerText = null!, _lockText = null!, _bonusBalloonText = null!;
    Node _power = null!, _newObject = null!, _clearObject = null!, _rankSObject = null!, _lockObject = null!, _dropUpBalloon = null!;

    /// <summary>
    /// The row is read at the tap, not when the handler is attached, so the icon explains the stage
    /// shown at that time. SetData shows the icon only for an unlocked stage with a limit above 0.
    /// </summary>
    protected override void OnCreate() => _infoIcon.WhenTapped(() =>
        Notices.Tell(LocalizedText.Get("training-stage-cell-view-touch-info-popup-title"),
            StageLimitPatternAPI.BuildDescription(_data!.Stage.StageLimitId, showAll: true)));

    public override void SetData(TrainingStageListRow? row)
    {
        base.SetData(row);
        if (row is null) return;
        var stage = row.Stage;
        var isStage = row.Kind == TrainingListCellKind.Stage;
        // Level 3 of the coin stages gives bnr_coinstage_3, and the blue group of skill training
        // gives bnr_characterskillexpup_blue_directory. A sprite has to exist under the exact
        // name.
        _bannerImage.Sprite = ResourceLoader.LoadTrainingStageSprite(BannerOf(stage, isStage ? $"{stage.Level}" : "directory"));
        _levelText.Value = isStage ? stage.LevelText : stage.DirectoryTitle;
        _dropUpBalloon.Active = stage.HasBonus;
        _bonusBalloonText.Value = stage.BonusText;

        // The marks exclude each other: a locked stage shows just the lock, a cleared one either
        // the clear mark or, with rank S, the S mark, and New needs an unlocked stage not yet
        // cleared. The rank counts only together with Clear. A directory cell shows none of them,
        // whatever state its sample stage is in.
        var isLocked = stage.LockState == StageState.Lock;
        var isCleared = stage.LockState == StageState.Clear;
        var isBest = stage.Rank == InGame.ScoreRank.S;
        _power.Active = isStage && !isLocked;
        // A directory cell keeps its title even if its sample stage is locked; a locked stage
        // hides its level, which gives way to the lock text.
        _levelText.Node.Active = !isStage || !isLocked;
        // A negative power means that it is shown as unknown. 0 is shown as 0, and 12500 gets a
        // group separator, as in 12,500.
        _powerText.Value = stage.RecommendPower < 0 ? "???" : $"{stage.RecommendPower:#,0}";
        _lockObject.Active = isStage && isLocked;
        _lockText.Value = string.Format(LocalizedText.Get("training-stage-cell-view-lock-text"), stage.PreviousLevelText);
        _newObject.Active = isStage && stage is { LockState: StageState.UnLock, IsNew: true };
        _clearObject.Active = isStage && isCleared && !isBest;
        _rankSObject.Active = isStage && isCleared && isBest;
        _infoIcon.Node.Active = isStage && !isLocked && stage.StageLimitId > 0;
    }

    /// <summary>
    /// A locked stage can't be enabled by the list. This reads the mark that SetData has set, so
    /// SetData has to come first for a new row. Directory cells never carry the mark and stay
    /// selectable.
    /// </summary>
    public override void SetEnabled(bool enabled) => base.SetEnabled(enabled && !_lockObject.Active);

    static string BannerOf(TrainingStageDetailDTO stage, string part) => stage.StageType switch
    {
        TrainingStageKind.OstraCoin => "bnr_coinstage_",
        TrainingStageKind.CharacterExpUp => "bnr_charaexpupstage_",
        TrainingStageKind.SupportCardExpUp => "bnr_supportcardexpup_",
        TrainingStageKind.CharacterSkillExpUp => $"bnr_characterskillexpup_{ColorName(stage.SkillColor)}_",
        TrainingStageKind.SkillDeckParts => "bnr_skilldeck_parts_",
        TrainingStageKind.PartsExpUp => "bnr_skilldeck_partbook_",
        TrainingStageKind.CharacterAwakeningStar => "bnr_awakening_star_",
        _ => "",
    } + part;

    /// <summary>
    /// Red covers its own colour and any value not listed, so a new colour needs an arm here to get
    /// its own banner.
    /// </summary>
    static string ColorName(SkillColor color) => color switch
    {
        SkillColor.CharacterSkillExpUpYellow => "yellow",
        SkillColor.CharacterSkillExpUpBlue => "blue",
        SkillColor.CharacterSkillExpUpGreen => "green",
        SkillColor.CharacterSkillExpUpPurple => "purple",
        _ => "red",
    };
}
