namespace Ostra.Taps;

/// <summary>Goes to places that random taps reach too rarely.</summary>
static class Places
{
    static readonly Action[] All =
    [
        () => SceneNavigator.ChangeScene(new MapSceneContext()),
        () => SceneNavigator.OpenSubScene(new CharacterDetailSceneContext(1)),
        () => SceneNavigator.ChangeScene(new CharacterLevelUpgradeSceneContext(1)),
        () => SceneNavigator.ChangeScene(new CharacterLimitBreakUpgradeSceneContext(1)),
        () => SceneNavigator.ChangeScene(new CharacterSkillUpgradeSceneContext(1)),
        () => SceneNavigator.ChangeScene(new CharacterAwakeningTopSceneContext(1)),
        () => SceneNavigator.OpenSubScene(new SupportCardDetailSceneContext(1)),
        () => SceneNavigator.ChangeScene(new SupportCardLevelUpgradeSceneContext(1)),
        () => SceneNavigator.ChangeScene(new SkillDeckSceneContext()),
        () => SceneNavigator.ChangeScene(new MiniMergeInGameSceneContext(2)),
        () => SceneNavigator.ChangeScene(new MiniNutsInGameSceneContext(1)),
        () => SceneNavigator.ChangeScene(new MiniGameTopSceneContext()),
        () => SceneNavigator.ChangeScene(new LotteryTopSceneContext()),
        () => SceneNavigator.ChangeScene(new ScratchTopSceneContext()),
        () => SceneNavigator.ChangeScene(new SpecialPageSceneContext()),
        () => SceneNavigator.ChangeScene(new CollectingSceneContext()),
        () => SceneNavigator.ChangeScene(new FriendMenuSceneContext()),
        () => SceneNavigator.OpenSubScene(new UserProfileSceneContext()),
        () => SceneNavigator.ChangeScene(new HideoutSceneContext()),
        () => SceneNavigator.OpenSubScene(new HideoutTravelSceneContext(false, null)),
        () => SceneNavigator.ChangeScene(new EventPassSceneContext()),
        () => SceneNavigator.ChangeScene(new GamePassTopSceneContext(GamePassType.None)),
        () => SceneNavigator.ChangeScene(new TrainingStageSceneContext(false)),
        () => SceneNavigator.ChangeScene(new FesGachaTopSceneContext()),
        () => SceneNavigator.OpenDeepLink(SceneNames.MarathonEventMap),
        () => SceneNavigator.OpenDeepLink(SceneNames.RaidEventTop),
        () => SceneNavigator.OpenDeepLink(SceneNames.IdleEventTop),
        DrawFromCrates,
        FightBoss,
        FightBoss,
    ];

    public static void GoToOne(Random random)
    {
        // Battles are half of the game.
        if (random.Next(3) > 0) All[random.Next(All.Length)]();
        else SceneNavigator.ChangeScene(new InGameSceneContext(Battle(random), "1-1"));
    }

    static void DrawFromCrates()
    {
        if (MarathonMasterAPI.GetOpenMarathonEntities().FirstOrDefault()?.MarathonId is { } run)
            SceneNavigator.ChangeScene(new MarathonGachaTopSceneContext(MarathonMasterAPI.GetBoxGachaId(run), run));
        else if (RaidMasterAPI.GetCurrentRaidBase() is { } raid) SceneNavigator.ChangeScene(new RaidGachaTopSceneContext(raid.BoxGachaId, raid.RaidId));
    }

    static void FightBoss()
    {
        if (RaidMasterAPI.GetCurrentRaidBase()?.RaidId is not { } raid || RaidStageMasterAPI.GetFirstStageOfRaid(raid) is not { } stage) return;
        RaidAPI.GetOrCreate(raid);
        RaidStageAPI.InitializeStages(raid);
        RaidDeckAPI.InitializeDecks();
        var couriers = new Queue<int>(CharacterAPI.GetAll().Select(courier => courier.UniqId));
        foreach (var leader in RaidDeckAPI.GetAll().Where(place => place.DeckSlotNumber == 1).ToArray())
            RecordStore.Instance.Change(leader, place => place.CharacterSlot = couriers.TryDequeue(out var courier) ? courier : 0);
        if (RaidDeckAPI.AllDecksHaveCharacter()) SceneNavigator.ChangeScene(new RaidInGameSceneContext(stage.RaidStageId));
    }

    /// <summary>Returns a normal stage, or sometimes one of a kind with its own ending.</summary>
    static StageKey Battle(Random random)
    {
        var stages = DataContainers.Instance.Ingame.GetStageList(1)!;
        return random.Next(8) switch
        {
            0 => new(StageType.Training, 210001),
            1 => new(StageType.Special, 301002),
            2 => new(StageType.Marathon, 110, EventId: 1, Level: 1),
            3 => new(StageType.Idle, 40, EventId: 1, Level: 1),
            _ => new(StageType.Normal, stages[random.Next(stages.Count)].StageId),
        };
    }
}
