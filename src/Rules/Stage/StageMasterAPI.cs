/*
 * Looks up the master rows of a stage and merges them with its board asset into one
 * StageParameter. A stage id is split into country and lap, which pick the table and the list of
 * the stage row. The row names a stage detail, and the detail names the asset. Each public Build
 * method ends in BuildFromStageRow, which returns StageParameter.None without a row or detail, so
 * callers get no null. Text that should be a number and isn't throws.
 */
using System.Globalization;
using Ostra.InGame.Define.Parameter;

namespace Ostra;

/// <summary>Turns the master rows of a stage and its board asset into the definition that is played.</summary>
public static class StageMasterAPI
{
    /// <summary>
    /// Runs before the first use of the class, so the reader is registered by the time
    /// LoadStageAsset asks for a StageParameterObject.
    /// </summary>
    static StageMasterAPI() => Assets.AddReader((_, data) => StageParameterObject.Read(data));

    static readonly MasterIndex<StageEntity, int> Stages = new(row => row.StageId);
    static readonly MasterIndex<StageAmericaEntity, int> StagesAmerica = new(row => row.StageId);
    static readonly MasterIndex<StageHawaiiEntity, int> StagesHawaii = new(row => row.StageId);
    static readonly MasterIndex<StageReEntity, int> StagesRe = new(row => row.StageId);
    static readonly MasterIndex<StageDetailEntity, string> Details = new(row => row.StageDetailId);

    static DataContainers Rows => DataContainers.Instance;

    public static StageParameter BuildMapStageParameter(int stageId, bool withEnemies) =>
        BuildFromStageRow(GetMapStage(stageId), withEnemies);

    public static StageParameter BuildTrainingStageParameter(int trainingStageDetailId) =>
        BuildFromStageRow(Rows.TrainingStage.TrainingStageDetailList?.Find(row => row.TrainingStageDetailId == trainingStageDetailId), true);

    public static StageParameter BuildSpecialStageParameter(int specialStageDetailId) =>
        BuildFromStageRow(Rows.TrainingStage.SpecialStageDetailList?.Find(row => row.SpecialStageDetailId == specialStageDetailId), true);

    /// <param name="assetFileName">Null for the asset that is given in the stage detail.</param>
    public static StageParameter BuildFromStageRow(IStageData? row, bool withEnemies, string? assetFileName = null)
    {
        if (row is null || GetStageDetail(row.StageDetailId) is not { } detail) return StageParameter.None;
        var stage = LoadStageAsset(assetFileName ?? detail.AssetFileName);
        // Copies the asset's definition and replaces only these values, so the loaded asset stays
        // as it was and the rest of the board comes from it.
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
    /// A missing or empty score counts as 0, while other text that isn't a whole number throws.
    /// </summary>
    static long Score(string? text) => string.IsNullOrEmpty(text) ? 0 : long.Parse(text, CultureInfo.InvariantCulture);

    public static IStageMaster? GetMapStage(int stageId)
    {
        var lap = GetLapNumber(stageId);
        IStageMaster? stage = GetCountry(stageId) switch
        {
            1 => Stages.Find(Rows.Ingame.GetStageList(lap), stageId),
            2 => StagesAmerica.Find(Rows.IngameAmerica.GetStageAmericaList(lap), stageId),
            3 => StagesHawaii.Find(Rows.IngameHawaii.GetStageHawaiiList(lap), stageId),
            4 => StagesRe.Find(Rows.IngameRe.GetStageReList(lap), stageId),
            _ => null,
        };
        if (stage is null) Log.Error($"stageEntity is null. stageId : {stageId}");
        return stage;
    }

    public static StageDetailEntity? GetStageDetail(string stageDetailId)
    {
        // The division must be known first, because only that one list is searched. Id 700012 is
        // looked up in list 7 and 100001 in list 1, but 300001 and 1200001 in list 2, which takes
        // the remaining divisions.
        var detail = Details.Find(Rows.Ingame.GetStageDetailList(GetDivisionIndex(stageDetailId)), stageDetailId);
        if (detail is null) Log.Error($"stageDetailEntity is null. stageDetailId : {stageDetailId}");
        return detail;
    }

    public static StageParameter LoadStageAsset(string assetFileName)
    {
        if (Assets.Load<StageParameterObject>($"Stage/{assetFileName}") is { } asset) return asset.Stage;
        Log.Error($"scriptableObject is null. assetFileName : {assetFileName}");
        return StageParameter.None;
    }

    public static IReadOnlyList<BoosterProbabilityEntity> GetBoosterProbabilities() => Rows.Ingame.BoosterProbabilityList.OrEmpty();

    /// <summary>Draws a new result at every call.</summary>
    public static bool RollBoosterChance(IStageData? row)
    {
        if (row is null)
        {
            Log.Error("stageEntity is null.");
            return false;
        }
        // Weight works as a percentage: 25 wins on a roll of 24 and loses on 25. Without a
        // matching row, nothing is rolled.
        if (Rows.Ingame.BoosterProbabilityList?.Find(chance => chance.TargetId == row.BoosterProbabilityId) is { } booster)
            return Dice.Effects.Range(0, 100) < booster.Weight;   // Dice.Shared is only for what a replay repeats
        Log.Error($"boosterChanceEntity is null. stageEntity.BoosterProbabilityId : {row.BoosterProbabilityId}");
        return false;
    }

    // A stage id is country × country_number + lap × stage_lap_number + number. In the first country, the first term is missing.

    /// <summary>1 Old Harbour, 2 Long Coast, 3 Warm Isles, 4 Second Lap.</summary>
    public static int GetCountry(int stageId)
    {
        // With a country_number of 10000, id 20305 gives 2. Id 305 gives 0, which Math.Max raises
        // to 1. A factor of 0 can't be divided by, so every id then counts as country 1.
        var factor = CommonConstants.GetInt("country_number", 0);
        return factor > 0 ? Math.Max(1, stageId / factor) : 1;
    }

    public static int GetLapNumber(int stageId)
    {
        var country = CommonConstants.GetInt("country_number", 0);
        var lap = CommonConstants.GetInt("stage_lap_number", 0);
        // The remainder drops the country term, then the division drops the stage's number: with
        // 10000 and 100, id 20305 becomes 305 and then lap 3. If either constant is 0, nothing is
        // divided and the lap is 0.
        return country == 0 || lap == 0 ? 0 : stageId % country / lap;
    }

    /// <summary>Returns the number of the table that contains the stage detail. The details are spread over several tables.</summary>
    public static int GetDivisionIndex(string stageDetailId) =>
        (int.Parse(stageDetailId, CultureInfo.InvariantCulture) / 100000) switch
        {
            1 => 1,
            var division and >= 6 and <= 11 => division,
            _ => 2,
        };
}
