namespace Ostra.OutGame.Character;

public sealed class SupportCardLimitBreakUpgradeSceneStarter : UpgradeSceneStarter<SupportCardLimitBreakUpgradeSceneContext>
{
    protected override TutorialType Tutorial => TutorialType.SupportCardLimitBreak;
    protected override int SelectedUniqId => Context.SupportCardUniqId;
    protected override SupportCardLimitBreakUpgradeSceneContext CreateDefaultContext() => new();
}
