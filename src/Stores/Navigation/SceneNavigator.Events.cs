using ZQ.Lumenfold;

namespace Ostra;

/// <summary>
/// This part: event scenes open only while their event runs. Afterwards, players who took part come to its prizes if there are any, and all others to the map.
/// </summary>
public static partial class SceneNavigator
{
    static void GoToMarathonEvent(MarathonEventMapSceneContext context)
    {
        var id = context.EventId;
        var marathon = MarathonMasterAPI.GetMarathonEntity(id);
        var phase = marathon is { IsMaintenance: false } ? MarathonMasterAPI.GetTermState(id) : EventPhase.None;
        switch (phase)
        {
            case EventPhase.Open:
                Connect(SceneNames.MarathonEventMap, SceneConnectMode.Single, context);
                break;
            case EventPhase.Tally or EventPhase.Result when MarathonAPI.Find(id) is not null:
                CloseHome(SceneNames.MarathonEventMap);
                ChangeScene(new MarathonGachaTopSceneContext(MarathonMasterAPI.GetBoxGachaId(id), id));
                break;
            default:
                GoHome();
                break;
        }
    }

    static void GoToRaidEvent(RaidEventTopSceneContext context)
    {
        var id = context.RaidEventId;
        var raid = RaidMasterAPI.GetRaidBase(id);
        var phase = raid is { IsMaintenance: false } ? RaidMasterAPI.GetPhase(id) : EventPhase.None;
        switch (phase)
        {
            // A tap on the event's banner shows this message without coming here, but missions and news lead here, too.
            case EventPhase.Open when !RaidAPI.CanJoin() && RaidAPI.Find(id) is not { IsShowOpening: true }:
                ErrorPopupUtility.ShowClosePopup(PopupTexts.Confirm, CommonTexts.GetText("can_not_join_raid_reason"));
                break;
            case EventPhase.Open:
                Connect(SceneNames.RaidEventTop, SceneConnectMode.Single, context);
                break;
            case EventPhase.Tally or EventPhase.Result when RaidAPI.Find(id) is not null:
                CloseHome(SceneNames.RaidEventTop);
                ChangeScene(new RaidGachaTopSceneContext(raid!.BoxGachaId, id));
                break;
            default:
                GoHome();
                break;
        }
    }

    static void GoToIdleEvent(IdleEventTopSceneContext context)
    {
        var isOpen = IdleEventAPI.GetEvent(context.EventId) is { IsMaintenance: false }
            && IdleEventAPI.GetEventState(context.EventId) == EventPhase.Open;
        if (isOpen) Connect(SceneNames.IdleEventTop, SceneConnectMode.Single, context);
        else GoHome();
    }
}
