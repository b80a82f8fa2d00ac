namespace Ostra.Merge.InGame;

/// <summary>Leaves the merge game, or starts a new one.</summary>
static class MergeNavigation
{
    public static void ToTop(int miniGameId) => SceneNavigator.ChangeScene(new MiniInGameTopSceneContext(miniGameId));
    public static void ToPlay(int miniGameId) =>
        SceneNavigator.ChangeScene(new MiniMergeInGameSceneContext(miniGameId));
}
