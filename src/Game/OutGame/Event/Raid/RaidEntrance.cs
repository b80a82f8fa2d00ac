using Ostra.InGame;
using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>The way into a battle of the Big Job: from its home, and for another try.</summary>
public static class RaidEntrance
{
    public static void Bind(CommonButton button, int raidStageId)
    {
        button.NeedsRest = true;
        button.LeadsInto(() => EnterAsync(raidStageId));
    }

    /// <summary>Nobody needs more tickets for a job that is over. The player has been told if it is.</summary>
    public static bool IsJobOn()
    {
        if (RaidMasterAPI.GetPhase(ChallengeTicketStore.Instance.CurrentRaidId) == EventPhase.Open) return true;
        StageGate.TellItIsOver();
        return false;
    }

    /// <summary>Who can't go in is told why. Tickets are taken only when the battle begins.</summary>
    /// <returns>Whether it begins.</returns>
    static async Task<bool> EnterAsync(int raidStageId)
    {
        if (RaidStageMasterAPI.GetStageByRaidStageId(raidStageId) is not { } stage) return false;
        if (ChallengeTicketStore.Instance.TicketCount.CurrentValue < stage.PlayTicketCount)
        {
            ChallengeTicketPopup.Open();
            return false;
        }
        if (!await StageGate.IsOpenAsync(new(StageType.Raid, raidStageId, stage.RaidId, stage.StageLevel))) return false;
        if (!RaidDeckAPI.AllDecksHaveCharacter())
        {
            Notices.Tell(PopupTexts.Confirm, CommonTexts.GetText("can_not_play_raid_reason"));
            return false;
        }
        if (!ChallengeTicketStore.Instance.TrySpend(stage.RaidId, stage.PlayTicketCount)) return false;
        LastInGameStateAPI.SetOut(raidStageId, StageType.Raid);
        RaidAPI.SetStayStage(stage.RaidId, raidStageId);
        SceneNavigator.ChangeScene(new RaidInGameSceneContext(raidStageId) { IsPaid = true });
        return true;
    }
}
