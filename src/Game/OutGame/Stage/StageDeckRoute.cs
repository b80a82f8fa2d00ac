namespace Ostra.OutGame.Stage;

/// <summary>From the details of a stage to the screen where its deck is put together.</summary>
public static class StageDeckRoute
{
    /// <param name="stage">Opens again when the player comes back.</param>
    public static void Edit(int deckId, IReadOnlyList<LimitDetailEntity> conditions, StageDeckArgumentDto? stage) =>
        SceneNavigator.ChangeScene(new DeckSceneContext(deckId, conditions, stage, ""));
}
