namespace Ostra.Taps;

/// <summary>Where taps alone come too seldom.</summary>
static class Places
{
    static readonly Action<string>[] All =
    [
        from => SceneNavigator.ChangeScene(new MapSceneContext(from, 0, false, false, null)),
        from => SceneNavigator.OpenSubScene(new CharacterDetailSceneContext(from, 1)),
        from => SceneNavigator.ChangeScene(new CharacterLevelUpgradeSceneContext(from, 1)),
        from => SceneNavigator.ChangeScene(new CharacterAwakeningTopSceneContext(from, 1)),
        from => SceneNavigator.ChangeScene(new SkillDeckSceneContext(from)),
        from => SceneNavigator.ChangeScene(new MiniMergeInGameSceneContext(from, 2)),
        from => SceneNavigator.ChangeScene(new MiniNutsInGameSceneContext(from, 1)),
        from => SceneNavigator.ChangeScene(new MiniGameTopSceneContext(from)),
        from => SceneNavigator.ChangeScene(new LotteryTopSceneContext(from)),
        from => SceneNavigator.ChangeScene(new ScratchTopSceneContext(from)),
        from => SceneNavigator.ChangeScene(new SpecialPageSceneContext(from)),
        from => SceneNavigator.ChangeScene(new CollectingSceneContext(from)),
        from => SceneNavigator.ChangeScene(new FriendMenuSceneContext(from)),
        from => SceneNavigator.OpenSubScene(new UserProfileSceneContext(from)),
        from => SceneNavigator.ChangeScene(new HideoutSceneContext(from)),
        from => SceneNavigator.OpenSubScene(new HideoutTravelSceneContext(from, false, null)),
        from => SceneNavigator.ChangeScene(new EventPassSceneContext(from)),
        from => SceneNavigator.ChangeScene(new GamePassTopSceneContext(GamePassType.None, from)),
        from => SceneNavigator.ChangeScene(new TrainingStageSceneContext(from, false)),
        from => SceneNavigator.ChangeScene(new FesGachaTopSceneContext(from)),
        from => SceneNavigator.OpenDeepLink(SceneNames.MarathonEventMap, from, ""),
        from => SceneNavigator.OpenDeepLink(SceneNames.RaidEventTop, from, ""),
        from => SceneNavigator.OpenDeepLink(SceneNames.IdleEventTop, from, ""),
    ];

    public static void GoToOne(Random random)
    {
        var from = Scenes.Active.Name;
        // Battles are half of the game.
        if (random.Next(3) > 0) All[random.Next(All.Length)](from);
        else
        {
            var stages = DataContainers.Instance.Ingame.GetStageList(1)!;
            SceneNavigator.ChangeScene(new InGameSceneContext(from, new StageKey(StageType.Normal, stages[random.Next(stages.Count)].StageId), "1-1"));
        }
    }
}
