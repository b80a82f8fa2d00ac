namespace Ostra.OutGame.Character;

public sealed class CharacterSkillUpgradeSceneStarter : UpgradeSceneStarter<CharacterSkillUpgradeSceneContext>
{
    protected override TutorialType Tutorial => TutorialType.CharaSkillUp;
    protected override int SelectedUniqId => Context.SelectCharacterUniqId;
    protected override CharacterSkillUpgradeSceneContext CreateDefaultContext() => new(0);
}
