/*
 * Opens the ranking, reward, story and bonus popups for an event, given its kind and id. Most
 * methods follow the same path: fetch the data for the event, ask the popup provider for a popup
 * type, then pass the data to its Setup. Marathon events have popup types of their own, while the
 * other kinds share the general ones. Nothing is kept between calls, so every opening reads its
 * data afresh.
 */
namespace Ostra.OutGame.Event;

/// <summary>The popups that the homes of the events share.</summary>
public static class EventPopups
{
    /// <summary>Whether the event has rankings. <see cref="RankingBoards"/> tells which events have none.</summary>
    public static bool HasRanking(EventKind kind, int eventId) => RankingBoards.Current(kind, eventId).Count > 0;

    public static void OpenRanking(EventKind kind, int eventId)
    {
        var boards = RankingBoards.Current(kind, eventId);
        // Leave before a popup is provided: the ranking popup picks a board by index and can't
        // work with an empty list.
        if (boards.Count == 0) return;
        EventScoreRankingListPopup popup = kind == EventKind.Marathon ? Provide<MarathonEventScoreRankingListPopup>()
            : Provide<EventScoreRankingListPopup>();
        popup.Setup(boards);
    }

    public static void OpenRewards(RankingBoard board)
    {
        EventRewardListPopup popup = board.Kind == EventKind.Marathon ? Provide<MarathonEventRewardListPopup>()
            : Provide<EventRewardListPopup>();
        popup.Setup(board.Kind, EventRankings.RewardRows(board));
    }

    public static void OpenStories(EventKind kind, int eventId) =>
        Provide<PreviewEventStoryPopup>().Setup(EventStories.Preview(kind, eventId));

    public static void OpenBonus(EventKind kind, int eventId)
    {
        // The couriers are fetched the same way for every kind. The cases differ in popup type,
        // texts and where the two buttons lead.
        var couriers = EventBonusCalculator.BonusOf(kind, eventId);
        switch (kind)
        {
            case EventKind.Marathon:
                Provide<MarathonEventEventBonusPopup>().Setup(couriers,
                    Describe(CommonTexts.GetText("marathon_event_bonus_description"), MarathonEventConstants.GetFloat),
                    title: "",
                    recruit: () => Recruit(MarathonMasterAPI.GetCurrentMarathonDetailEntity(eventId)?.GachaId ?? 0),
                    edit: () => SceneNavigator.ChangeScene(new DeckSceneContext(StatusAPI.GetUseDeckId(), null, null, "")));
                break;
            case EventKind.Raid:
                Provide<EventBonusPopup>().Setup(couriers,
                    Describe(CommonTexts.GetText("raid_event_bonus_description"), RaidEventConstants.GetFloat),
                    LocalizedText.Get("label-event-bonus-thumb-view-score-bonus-title-text"),
                    recruit: () => Recruit(0),
                    edit: EditRaidTeams);
                break;
            default:
                Provide<EventBonusPopup>().Setup(couriers,
                    Describe(IdleEventTexts.GetText("idle_event_bonus_description"), IdleEventConstants.GetFloat),
                    IdleEventTexts.GetText("idle_event_bonus_title"),
                    recruit: () => Recruit(IdleEventAPI.GetEvent(eventId)?.GachaId ?? 0),
                    edit: null);
                break;
        }

        void EditRaidTeams()
        {
            var background = RaidMasterAPI.GetRaidBase(eventId)?.BackgroundPath ?? "";
            SceneNavigator.ChangeScene(new DeckSceneContext(1, null, null, background), SceneNames.OutGameTeamDeck);
        }
        // Puts the limit break rate into the {0} of the text: "up to {0}" with a rate of 50
        // becomes "up to 50". The constants differ by event kind, so the caller passes the
        // matching getter.
        static string Describe(string text, Func<string, float, float> parameter) =>
            string.Format(text, parameter("limit_break_rate_max", 0));
        void Recruit(int gachaId) => SceneNavigator.ChangeScene(new GachaTopSceneContext(gachaId));
    }

    static T Provide<T>() where T : BasePopup => AppServices.PopupProvider.Provide<T>();
}
