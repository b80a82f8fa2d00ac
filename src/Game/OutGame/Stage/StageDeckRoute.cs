namespace Ostra.OutGame.Stage;

/// <summary>Leads from the details of a stage to the deck editor.</summary>
public static class StageDeckRoute
{
    /// <param name="stage">The stage whose details open again when the player comes back.</param>
    public static void Edit(int deckId, IReadOnlyList<LimitDetailEntity> conditions, StageDeckArgumentDto? stage) =>
        SceneNavigator.ChangeScene(new DeckSceneContext(deckId, conditions, stage, ""));
}
