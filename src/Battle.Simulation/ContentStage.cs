using System.Globalization;

namespace Ostra.InGame.Simulation;

/// <summary>A stage of the content, and the team that a player has when they reach it.</summary>
public sealed record ContentStage(int Id, StageParameter Parameter, double ExpectedPower, int TeamSize)
{
    const int FullTeam = 6;

    /// <summary>Whether to play with the weakest team that the first free draws can give.</summary>
    public static bool UsesWeakestTeam { get; set; }

    /// <summary>Returns all stages except those of events.</summary>
    public static List<ContentStage> All()
    {
        var rows = DataContainers.Instance.TrainingStage;
        var roads = RoadIds().Select(id => Of(StageType.Normal, id));
        var training = rows.TrainingStageDetailList!.Select(row => Of(StageType.Training, row.TrainingStageDetailId));
        // The same battles come back each year.
        var special = from row in rows.SpecialStageDetailList!.DistinctBy(row => row.StageDetailId)
                      where row.StageDetailId != "0"
                      select Of(StageType.Special, row.SpecialStageDetailId) with { Id = int.Parse(row.StageDetailId, CultureInfo.InvariantCulture) };
        return [.. roads, .. training, .. special];
    }

    static IEnumerable<int> RoadIds()
    {
        var rows = DataContainers.Instance;
        int[] laps = [1, 2];
        return
        [
            .. laps.SelectMany(lap => rows.Ingame.GetStageList(lap) ?? []).Select(row => row.StageId),
            .. laps.SelectMany(lap => rows.IngameAmerica.GetStageAmericaList(lap) ?? []).Select(row => row.StageId),
            .. (rows.IngameHawaii.GetStageHawaiiList(1) ?? []).Select(row => row.StageId),
            .. (rows.IngameRe.GetStageReList(1) ?? []).Select(row => row.StageId),
        ];
    }

    /// <summary>Returns the roads and bosses of town runs and night rides. They come back each season.</summary>
    public static IEnumerable<ContentStage> OfEvents()
    {
        var rows = DataContainers.Instance;
        var run = rows.Marathon.MarathonStageList!.DistinctBy(row => row.StageDetailId)
            .Select(row => (row.StageDetailId, Key: new StageKey(StageType.Marathon, row.MarathonStageId, row.MarathonId, row.StageLevel)));
        var ride = rows.Idle.IdleBattleStageNormalList!.Concat<IIdleBattleStageData>(rows.Idle.IdleBattleStageLimitedList!).DistinctBy(row => row.StageDetailId)
            .Select(row => (row.StageDetailId, Key: new StageKey(StageType.Idle, row.StageId, Level: row.StageLevel)));
        return from stage in run.Concat(ride)
               let parameter = StageKind.Of(stage.Key.Type).BuildParameter(stage.Key)
               select new ContentStage(int.Parse(stage.StageDetailId, CultureInfo.InvariantCulture), parameter, parameter.RecommendPower, FullTeam);
    }

    static ContentStage Of(StageType type, int id)
    {
        var parameter = StageKind.Of(type).BuildParameter(new(type, id));
        var power = type == StageType.Normal ? PowerOnRoad(id) : parameter.RecommendPower;
        var isFirstLesson = id is > 1000 and < 1004;
        return new(id, parameter, power, isFirstLesson ? 1 : FullTeam);
    }

    // See balance.md: 744 in the lessons, 2,900 after the first recruits, 4,400 on road 12, 5,300 on road 36.
    static double PowerOnRoad(int id)
    {
        // The Long Coast begins with Old Harbour's second lap, the Warm Isles with that of the Long Coast; the Second Lap follows them.
        var (lap, road) = Math.DivRem(id % 1_000_000, 1000);
        road = 40 * (lap - 1) + (id / 1_000_000) switch { 2 => 40, 3 => 60, 4 => 80, _ => 0 } + (road > 900 ? road % 100 * 10 : road);
        return road switch { > 40 => 5450 + (road - 40) * 153, < 4 => 744, < 12 => 2900 + (road - 4) * 187.5, _ => 4400 + (road - 12) * 37.5 };
    }

    /// <summary>Plays a whole battle. Returns null if it is lost.</summary>
    public (int Moves, long Score)? Play(int seed, double power, int moves)
    {
        // Not the stage's own id: the first play of a tutorial stage would be scripted.
        var key = new StageKey(StageType.Normal, 900_000 + Id % 100_000);
        using var battle = new ScreenlessBattle(() =>
            StageSetupBuilder.Build(Parameter with { MoveCount = moves }, key, "100000", "", [Team.OfPower(power, Recruits(seed))]), seed);
        var player = new CarefulPlayer(seed, attention: 0.4);
        while (battle.End == BattleEnd.Running) battle.Play(player.Choose(battle.Board));
        return battle.End == BattleEnd.Cleared ? (battle.Board.MoveBonusStartTurn, ScoreModel.Instance.Score.CurrentValue) : null;
    }

    /// <summary>
    /// Returns Tamsin and the couriers of the first free draws: in every second
    /// team one of three stars, then two of two stars, and the rest of one star.
    /// </summary>
    List<int> Recruits(int seed)
    {
        var random = new Random(seed);
        var couriers = DataContainers.Instance.Outgame.PlayableCharacterList!.Where(row => row.UniqId <= 15).ToList();
        var team = new List<int> { couriers[0].UniqId };
        if (TeamSize == 1) return team;
        if (!UsesWeakestTeam) Add(3, random.Next(2));
        Add(2, UsesWeakestTeam ? 1 : 2);
        Add(1, TeamSize - team.Count);
        return team;

        void Add(int rarity, int count)
        {
            var others = couriers.Skip(1).Where(row => row.Rarity == rarity);
            team.AddRange(others.OrderBy(_ => random.Next()).Take(count).Select(row => row.UniqId));
        }
    }
}
