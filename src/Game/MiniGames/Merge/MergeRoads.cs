namespace Ostra.Merge.InGame;

/// <summary>From the crate, and to a fresh one.</summary>
static class MergeRoads
{
    public static void ToTop(int miniGameId) => SceneNavigator.ChangeScene(new MiniInGameTopSceneContext(miniGameId));
    public static void ToPlay(int miniGameId) =>
        SceneNavigator.ChangeScene(new MiniMergeInGameSceneContext(miniGameId));
}
