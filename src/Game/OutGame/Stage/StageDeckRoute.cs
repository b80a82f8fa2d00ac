namespace Ostra.OutGame.Stage;

/// <summary>Opens the deck editor, from the details of a stage or the popup with the team's rank.</summary>
public static class StageDeckRoute
{
    /// <param name="stage">The stage whose details open again when the player comes back, or null.</param>
    public static void Edit(int deckId, IReadOnlyList<LimitDetailEntity> conditions, StageDeckArgumentDto? stage) =>
        SceneNavigator.ChangeScene(new DeckSceneContext(deckId, conditions, stage, ""));
}
