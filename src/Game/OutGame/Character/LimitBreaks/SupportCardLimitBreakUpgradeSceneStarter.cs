namespace Ostra.OutGame.Character;

public sealed class SupportCardLimitBreakUpgradeSceneStarter : UpgradeSceneStarter<SupportCardLimitBreakUpgradeSceneContext>
{
    protected override TutorialType Tutorial => TutorialType.SupportCardLimitBreak;
    protected override int SelectedUniqId => 0;
    protected override SupportCardLimitBreakUpgradeSceneContext CreateDefaultContext() => new();
}
