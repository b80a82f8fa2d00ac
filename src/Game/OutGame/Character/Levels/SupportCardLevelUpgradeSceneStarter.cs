using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class SupportCardLevelUpgradeSceneStarter : UpgradeSceneStarter<SupportCardLevelUpgradeSceneContext>
{
    protected override TutorialType Tutorial => TutorialType.SupportCardLevelUp;
    protected override int SelectedUniqId => Context.SupportCardUniqId;
    protected override SupportCardLevelUpgradeSceneContext CreateDefaultContext() => new(SceneNames.OutGameSupportCardLevelUpgrade, 0);

    protected override void SetUpStores()
    {
        SetUpKeepsakes(SelectedUniqId);
        SupportCardUpgradeStore.Instance.LevelUpgradeRegisterAction();
    }
}
