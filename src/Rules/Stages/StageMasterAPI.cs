/*
 * Finds the master row of a stage, then the detail row that it names, then the board asset that
 * the detail names, and lays the numbers of both rows over the board. The Build methods differ
 * mainly in how they find the row; they end in BuildFromStageRow, which gives StageParameter.None
 * if the row or its detail is missing. For map stages, the id itself holds the country and the
 * lap, and these pick the list to search.
 */
using System.Globalization;
using Ostra.InGame.Define.Parameter;

namespace Ostra;

/// <summary>Turns the master rows of a stage and its board asset into the definition that is played.</summary>
public static class StageMasterAPI
{
    /// <summary>
    /// Runs before the first use of any member of this class, so the reader is registered before
    /// LoadStageAsset asks for an asset.
    /// </summary>
    static StageMasterAPI() => Assets.AddReader((_, data) => StageParameterObject.Read(data));

    static DataContainers Rows => DataContainers.Instance;

    /// <summary>
    /// withEnemies counts only for normal stages; training and special stages take their enemies
    /// from the detail. Marathon stages need three keys instead of one id, so they have their own
    /// method and give None here.
    /// </summary>
    public static StageParameter BuildStageParameter(StageType type, int id, bool withEnemies) => type switch
    {
        StageType.Normal => BuildMapStageParameter(id, withEnemies),
        StageType.Training => BuildTrainingStageParameter(id),
        StageType.Special => BuildSpecialStageParameter(id),
        _ => StageParameter.None,
    };

    public static StageParameter BuildMapStageParameter(int stageId, bool withEnemies) =>
        BuildFromStageRow(GetMapStage(stageId), withEnemies);

    public static StageParameter BuildTrainingStageParameter(int trainingStageDetailId) =>
        BuildFromStageRow(Rows.TrainingStage.TrainingStageDetailList?.Find(row => row.TrainingStageDetailId == trainingStageDetailId), true);

    public static StageParameter BuildSpecialStageParameter(int specialStageDetailId) =>
        BuildFromStageRow(Rows.TrainingStage.SpecialStageDetailList?.Find(row => row.SpecialStageDetailId == specialStageDetailId), true);

    public static StageParameter BuildMarathonStageParameter(int marathonId, int marathonStageId, int stageLevel) => BuildFromStageRow(
        Rows.Marathon.MarathonStageList?.Find(row =>
            row.MarathonId == marathonId && row.MarathonStageId == marathonStageId && row.StageLevel == stageLevel), true);

    /// <param name="assetFileName">None for the one that the stage detail names.</param>
    public static StageParameter BuildFromStageRow(IStageData? row, bool withEnemies, string? assetFileName = null)
    {
        // A null row isn't logged here, while GetStageDetail logs a missing detail.
        if (row is null || GetStageDetail(row.StageDetailId) is not { } detail) return StageParameter.None;
        var stage = LoadStageAsset(assetFileName ?? detail.AssetFileName);
        // The with expression makes a copy, so the loaded asset keeps its own values. What isn't
        // listed here, such as the board, stays as the asset has it; so do the enemies when
        // withEnemies is false.
        return stage with
        {
            RankScoreD = Score(row.RankScoreD),
            RankScoreC = Score(row.RankScoreC),
            RankScoreB = Score(row.RankScoreB),
            RankScoreA = Score(row.RankScoreA),
            RankScoreS = Score(row.RankScoreS),
            GainExp = row.CharacterExp,
            MoveCount = detail.MoveCount,
            RecommendPower = row.RecommendPower,
            BgmId = row.BgmId,
            Enemies = withEnemies ? StageEnemies.Of(detail) : stage.Enemies,
        };
    }

    /// <summary>
    /// A rank without a score text gets 0. A text that isn't a whole number throws.
    /// </summary>
    static long Score(string? text) => string.IsNullOrEmpty(text) ? 0 : long.Parse(text, CultureInfo.InvariantCulture);

    public static IStageMaster? GetMapStage(int stageId)
    {
        // Each country has its own table, divided by lap. A wrong lap searches the wrong list and
        // finds nothing, even if the row exists.
        var lap = GetLapNumber(stageId);
        IStageMaster? stage = GetCountry(stageId) switch
        {
            1 => Rows.Ingame.GetStageList(lap)?.Find(row => row.StageId == stageId),
            2 => Rows.IngameAmerica.GetStageAmericaList(lap)?.Find(row => row.StageId == stageId),
            3 => Rows.IngameHawaii.GetStageHawaiiList(lap)?.Find(row => row.StageId == stageId),
            4 => Rows.IngameRe.GetStageReList(lap)?.Find(row => row.StageId == stageId),
            _ => null,
        };
        if (stage is null) Log.Error($"stageEntity is null. stageId : {stageId}");
        return stage;
    }

    public static StageDetailEntity? GetStageDetail(string stageDetailId)
    {
        // Only one division is searched: "600123" / 100000 is 6, so division 6; "300123" gives 3,
        // which falls to division 2. An id that isn't a number throws.
        var detail = Rows.Ingame.GetStageDetailList(GetDivisionIndex(stageDetailId))?.Find(row => row.StageDetailId == stageDetailId);
        if (detail is null) Log.Error($"stageDetailEntity is null. stageDetailId : {stageDetailId}");
        return detail;
    }

    public static StageParameter LoadStageAsset(string assetFileName)
    {
        if (Assets.Load<StageParameterObject>($"Stage/{assetFileName}") is { } asset) return asset.Stage;
        Log.Error($"scriptableObject is null. assetFileName : {assetFileName}");
        return StageParameter.None;
    }

    /// <summary>Draws anew at every call.</summary>
    public static bool RollBoosterChance(IStageData? row)
    {
        if (row is null)
        {
            Log.Error("stageEntity is null.");
            return false;
        }
        // The chance is shared through BoosterProbabilityId, and a higher Weight wins more often.
        // A missing row counts as no booster.
        if (Rows.Ingame.BoosterProbabilityList?.Find(chance => chance.TargetId == row.BoosterProbabilityId) is { } booster)
            return Dice.Shared.Range(0, 100) < booster.Weight;
        Log.Error($"boosterChanceEntity is null. stageEntity.BoosterProbabilityId : {row.BoosterProbabilityId}");
        return false;
    }

    // A stage id is country × country_number + lap × stage_lap_number + number; the first country has no part of its own.

    /// <summary>1 Old Harbour, 2 Long Coast, 3 Warm Isles, 4 Second Lap.</summary>
    public static int GetCountry(int stageId) =>
        CommonConstants.GetInt("country_number", 0) is var factor and > 0 && stageId / factor is var country and > 1 ? country : 1;

    /// <summary>
    /// Returns 0 if either factor is missing or 0, which also avoids a division by zero.
    /// </summary>
    public static int GetLapNumber(int stageId)
    {
        var country = CommonConstants.GetInt("country_number", 0);
        var lap = CommonConstants.GetInt("stage_lap_number", 0);
        // Cuts off the country, then counts whole laps. If country_number were 100000 and
        // stage_lap_number 10000, stage 230015 would leave 30015 and so be in lap 3, and
        // GetCountry would give 2.
        return country == 0 || lap == 0 ? 0 : stageId % country / lap;
    }

    /// <summary>In which division of the details a detail id stands.</summary>
    public static int GetDivisionIndex(string stageDetailId) =>
        (int.Parse(stageDetailId, CultureInfo.InvariantCulture) / 100000) switch
        {
            1 => 1,
            var division and >= 6 and <= 11 => division,
            _ => 2,
        };
}
