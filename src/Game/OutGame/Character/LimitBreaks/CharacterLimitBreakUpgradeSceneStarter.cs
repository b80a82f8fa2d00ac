namespace Ostra.OutGame.Character;

public sealed class CharacterLimitBreakUpgradeSceneStarter : UpgradeSceneStarter<CharacterLimitBreakUpgradeSceneContext>
{
    protected override TutorialType Tutorial => TutorialType.CharaLimitBreak;
    protected override int SelectedUniqId => Context.SelectCharacterUniqId;
    protected override CharacterLimitBreakUpgradeSceneContext CreateDefaultContext() => new(0);
}
