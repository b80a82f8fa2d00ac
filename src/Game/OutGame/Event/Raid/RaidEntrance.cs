using Ostra.OutGame.Stage;
using Ostra.Stores;
using Ostra.UI;

namespace Ostra.OutGame.Event;

/// <summary>The way into a battle of the Big Job: from its home, and for another try.</summary>
public static class RaidEntrance
{
    /// <summary>Who can't go in is told why. Tickets are taken only when the battle begins.</summary>
    public static async Task EnterAsync(int raidStageId, string source)
    {
        if (RaidStageMasterAPI.GetStageByRaidStageId(raidStageId) is not { } stage) return;
        if (ChallengeTicketStore.Instance.TicketCount.CurrentValue < stage.PlayTicketCount)
        {
            ChallengeTicketPopup.Open();
            return;
        }
        if (!await StageGate.IsOpenAsync(new(StageType.Raid, raidStageId, stage.RaidId, stage.StageLevel))) return;
        if (!RaidDeckAPI.AllDecksHaveCharacter()) Notices.Tell(PopupTexts.Confirm, CommonTexts.GetText("can_not_play_raid_reason"));
        else if (ChallengeTicketStore.Instance.TrySpend(stage.RaidId, stage.PlayTicketCount))
        {
            RaidAPI.SetStayStage(stage.RaidId, raidStageId);
            SceneNavigator.ChangeScene(new RaidInGameSceneContext(source, raidStageId));
        }
    }
}
