using System.Globalization;
using Shared.Extension;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The game's news: lists, what is unread, and what is presented on the home map.</summary>
public sealed class AnnounceStore : LazySingleton<AnnounceStore>, IRefreshedStore
{
    static readonly AnnounceCategory[]
        Listed = [AnnounceCategory.Info, AnnounceCategory.Event, AnnounceCategory.Gacha, AnnounceCategory.ScratchCampaign,
            AnnounceCategory.Awakening],
        Counted = [AnnounceCategory.Info, AnnounceCategory.Event, AnnounceCategory.Gacha, AnnounceCategory.Awakening],
        Bugs = [AnnounceCategory.Bug];

    readonly ReactiveProperty<int> _unreadNewsCount = new(), _unreadBugCount = new();
    readonly ReactiveProperty<bool> _hasUnread = new();
    AnnounceTab _tab;
    bool _isListOpen;

    public Signal<IReadOnlyList<AnnounceDTO>> ListOpened { get; } = new();
    public Signal<IReadOnlyList<AnnounceDTO>> ListUpdated { get; } = new();
    public Signal<AnnounceDTO> AnnounceSelected { get; } = new();
    public Signal<AnnounceDTO> AnnounceShown { get; } = new();
    public ReadOnlyReactiveProperty<int> UnreadNewsCount => _unreadNewsCount;
    public ReadOnlyReactiveProperty<int> UnreadBugCount => _unreadBugCount;
    public ReadOnlyReactiveProperty<bool> HasUnread => _hasUnread;

    /// <summary>Unread news that the home map presents. The next two signals carry the couriers to present with it.</summary>
    public Signal<IReadOnlyList<AnnounceDTO>> AppealAnnounces { get; } = new();
    public Signal<IReadOnlyList<(int AnnounceId, GachaResultItemDto Result)>> GachaAppealPresentations { get; } = new();
    public Signal<IReadOnlyList<(int AnnounceId, AwakeningResultDto Result)>> AwakeningAppealPresentations { get; } = new();

    public void Initialize() => RecountUnread();

    public void RegisterActions(EventBus bus)
    {
        bus.Register<OpenAnnounceListAction>(OnOpenList);
        bus.Register<SelectAnnounceAction>(action => AnnounceSelected.Publish(action.Announce));
        bus.Register<ReadAnnounceAction>(OnRead);
        bus.Register<ChangeAnnounceTabAction>(OnChangeTab);
        bus.Register<CloseAnnounceListAction>(OnCloseList);
        bus.Register<LoadAppealAnnouncesAction>(OnLoadAppeals);
        bus.Register<ShowAnnounceAction>(OnShow);
    }

    void OnOpenList(OpenAnnounceListAction action)
    {
        _tab = AnnounceTab.News;
        _isListOpen = true;
        RecountUnread();
        ListOpened.Publish(BuildTabList());
    }

    void OnRead(ReadAnnounceAction action)
    {
        AnnounceAPI.MarkRead(action.AnnounceId);
        Update();
    }

    void OnChangeTab(ChangeAnnounceTabAction action)
    {
        MarkTabRead();
        _tab = action.Tab;
        Update();
    }

    void OnCloseList(CloseAnnounceListAction action)
    {
        if (!_isListOpen) return;
        _isListOpen = false;
        MarkTabRead();
        RecountUnread();
    }

    void OnShow(ShowAnnounceAction action)
    {
        if (AnnounceQuery.GetOpenAnnounces().Find(row => row.AnnounceId == action.AnnounceId) is { } row)
            AnnounceShown.Publish(Describe(row, "", ""));
    }

    void Update()
    {
        RecountUnread();
        ListUpdated.Publish(BuildTabList());
    }

    void MarkTabRead()
    {
        if (_tab == AnnounceTab.News) AnnounceAPI.MarkNoticesRead();
        else AnnounceAPI.MarkBugReportsRead();
    }

    void RecountUnread()
    {
        var unread = AnnounceQuery.GetOpenAnnounces().FindAll(row => AnnounceAPI.IsNew(row.AnnounceId));
        _unreadNewsCount.Value = unread.Count(row => Counted.Contains((AnnounceCategory)row.Category));
        _unreadBugCount.Value = unread.Count(row => Bugs.Contains((AnnounceCategory)row.Category));
        _hasUnread.Value = _unreadNewsCount.Value + _unreadBugCount.Value > 0;
    }

    List<AnnounceDTO> BuildTabList()
    {
        var categories = _tab == AnnounceTab.News ? Listed : Bugs;
        return Describe(AnnounceQuery.GetOpenAnnounces().Where(row => categories.Contains((AnnounceCategory)row.Category))
            .OrderByDescending(StartOf).ThenByDescending(row => row.AppealOrder));
    }

    // As a text "2026-10-1" would come before "2026-9-1".
    static long StartOf(AnnounceV2Entity row) => TimeUtility.ParseToSeconds(row.StartDate);

    /// <summary>Leaves out news about the prizes of scratch cards if this player has won none.</summary>
    static List<AnnounceDTO> Describe(IEnumerable<AnnounceV2Entity> rows)
    {
        var news = new List<AnnounceDTO>();
        foreach (var row in rows)
        {
            var title = "";
            var prizes = "";
            if (row.Category == (int)AnnounceCategory.ScratchCampaign)
            {
                var won = ScratchMasterAPI.GetCampaignPrizes(row.CampaignId, AccountAPI.GetDisplayableUserId());
                if (won.Count == 0) continue;
                var line = LocalizedText.Get("announce-store-create-announce-dto-list-option-text");
                prizes = string.Join('\n',
                    won.OrderBy(prize => prize.PrizeGrade)
                        .Select(prize => "・" + string.Format(CultureInfo.CurrentCulture, line, (PrizeGrade)prize.PrizeGrade)));
                title = ScratchMasterAPI.GetEvent(row.CampaignId)?.Title ?? "";
            }
            news.Add(Describe(row, title, prizes));
        }
        return news;
    }

    static AnnounceDTO Describe(AnnounceV2Entity row, string campaignTitle, string prizes)
    {
        var category = (AnnounceCategory)row.Category;
        var key = category switch
        {
            AnnounceCategory.Event => "event",
            AnnounceCategory.Gacha => "gacha",
            AnnounceCategory.Bug => "bug",
            _ => "info"
        };
        return new(AnnounceId: row.AnnounceId, Category: category,
            CategoryColor: ZQColorUtility.GetColorFromCode(CommonTexts.GetText("announce_category_color_" + key)),
            CategoryText: CommonTexts.GetText("announce_category_text_" + key), Title: row.Title, TitleImagePath: row.TitleImgPath,
            Description: row.Desc, DescriptionImagePath: row.DescImgPath, DestinationName: row.DestName,
            DestinationSceneName: row.DestSceneName, DestinationSceneParam: row.DestSceneParam, DestinationLink: row.DestLink,
            DestinationLinkParam: row.DestLinkParam == "user_id" ? AccountAPI.GetDisplayableUserId() : row.DestLinkParam,
            StartDate: row.StartDate, EndDate: row.EndDate, IsNew: AnnounceAPI.IsNew(row.AnnounceId),
            GachaAppealItems: AppealItems.OfGacha(row.AnnounceId), AwakeningAppealItems: AppealItems.OfAwakening(row.AnnounceId),
            CampaignTitle: campaignTitle, OptionText: prizes);
    }

    void OnLoadAppeals(LoadAppealAnnouncesAction action)
    {
        var unseen = AnnounceQuery.GetOpenAnnounces().Where(row => row.IsAppeal && AnnounceAPI.IsNew(row.AnnounceId) && IsOfUse(row));
        var rows = unseen.OrderBy(PlaceOf).ThenByDescending(row => row.AppealOrder).ThenByDescending(StartOf);
        var appeals = Describe(rows.Take(CommonConstants.GetInt("show_appeal_announce_count")));
        AppealAnnounces.Publish(appeals);
        GachaAppealPresentations.Publish(
            [.. from news in appeals from item in Presented(news.GachaAppealItems) select (news.AnnounceId, ToGachaResult(item))]);
        AwakeningAppealPresentations.Publish(
            [.. from news in appeals from item in Presented(news.AwakeningAppealItems) select (news.AnnounceId, ToAwakeningResult(item))]);
    }

    /// <summary>The sort key that puts awakenings first, then gachas.</summary>
    static int PlaceOf(AnnounceV2Entity row) =>
        (AnnounceCategory)row.Category switch { AnnounceCategory.Awakening => 0, AnnounceCategory.Gacha => 1, _ => 2 };

    /// <summary>
    /// Whether the home map may present the news to the player yet. New players have enough couriers and are still
    /// far from an awakening, so they find news about gachas and awakenings only in the list.
    /// </summary>
    static bool IsOfUse(AnnounceV2Entity row) => (AnnounceCategory)row.Category switch
    {
        AnnounceCategory.Awakening => StatusAPI.GetLevel() >= CommonConstants.GetInt("awakening_appeal_player_level"),
        AnnounceCategory.Gacha => !StageAPI.IsBeginner,
        _ => true,
    };

    static IEnumerable<CharacterSummaryDto> Presented(IEnumerable<(CharacterSummaryDto Item, bool IsAppeal)> items) =>
        items.Where(entry => entry is { IsAppeal: true, Item.ItemType: ItemType.Character }).Select(entry => entry.Item);

    static GachaResultItemDto ToGachaResult(CharacterSummaryDto item) => new()
    {
        ItemType = (int)ItemType.Character, ItemId = item.UniqId, Rarity = item.Rarity,
        Character = CharacterMasterAPI.GetCharacterEntity(item.UniqId),
        PlayableCharacter = CharacterMasterAPI.GetCharacterBattleEntity(item.UniqId),
        ViewSetting = ResourceLoader.LoadViewSetting<GachaResultViewSetting>(ResourceLoader.GetCharacterKey(item.UniqId)),
    };

    static AwakeningResultDto ToAwakeningResult(CharacterSummaryDto item) => new(item.UniqId, item.Rarity, item.SkinName, item.PieceColor,
        ResourceLoader.LoadViewSetting<GachaResultViewSetting>(ResourceLoader.GetCharacterRarityKey(item.UniqId, item.Rarity)),
        CanHurry: false, IsNews: true);
}
