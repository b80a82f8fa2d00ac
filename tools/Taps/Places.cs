namespace Ostra.Taps;

/// <summary>Where taps alone come too seldom.</summary>
static class Places
{
    static readonly Action[] All =
    [
        () => SceneNavigator.ChangeScene(new MapSceneContext()),
        () => SceneNavigator.OpenSubScene(new CharacterDetailSceneContext(1)),
        () => SceneNavigator.ChangeScene(new CharacterLevelUpgradeSceneContext(1)),
        () => SceneNavigator.ChangeScene(new CharacterAwakeningTopSceneContext(1)),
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
    ];

    public static void GoToOne(Random random)
    {
        // Battles are half of the game.
        if (random.Next(3) > 0) All[random.Next(All.Length)]();
        else SceneNavigator.ChangeScene(new InGameSceneContext(Battle(random), "1-1"));
    }

    /// <summary>On a road, or one of those that end otherwise.</summary>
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
