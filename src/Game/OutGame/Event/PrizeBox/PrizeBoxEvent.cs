using Shared.Audio;

namespace Ostra.OutGame.Event;

/// <summary>The event that a prize box belongs to, and the navigation between the screens of the box.</summary>
public readonly record struct PrizeBoxEvent(EventKind Kind, int EventId, int BoxGachaId)
{
    bool IsRaid => Kind == EventKind.Raid;

    /// <summary>The prefix of the event's text keys.</summary>
    public string Words => IsRaid ? "raid-event-" : "marathon-event-";
    public string Music =>
        SoundCatalogue.Bgm.Root + (IsRaid
            ? RaidMasterAPI.GetRaidBase(EventId)?.TopBgm : MarathonMasterAPI.GetMarathonEntity(EventId)?.MapBgm);
    public EventPhase Phase => IsRaid ? RaidMasterAPI.GetPhase(EventId) : MarathonMasterAPI.GetTermState(EventId);
    /// <summary>The end of the time for drawing prizes.</summary>
    public string ClosingDate =>
        (IsRaid ? RaidMasterAPI.GetRaidBase(EventId)?.ResultEndDate : MarathonMasterAPI.GetMarathonEntity(EventId)?.ResultEndDate)
        ?? AppConstants.UnsetText;

    /// <summary>Returns true once after the event's end, with the text that tells the player.</summary>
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

    /// <summary>Opens the event's home or, if the event has ended, goes back to where the player came from.</summary>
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
