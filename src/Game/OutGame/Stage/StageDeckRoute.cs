namespace Ostra.OutGame.Stage;

/// <summary>From the details of a stage to the screen where its deck is put together.</summary>
public static class StageDeckRoute
{
    /// <param name="stage">Opens again when the player comes back.</param>
    public static void Edit(string source, int deckId, IReadOnlyList<LimitDetailEntity> conditions, StageDeckArgumentDto? stage) =>
        SceneNavigator.ChangeScene(new DeckSceneContext(source, deckId, conditions, stage, ""));
}
