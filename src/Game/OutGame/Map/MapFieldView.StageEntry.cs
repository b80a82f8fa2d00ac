using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>This part: from a tap on a stage to its start.</summary>
partial class MapFieldView
{
    protected virtual void ShowStageDetailPopup(MapStageDetail detail)
    {
        var node = detail.Node;
        OpenDetails(detail, isTutorial: false).YesButton.LeadsInto(() => StageGate.EnterAsync(node.Key, node.Label));
    }

    protected static StageDetailPopup OpenDetails(MapStageDetail detail, bool isTutorial)
    {
        var node = detail.Node;
        var header = new StageDetailHeaderDto(node.StageId, node.Label, node.Score, node.NodeType == NodeKind.Boss, node.ClearRank,
            node.StageDetailId, detail.Skippable && !isTutorial, detail.SkipTickets);
        var popup = AppServices.PopupProvider.Provide<StageDetailPopup>();
        popup.Setup(detail.Stage, header, detail.Title, detail.Stamina, detail.Rewards, isTutorial);
        return popup;
    }

    protected static void StartStage(MapNode node) =>
        SceneNavigator.ChangeScene(new InGameSceneContext(node.Key, node.Label));

    static void ShowEnemyStatusPopup(StageEnemyDto enemy) => AppServices.PopupProvider.Provide<EnemyStatusPopup>().Setup(enemy);
    static void ShowBonusStagePopup(BonusStageDto stage) => AppServices.PopupProvider.Provide<BonusStagePopup>().Setup(stage);
    static void ShowCountryUnlockPopup(CountryType country) => AppServices.PopupProvider.Provide<CountryUnlockPopup>().Setup(country);
}
