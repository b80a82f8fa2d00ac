/*
 * Starts the courier level-up screen with its tutorial. A context id of 0 or less falls back to
 * the leader, and without a leader the selection is 0.
 */
namespace Ostra.OutGame.Character;

public sealed class CharacterLevelUpgradeSceneStarter : UpgradeSceneStarter<CharacterLevelUpgradeSceneContext>
{
    protected override TutorialType Tutorial => TutorialType.CharaLevelUp;

    /// <summary>The courier named by the context, otherwise the team's leader.</summary>
    protected override int SelectedUniqId =>
        Context.SelectCharacterUniqId > 0 ? Context.SelectCharacterUniqId : DeckAPI.GetCurrentLeader()?.ChracterSlot ?? 0;
    protected override CharacterLevelUpgradeSceneContext CreateDefaultContext() => new(0);
}
