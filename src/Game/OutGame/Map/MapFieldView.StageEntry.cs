using Ostra.OutGame.Stage;
using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.Map;

/// <summary>From a spot into its stage.</summary>
partial class MapFieldView
{
    protected virtual void ShowStageDetailPopup(MapStageDetail detail)
    {
        var node = detail.Node;
        var popup = OpenDetails(detail, isTutorial: false);
        var isEntering = false;
        popup.YesButtonInput.OnClickDefendChattering.Where(_ => !isEntering).Subscribe(_ => popup.Node.Run(async () =>
        {
            isEntering = true;
            isEntering = await EnterStage(node);
        })).AddTo(popup);
    }

    protected static StageDetailPopup OpenDetails(MapStageDetail detail, bool isTutorial)
    {
        var node = detail.Node;
        var header = new StageDetailHeaderDto(node.StageId, node.Label, node.Score, node.NodeType == NodeKind.Boss, node.ClearRank, node.StageDetailId,
            detail.Skippable && !isTutorial, detail.SkipTickets);
        var popup = AppServices.PopupProvider.Provide<StageDetailPopup>();
        popup.Setup(detail.Stage, header, detail.Title, detail.Stamina, detail.Rewards, isTutorial);
        return popup;
    }

    /// <returns>Whether the stage begins; otherwise the player may try again.</returns>
    static async Task<bool> EnterStage(MapNode node)
    {
        if (!await StageGate.IsOpenAsync("map-field-view-error-popup-update-master-fail", "map-field-view-error-popup-need-master-update")) return false;
        if (StaminaStore.Instance.Stamina.CurrentValue < 1)
        {
            EventBus.Instance.Publish(new RequestStaminaRecoveryAction(StaminaRecoveryOrigin.StageDetail, node.StageId));
            return false;
        }
        EventBus.Instance.Publish(new UseStaminaAction(1, node.StageId));
        EventBus.Instance.Publish(new RecordStageStartAction(node.StageId));
        StartStage(SceneNames.OutGameMap, node);
        return true;
    }

    protected static void StartStage(string source, MapNode node) => SceneNavigator.ChangeScene(new InGameSceneContext(source, new StageKey(StageType.Normal, node.StageId), node.Label));

    static void ShowEnemyStatusPopup(StageEnemyDto enemy) => AppServices.PopupProvider.Provide<EnemyStatusPopup>().Setup(enemy);
    static void ShowBonusStagePopup(BonusStageDto stage) => AppServices.PopupProvider.Provide<BonusStagePopup>().Setup(stage);
    static void ShowCountryUnlockPopup(CountryType country) => AppServices.PopupProvider.Provide<CountryUnlockPopup>().Setup(country);
}
