using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>Opens the home screens of events.</summary>
public static class EventHomes
{
    /// <summary>Opens an event from its banner, or tells the player why it is closed.</summary>
    public static void Enter(IEventDto home)
    {
        if (home.IsMaintenance) Notices.Tell(PopupTexts.Confirm, MaintenanceText(home.Kind));
        else if (home.IsLocked) Notices.Tell(PopupTexts.Confirm, CommonTexts.GetText("can_not_join_raid_reason"));
        else if (home is not { Kind: EventKind.Idle, State: not EventPhase.Open }) Open(home.Kind, home.EventId);
        // After an idle event has ended, its points can still be exchanged.
        else if (home.State == EventPhase.Tally && IdleEventAPI.GetEvent(home.EventId) is { ExchangeId: > 0 } idle)
            EventBus.Instance.Publish(new OpenExchangeAction(idle.ExchangeId));
    }

    /// <summary>Opens an event's home. After the event's end, <see cref="SceneNavigator"/> opens the prize box or the map instead.</summary>
    public static void Open(EventKind kind, int eventId)
    {
        switch (kind)
        {
            case EventKind.Raid: SceneNavigator.ChangeScene(new RaidEventTopSceneContext(eventId)); break;
            case EventKind.Idle: SceneNavigator.ChangeScene(new IdleEventTopSceneContext(eventId)); break;
            case EventKind.Marathon:
                var parts = MarathonMasterAPI.GetMarathonDetailEntities(eventId, includeOutOfPeriod: false).Select(part => part.MarathonDetailId).ToList();
                SceneNavigator.ChangeScene(new MarathonEventMapSceneContext(eventId, parts));
                break;
        }
    }

    static string MaintenanceText(EventKind kind) => CommonTexts.GetText(kind switch
    {
        EventKind.Raid => "raid_event_maintenance_desc",
        EventKind.Marathon => "marathon_event_maintenance_desc",
        _ => "idle_event_maintenance_desc",
    });
}
