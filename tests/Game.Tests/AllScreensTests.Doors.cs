namespace Ostra.Tests;

public sealed partial class AllScreensTests
{
    /// <summary>What a button says, and the scenes and popups that one of this name opens, wherever it is.</summary>
    static readonly Dictionary<string, string[]> Doors = """
        Bags: OwnedItemListPopup
        Profile: OutGame_UserProfile
        Friends: OutGame_Friend
        Options: OptionPopup
        Help: HelpPopup
        Stories: SelectStoryCountryPopup PreviewEventStoryPopup
        Season stories: OpeningSelectPopup
        Title screen: OutGame_Title
        Move to another device: DataMigrationAgreementPopup
        Delete game data: DataDeletionPopup
        Missions: OutGame_Mission OutGame_MiniGameMission
        Gifts: GiftBoxPopup
        News: AnnounceListPopup AnnounceDetailPopup
        Districts: SelectMapAreaPopup
        Market: OutGame_Shop
        Visit the market: OutGame_Shop
        Map: OutGame_Map
        To the map: OutGame_Map
        Ride a road: OutGame_Map
        Team: OutGame_Deck
        Edit team: OutGame_Deck
        Teams: OutGame_TeamDeck
        Edit teams: OutGame_TeamDeck
        To the crew: OutGame_CharacterTop
        Bike tuning: OutGame_SkillDeck
        Parts bin: OutGame_SkillDeck_GachaTop
        Level up: OutGame_CharacterLevelUpgrade OutGame_SupportCardLevelUpgrade
        Limit break: OutGame_CharacterLimitBreakUpgrade OutGame_SupportCardLimitBreakUpgrade
        Skills: OutGame_CharacterSkillUpgrade
        Your friends: FriendListPopup
        Requests: FriendRequestListPopup
        Find a friend: FriendSearchPopup
        Moves: HideoutPictureBookPopup
        Photo: HideoutSharePopup
        Visit: SocialVisitTargetSelectPopup
        Recruit: OutGame_GachaTop
        Rates & details: GachaDetailPopup
        History: GachaHistoryPopup ScratchLotteryHistoryPopup ShopIapPackHistoryPopup
        Stamp card: GachaStampPopup
        Raffle: OutGame_LotteryTop
        My tickets: LotteryInventoryListPopup
        All prizes: LotteryPrizeListPopup
        Get tickets: LotteryGetPopup ScratchLotteryGetPopup LotteryAcquisitionPopup ScratchLotteryAcquisitionPopup
        Ranking: MarathonEventScoreRankingListPopup EventScoreRankingListPopup
        Prize box: MarathonEvent_GachaTop RaidEvent_GachaTop
        All boxes: MarathonEventGachaAllRewardDetailPopup RaidEventGachaAllRewardDetailPopup
        Play: Mini_Merge_InGame
        Start over: Mini_Merge_InGame
        Back to menu: Mini_InGame_Top
        """.Split('\n').Select(line => line.Split(": ")).ToDictionary(parts => parts[0], parts => parts[1].Split(' '));

    /// <summary>Popups that can come first: an explanation, a reward, or the reason why it isn't open now.</summary>
    static readonly string[] Detours = ["CommonPopup", "TutorialSlidePopup", "ReceivedItemPopup"];

    readonly HashSet<(string Words, string Screen)> _entered = [];

    static string[] WordsOf(Control button) => [.. button.Node.All<Text>().Select(text => text.Value)];

    static string[] LoadedScenes() => [.. Scenes.All.Select(scene => scene.Name)];

    /// <param name="before">The screen on which the button was tapped.</param>
    /// <param name="loaded">The scenes that were loaded then. Some stay for a while below the new one.</param>
    void CheckDoor(string button, string[] words, string before, string[] loaded)
    {
        if (words.FirstOrDefault(Doors.ContainsKey) is not { } door) return;
        // A popup can stay open until the next scene has loaded. If nothing opens at all, the button is a tab of the same name.
        for (var time = 0; time < 3 && Screen == before; time++) Settle();
        if (Screen == before) return;
        string[] open = [.. LoadedScenes().Except(loaded), Scenes.Active.Name, Popup?.GetType().Name ?? ""];
        var right = Doors[door].Intersect(open).ToArray();
        foreach (var screen in right) _entered.Add((door, screen));
        if (right.Length == 0 && !Detours.Contains(Screen)) _faults.Add($"{button} says \"{door}\" but leads to {Screen}");
    }

    void CheckAllDoors()
    {
        foreach (var (words, screens) in Doors)
            foreach (var screen in screens.Where(screen => !_entered.Contains((words, screen)))) _faults.Add($"no button \"{words}\" leads to {screen}");
    }
}
