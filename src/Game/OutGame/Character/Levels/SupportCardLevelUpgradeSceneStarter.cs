using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class SupportCardLevelUpgradeSceneStarter : UpgradeSceneStarter<SupportCardLevelUpgradeSceneContext>
{
    protected override TutorialType Tutorial => TutorialType.SupportCardLevelUp;
    /// <summary>Whoever doesn't come for a certain keepsake goes on with the one raised last.</summary>
    protected override int SelectedUniqId =>
        Context.SupportCardUniqId > 0 ? Context.SupportCardUniqId : SupportCardUpgradeStore.Instance.SelectSupportCardUniqId;
    protected override SupportCardLevelUpgradeSceneContext CreateDefaultContext() => new(0);

    protected override void OnLaunch()
    {
        SupportCardListStore.Instance.Initialize(SelectedUniqId);
        base.OnLaunch();
    }
}
