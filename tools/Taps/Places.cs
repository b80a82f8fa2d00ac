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
        else
        {
            var stages = DataContainers.Instance.Ingame.GetStageList(1)!;
            SceneNavigator.ChangeScene(new InGameSceneContext(new StageKey(StageType.Normal, stages[random.Next(stages.Count)].StageId), "1-1"));
        }
    }
}
