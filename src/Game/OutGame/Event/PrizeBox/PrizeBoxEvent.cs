using Shared.Audio;

namespace Ostra.OutGame.Event;

/// <summary>What the screens of a prize box have to know of the event that fills it, and the ways between them.</summary>
public readonly record struct PrizeBoxEvent(EventKind Kind, int EventId, int BoxGachaId)
{
    bool IsRaid => Kind == EventKind.Raid;

    /// <summary>Texts of the two events begin with it.</summary>
    public string Words => IsRaid ? "raid-event-" : "marathon-event-";
    public string Music =>
        SoundCatalogue.Bgm.Root + (IsRaid ? RaidMasterAPI.GetRaidBase(EventId)?.TopBgm
            : MarathonMasterAPI.GetMarathonEntity(EventId)?.MapBgm);
    public EventPhase Phase => IsRaid ? RaidMasterAPI.GetPhase(EventId) : MarathonMasterAPI.GetTermState(EventId);
    /// <summary>Until then there is something to draw.</summary>
    public string ClosingDate =>
        (IsRaid ? RaidMasterAPI.GetRaidBase(EventId)?.ResultEndDate : MarathonMasterAPI.GetMarathonEntity(EventId)?.ResultEndDate)
        ?? AppConstants.UnsetText;

    /// <summary>The event is over, and nobody has told the player yet. Tells it once.</summary>
    public bool TakeFinishNotice(out string text)
    {
        text = CommonTexts.GetText(IsRaid ? "finish_raid_event_desc" : "finish_marathon_event_desc");
        if (Phase is not (EventPhase.Tally or EventPhase.Result)) return false;
        if ((IsRaid ? RaidAPI.Find(EventId)?.IsShownFinishEventPopup : MarathonAPI.Find(EventId)?.IsShownFinishEventPopup) != false)
            return false;
        if (IsRaid) RaidAPI.MarkFinishEventPopupShown(EventId);
        else MarathonAPI.MarkFinishEventPopupShown(EventId);
        return true;
    }

    public void GoToBox()
    {
        if (IsRaid) SceneNavigator.ChangeScene(new RaidGachaTopSceneContext(BoxGachaId, EventId));
        else SceneNavigator.ChangeScene(new MarathonGachaTopSceneContext(BoxGachaId, EventId));
    }

    public void GoToResult()
    {
        if (IsRaid) SceneNavigator.ChangeScene(new RaidEventGachaResultSceneContext(BoxGachaId, EventId));
        else SceneNavigator.ChangeScene(new MarathonEventGachaResultSceneContext(BoxGachaId, EventId));
    }

    /// <summary>To the event's home. When that has closed, it goes back to where the player came from.</summary>
    public void GoHome()
    {
        if (Phase == EventPhase.Open)
        {
            EventHomes.Open(Kind, EventId);
            return;
        }
        SceneNavigator.CloseHome(IsRaid ? SceneNames.RaidEventTop : SceneNames.MarathonEventMap);
        SceneNavigator.GoBack();
    }
}
