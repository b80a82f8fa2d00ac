namespace Ostra;

/// <summary>The player's progress on the stages of the home map. Clearing a stage for the first time unlocks the next one.</summary>
public static class StageAPI
{
    public static IReadOnlyList<PlayerStageRecord> GetFirstLapStages() => Player.GetPlayerStageList(1) ?? [];

    /// <summary>Adds the first stage to a new game.</summary>
    public static void InitializeFirstStage()
    {
        if (GetFirstLapStages().Count > 0) return;
        Store.Add(new PlayerStageRecord
        {
            DivisionIndex = 1, MapId = 101, StageId = 1001, NodeType = (int)NodeKind.Normal, StageState = (int)StageState.UnLock,
            CountryId = (int)CountryType.Japan,
        });
    }

    public static List<IPlayerStageRecord> GetStages(int lap, CountryType country) => country switch
    {
        CountryType.Japan => Player.GetPlayerStageList(lap)?.ToList<IPlayerStageRecord>(),
        CountryType.America => Player.GetPlayerStageAmericaList(lap)?.ToList<IPlayerStageRecord>(),
        CountryType.Hawaii => Player.GetPlayerStageHawaiiList(lap)?.ToList<IPlayerStageRecord>(),
        CountryType.Re => Player.GetPlayerStageReList(lap)?.ToList<IPlayerStageRecord>(),
        _ => null,
    } ?? [];

    public static List<IPlayerStageRecord> GetStagesOfStageLap(int stageId) =>
        GetStages(MapMasterAPI.LapOfStageId(stageId), MapMasterAPI.CountryOfId(stageId));
    public static IPlayerStageRecord? GetStage(int stageId) => GetStagesOfStageLap(stageId).Find(stage => stage.StageId == stageId);
    public static bool IsStageCleared(int stageId) => GetStage(stageId) is { ClearCount: > 0 };

    /// <summary>Whether the player has cleared all normal and boss stages that are unlocked in this lap.</summary>
    public static bool IsLapCleared(int lap, CountryType country) => GetStages(lap, country)
        .TrueForAll(stage => stage.ClearCount > 0 || (NodeKind)stage.NodeType is not (NodeKind.Normal or NodeKind.Boss));

    public static List<CountryType> GetCountriesWithRoadsLeft() => MapMasterAPI.GetOpenCountries()
        .FindAll(country => MapAPI.GetLapsWithMaps(country).Exists(lap => !IsLapCleared(lap, country)));

    /// <summary>Whether the first boss hasn't been beaten yet. Until then, most offers aren't advertised.</summary>
    public static bool IsBeginner => !IsStageCleared(CommonConstants.GetInt("first_area_boss_stage_id"));

    public static bool CanImproveRank(int stageId, int rank) => GetStage(stageId) is { ClearCount: not 0 } stage && stage.ClearRank < rank;

    public static IPlayerStageRecord? NewStageRecord(CountryType country) => country switch
    {
        CountryType.Japan => new PlayerStageRecord(),
        CountryType.America => new PlayerStageAmericaRecord(),
        CountryType.Hawaii => new PlayerStageHawaiiRecord(),
        CountryType.Re => new PlayerStageReRecord(),
        _ => null,
    };

    public static void SaveStages(IReadOnlyList<IPlayerStageRecord> stages, CountryType country)
    {
        switch (country)
        {
            case CountryType.Japan: Store.SaveList(stages.OfType<PlayerStageRecord>().ToList()); break;
            case CountryType.America: Store.SaveList(stages.OfType<PlayerStageAmericaRecord>().ToList()); break;
            case CountryType.Hawaii: Store.SaveList(stages.OfType<PlayerStageHawaiiRecord>().ToList()); break;
            case CountryType.Re: Store.SaveList(stages.OfType<PlayerStageReRecord>().ToList()); break;
        }
    }

    // Opening

    /// <summary>Unlocks a stage. Returns false if it was unlocked already, or isn't available.</summary>
    public static bool AddStage(int stageId)
    {
        var lap = MapMasterAPI.LapOfStageId(stageId);
        var country = MapMasterAPI.CountryOfId(stageId);
        var stages = GetStages(lap, country);
        if (stages.Exists(stage => stage.StageId == stageId)) return false;
        if (MapMasterAPI.GetStage(stageId) is not { } node || NewStageRecord(country) is not { } added) return false;
        added.Id = stages.Select(stage => stage.Id).DefaultIfEmpty().Max() + 1;
        added.DivisionIndex = lap;
        added.MapId = node.MapId;
        added.StageId = stageId;
        added.NodeType = node.NodeType;
        added.StageState = (int)StageState.UnLock;
        added.CountryId = (int)country;
        SaveStages([added], country);
        Report($"{stageId},{node.NodeType},Add Player Stage {country}");
        return true;
    }

    public static bool UnlockStage(int stageId)
    {
        var isNew = false;
        Store.InTransaction(() =>
        {
            isNew = AddStage(stageId);
            MapAPI.RecordMapReached(stageId);
        });
        return isNew;
    }

    public static bool UnlockNextStage(int stageId)
    {
        var next = stageId + 1;
        if (MapMasterAPI.GetStage(next) is not { } node)
        {
            Report($"{next},nextStageNode is null");
            return false;
        }
        if ((NodeKind)node.NodeType is NodeKind.Normal or NodeKind.Boss) return UnlockStage(next);
        Report($"{next},{node.NodeType}");
        return false;
    }

    public static bool UnlockNextMap(int mapId)
    {
        if (MapMasterAPI.GetFirstStageOfMap(mapId + 1) is { } node) return UnlockStage(node.StageId);
        Report($"{mapId + 1},UnlockNextMap,nextMapNodeData is null");
        return false;
    }

    public static bool UnlockNextLap(int mapId, CountryType country)
    {
        var target = CommonConstants.GetInt("map_lap_number") * (MapMasterAPI.LapOfMapId(mapId) + 1) + 1;
        if (country != CountryType.Japan) target += (int)country * CommonConstants.GetInt("country_number");
        if (MapMasterAPI.GetFirstStageOfMap(target) is { } node) return UnlockStage(node.StageId);
        Report($"{target},nextLapMapNodeData is null");
        return false;
    }

    /// <summary>A map's secret stage opens when all its others were cleared with rank S.</summary>
    public static bool TryUnlockSecretStage(int mapId)
    {
        var nodes = MapMasterAPI.GetStagesOfMap(mapId);
        if (nodes.FirstOrDefault(node => node.NodeType == (int)NodeKind.Secret) is not { } secret) return false;
        var stages = GetStagesOfStageLap(secret.StageId);
        if (stages.Exists(stage => stage.StageId == secret.StageId)) return false;
        var others = nodes.Where(node => (NodeKind)node.NodeType is not (NodeKind.Secret or NodeKind.NextMap));
        return others.All(HasRankS) && AddStage(secret.StageId);

        bool HasRankS(IMapNodeData node) => stages.Exists(stage => stage.StageId == node.StageId && stage.ClearRank == (int)InGame.ScoreRank.S);
    }

    // Results

    public static void ClearStage(int stageId, int rank, int score) => Store.InTransaction(() =>
    {
        if (!IsStageCleared(stageId) && MapMasterAPI.GetStage(stageId) is { } node)
        {
            if (node.NodeType == (int)NodeKind.Normal) UnlockNextStage(stageId);
            else if (node.NodeType == (int)NodeKind.Boss && !UnlockNextMap(node.MapId))
                UnlockNextLap(node.MapId, (CountryType)node.CountryId);
        }
        UpdateStage(stageId, StageState.Clear, rank, score);
    });

    /// <summary>Saves a result; rank and score never go down. If the stage is still locked, unlocks it and ignores the result.</summary>
    public static void UpdateStage(int stageId, StageState state, int rank, int score) => Store.InTransaction(() =>
    {
        if (GetStage(stageId) is not { } stage)
        {
            AddStage(stageId);
            return;
        }
        stage.StageState = (int)state;
        stage.ClearRank = Math.Max(stage.ClearRank, rank);
        stage.Score = Math.Max(stage.Score, score);
        if (state == StageState.Clear) stage.ClearCount++;
        if (rank == (int)InGame.ScoreRank.S) stage.IsReceiveSRankReward = true;
        // Save the changed row before anything else can fail: a failed transaction only restores rows in memory that were saved in it.
        SaveStages([stage], MapMasterAPI.CountryOfId(stageId));
        if (state == StageState.Clear) StatusAPI.IncrementStageClearCount();
    });

    public static bool IsMapBossCleared(int mapId) => IsBossCleared(MapMasterAPI.GetStagesOfMap(mapId));
    public static bool IsCountryFirstBossCleared(CountryType country) => IsBossCleared(MapMasterAPI.GetStages(1, country));

    static bool IsBossCleared(IEnumerable<IMapNodeData> nodes) =>
        nodes.FirstOrDefault(node => node.NodeType == (int)NodeKind.Boss) is { } boss && IsStageCleared(boss.StageId);

    static void Report(string text) => ActionLog.Send(ActionLogType.StageClear, text);
}
