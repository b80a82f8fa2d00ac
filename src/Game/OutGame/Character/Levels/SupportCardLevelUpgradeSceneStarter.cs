using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class SupportCardLevelUpgradeSceneStarter : UpgradeSceneStarter<SupportCardLevelUpgradeSceneContext>
{
    protected override TutorialType Tutorial => TutorialType.SupportCardLevelUp;
    /// <summary>The keepsake named by the context, otherwise the one that was selected last.</summary>
    protected override int SelectedUniqId =>
        Context.SupportCardUniqId > 0 ? Context.SupportCardUniqId : SupportCardUpgradeStore.Instance.SelectSupportCardUniqId;
    protected override SupportCardLevelUpgradeSceneContext CreateDefaultContext() => new(0);

    protected override void OnLaunch()
    {
        SupportCardListStore.Instance.Initialize(SelectedUniqId);
        base.OnLaunch();
    }
}
