using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>The way into a battle of the Big Job: from its home, and for another try.</summary>
public static class RaidEntrance
{
    /// <summary>Who can't go in is told why. Tickets are taken only when the battle begins.</summary>
    /// <param name="texts">What the keys of the caller's texts begin with.</param>
    public static async Task EnterAsync(int raidStageId, string source, string texts)
    {
        if (RaidStageMasterAPI.GetStageByRaidStageId(raidStageId) is not { } stage) return;
        if (ChallengeTicketStore.Instance.TicketCount.CurrentValue < stage.PlayTicketCount)
        {
            ChallengeTicketPopup.Open();
            return;
        }
        if (!await StageGate.IsOpenAsync(texts + "error-popup-master-update-fail", texts + "error-popup-need-master-update")) return;
        if (RaidMasterAPI.GetPhase(stage.RaidId) != EventPhase.Open || !RaidStageMasterAPI.IsStageOpenAt(raidStageId, TimeUtility.Now))
            ErrorPopupUtility.ShowGoToTitlePopup(PopupTexts.Confirm, CommonTexts.GetText("out_of_term_event_popup_desc"), Scenes.Active.Name);
        else if (!RaidDeckAPI.AllDecksHaveCharacter())
            AppServices.PopupProvider.Provide<CommonPopup>().Setup(PopupTexts.Confirm, CommonTexts.GetText("can_not_play_raid_reason"), yes: "OK");
        else if (ChallengeTicketStore.Instance.TrySpend(stage.RaidId, stage.PlayTicketCount))
        {
            RaidAPI.SetStayStage(stage.RaidId, raidStageId);
            SceneNavigator.ChangeScene(new RaidInGameSceneContext(source, raidStageId));
        }
    }
}
