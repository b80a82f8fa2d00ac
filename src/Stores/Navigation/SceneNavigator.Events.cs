using ZQ.Lumenfold;

namespace Ostra;

/// <summary>Event scenes open only while their event runs; afterwards its prizes, and otherwise the map.</summary>
public static partial class SceneNavigator
{
    public static void GoToMarathonEvent(MarathonEventMapSceneContext context, Task? waitTask)
    {
        var (source, id) = (context.SourceSceneName, context.EventId);
        switch (MarathonMasterAPI.GetMarathonEntity(id) is { IsMaintenance: false } ? MarathonMasterAPI.GetTermState(id) : EventPhase.None)
        {
            case EventPhase.Open:
                Connect(SceneNames.MarathonEventMap, SceneConnectMode.Single, context, waitTask);
                break;
            case EventPhase.Tally or EventPhase.Result:
                ChangeScene(new MarathonGachaTopSceneContext(source, MarathonMasterAPI.GetBoxGachaId(id), id));
                break;
            default:
                GoHome(source, waitTask);
                break;
        }
    }

    public static void GoToRaidEvent(RaidEventTopSceneContext context, Task? waitTask)
    {
        var (source, id) = (context.SourceSceneName, context.RaidEventId);
        var raid = RaidMasterAPI.GetRaidBase(id);
        switch (raid is { IsMaintenance: false } ? RaidMasterAPI.GetPhase(id) : EventPhase.None)
        {
            // Its banner says so itself; missions and news lead here, too.
            case EventPhase.Open when !RaidAPI.CanJoin() && RaidAPI.Find(id) is not { IsShowOpening: true }:
                ErrorPopupUtility.ShowClosePopup(PopupTexts.Confirm, CommonTexts.GetText("can_not_join_raid_reason"));
                break;
            case EventPhase.Open:
                Connect(SceneNames.RaidEventTop, SceneConnectMode.Single, context, waitTask);
                break;
            case EventPhase.Tally or EventPhase.Result:
                ChangeScene(new RaidGachaTopSceneContext(source, raid!.BoxGachaId, id));
                break;
            default:
                GoHome(source, waitTask);
                break;
        }
    }

    public static void GoToIdleEvent(IdleEventTopSceneContext context, Task? waitTask)
    {
        var isOpen = IdleEventAPI.GetEvent(context.EventId) is { IsMaintenance: false }
            && IdleEventAPI.GetEventState(context.EventId) == EventPhase.Open;
        if (isOpen) Connect(SceneNames.IdleEventTop, SceneConnectMode.Single, context, waitTask);
        else GoHome(context.SourceSceneName, waitTask);
    }
}
