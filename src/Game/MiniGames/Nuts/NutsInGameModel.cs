using Ostra.Nuts.InGame.SortPuzzle;

namespace Ostra.Nuts.InGame;

/// <summary>
/// One visit to the nut puzzle: chooses the stage and saves the result. It counts as a play at once. After
/// the last stage, random ones come again, if possible none that was solved recently.
/// </summary>
public sealed class NutsInGameModel
{
    const MiniGameType Kind = MiniGameType.Nuts;

    readonly PlayerMiniGameRecord _record;

    public NutsInGameModel(int miniGameId)
    {
        MiniGameId = miniGameId;
        _record = MiniGameAPI.GetNuts(miniGameId);
        RecordStore.Instance.InTransaction(() =>
        {
            MiniGameAPI.CountPlay(miniGameId, Kind);
            Save(_record.LastClearDate, TimeUtility.NowSeconds, _record.CurrentStage, _record.CurrentStageNumber);
            MiniGameMissionAPI.AddProgressByKey(MissionKeys.MiniGamePlayCount, miniGameId, 1);
        });
        StageNumber = Math.Max(1, _record.CurrentStageNumber);
        Stage = MiniGameMasterAPI.GetNutsStageEntity(_record.CurrentStage) ?? PickStage(StageNumber);
        SendLog(ActionLogType.MiniGamePlay);
    }

    public int MiniGameId { get; }

    /// <summary>The stage number that the player sees. It goes on rising when stages are repeated.</summary>
    public int StageNumber { get; }
    public NutsStageEntity Stage { get; }

    /// <summary>
    /// Whether all nuts but the top ones are hidden. The stage order decides this. For stages that
    /// aren't in it, nuts are hidden whenever the stage number is a multiple of a constant.
    /// </summary>
    bool HidesNuts()
    {
        if (MiniGameMasterAPI.GetStageOrderEntity(Stage.StageId) is { } order) return order.EnableHideGimmick == 1;
        var span = MiniGameConstants.GetInt("nuts_enable_hide_gimmick_on_random_span_in_normal");
        return span > 0 && StageNumber % span == 0;
    }

    public NutsStageData BuildStageData()
    {
        var position = MiniGameMasterAPI.GetStagePositionEntity(Stage.PositionId)
            ?? throw new InvalidDataException($"nut puzzle {Stage.StageId} has the unknown position {Stage.PositionId}");
        return NutsStageData.Create(StageNumber, HidesNuts(), MiniGameMasterAPI.GetContentEntities(Stage.ContentId), position,
            MiniGameMasterAPI.GetStagePositionDetailEntities(position.PositionId),
            MiniGameConstants.GetInt("nuts_is_show_transparent_add_container") != 0);
    }

    /// <summary>Saves that the stage is solved. The next one is chosen now, so that it is the same one whenever the player comes back.</summary>
    public void RecordClear()
    {
        var now = TimeUtility.NowSeconds;
        RecordStore.Instance.InTransaction(() =>
        {
            MiniGameAPI.RecordClear(MiniGameId, Stage.StageId, MiniGameConstants.GetInt("nuts_save_recently_clear_history_count_max"), now);
            SendLog(ActionLogType.MiniGameClear);
            Save(now, _record.LastPlayDate, PickStage(StageNumber + 1).StageId, StageNumber + 1);
            PlayerMissionAPI.AddProgressByKey(MissionKeys.MiniGamePlayCount);
            MiniGameMissionAPI.AddProgressByKey(MissionKeys.MiniGameClearStage, new(MiniGameId, StageNumber), 1);
        });
    }

    /// <summary>Counts a restart of the stage as another play.</summary>
    public void CountReset()
    {
        MiniGameAPI.CountPlay(MiniGameId, Kind);
        SendLog(ActionLogType.MiniGameReset);
    }

    void Save(long lastClear, long lastPlay, int stage, int number) =>
        MiniGameAPI.SaveState(MiniGameId, Kind, _record.DailyPlayCount, _record.TotalPlayCount,
            lastClear, lastPlay, 0, stage, number, _record.DailyRevertCount);

    NutsStageEntity PickStage(int number)
    {
        if (!MiniGameMasterAPI.IsBeyondStageOrder(number) && MiniGameMasterAPI.GetNutsStageEntity(number) is { } next) return next;
        var recent = MiniGameAPI.GetRecentClears(MiniGameId).Select(clear => clear.StageId).ToHashSet();
        var lessons = MiniGameConstants.GetInt("nuts_random_release_mix_stage_order");
        var all = MiniGameMasterAPI.GetNutsStageEntities();
        var drawn = all.Where(stage => stage.StageId > lessons && !recent.Contains(stage.StageId)).ToArray();
        // If all of them were played recently, any can be drawn.
        return drawn.Length > 0 ? drawn[Dice.Shared.Range(0, drawn.Length)] : all[Dice.Shared.Range(0, all.Count)];
    }

    void SendLog(ActionLogType type) =>
        ActionLog.Send(type, string.Join(',', MiniGameId, Kind, StageNumber, _record.CurrentStage, _record.DailyRevertCount, _record.DailyPlayCount));
}
