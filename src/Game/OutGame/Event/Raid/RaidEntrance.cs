using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>Starts the battles of a raid, from its main screen and for another try.</summary>
public static class RaidEntrance
{
    public static void Bind(CommonButton button, int raidStageId)
    {
        button.NeedsRest = true;
        button.LeadsInto(() => EnterAsync(raidStageId));
    }

    /// <summary>Whether the event is still running, so that tickets are of use. If not, it tells the player.</summary>
    public static bool IsJobOn()
    {
        if (RaidMasterAPI.GetPhase(ChallengeTicketStore.Instance.CurrentRaidId) == EventPhase.Open) return true;
        StageGate.TellItIsOver();
        return false;
    }

    /// <summary>Starts a battle, or tells the player why it can't be started. Tickets are only taken when it starts.</summary>
    /// <returns>Whether the battle starts.</returns>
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
        if (!ChallengeTicketStore.Instance.TryPayForStage(stage)) return false;
        SceneNavigator.ChangeScene(new RaidInGameSceneContext(raidStageId) { IsPaid = true });
        return true;
    }
}
