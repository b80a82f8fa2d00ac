using Ostra.InGame;
using Ostra.InGame.Define.Parameter;
using Ostra.Stores;

namespace Ostra.OutGame.Stage;

/// <summary>
/// A stage of an event. The player chooses the level of its boss, and higher levels can
/// give more points. Unlike other popups of this kind, this one starts the stage itself.
/// </summary>
public abstract class LevelStageDetailPopup : StageDetailPopupBase
{
    Text _stageNumberBossLabel = null!, _stageNumberNormalLabel = null!, _selectedStageLevel = null!, _bonusPointPercentText = null!;
    Node _bossTitle = null!, _normalTitle = null!, _stageLevelArea = null!, _bonusPointBalloon = null!;
    CommonButton _stageLevelMinusButton = null!, _stageLevelPlusButton = null!;
    /// <summary>Gives the picture more room if no level can be chosen.</summary>
    [States("NoLevel")]
    ClipPlayer _layout = null!;
    string _label = "", _place = "";

    public int CurrentStageLevel => Stage.Level;

    /// <param name="label">The number of the stage on its map.</param>
    /// <param name="place">The name of the place on the map, shown as the title.</param>
    public void Setup(StageKey stage, string label, string place)
    {
        _label = label;
        _place = place;
        var kind = StageKind.Of(stage.Type);
        Setup(stage, kind.BuildParameter(stage), HeaderOf(stage), place, StaminaStore.Instance.Stamina.CurrentValue,
            kind.PreviewRewards(stage), []);
        ShowLevel();
        _stageLevelMinusButton.OnClick.Subscribe(_ => ChangeLevel(-1)).AddTo(this);
        _stageLevelPlusButton.OnClick.Subscribe(_ => ChangeLevel(1)).AddTo(this);
        YesButton.LeadsInto(() => StageGate.EnterAsync(Stage, _label, isSure: IsSureAsync));
    }

    /// <summary>Asks for a confirmation, in events that need one.</summary>
    protected virtual Task<bool> IsSureAsync() => Task.FromResult(true);

    StageDetailHeaderDto HeaderOf(StageKey stage)
    {
        var best = StageKind.Of(stage.Type).FindBest(stage) ?? default;
        return new(stage.StageId, _label, (int)Math.Min(best.Score, int.MaxValue), stage.Level > 0, (ScoreRank)best.Rank, 0,
            StageExceptionMasterAPI.IsSkipTarget(stage.Type, stage.StageId), StageSkipStore.Instance.SkipTicketCount.CurrentValue);
    }

    void ChangeLevel(int step)
    {
        var level = Stage.Level + step;
        if (level >= 1 && level <= StageKind.Of(Stage.Type).HighestLevel(Stage)) Refresh(Stage with { Level = level });
    }

    protected void Refresh(StageKey stage)
    {
        var kind = StageKind.Of(stage.Type);
        var parameter = kind.BuildParameter(stage);
        Fill(stage, parameter, HeaderOf(stage), _place, kind.PreviewRewards(stage));
        ShowTeamFor(stage, parameter);
        ShowLevel();
    }

    void ShowLevel()
    {
        var level = Stage.Level;
        var kind = StageKind.Of(Stage.Type);
        _stageNumberBossLabel.Value = _stageNumberNormalLabel.Value = _label;
        _bossTitle.Active = level > 0;
        _normalTitle.Active = level == 0;
        _stageLevelArea.Active = level > 0;
        if (level == 0) _layout.Play("NoLevel");
        _selectedStageLevel.Value = $"{level}";
        var percent = (int)MathF.Round(kind.LevelBonusPercent(Stage));
        _bonusPointBalloon.Active = percent > 0;
        _bonusPointPercentText.Value = TextFormat.Percent($"+{percent}");
        _stageLevelMinusButton.SetInteractable(level > 1);
        _stageLevelPlusButton.SetInteractable(level < kind.HighestLevel(Stage));
    }

    protected override void AskAbout(IEnemyParameter enemy) =>
        AppServices.PopupProvider.Provide<EnemyStatusPopup>().Setup(StageEnemyDetails.Of(enemy));

    /// <summary>Lists the rewards of all levels if the stage is a boss, as they differ.</summary>
    protected override void ShowRewardList(IReadOnlyList<StageRewardDto> rewards)
    {
        if (Stage.Level > 0) AppServices.PopupProvider.Provide<BossStageRewardPopup>().Setup(Stage);
        else base.ShowRewardList(rewards);
    }

    /// <summary>The next level may be open now.</summary>
    protected override void OnSkipped() => Refresh(Stage);
}
