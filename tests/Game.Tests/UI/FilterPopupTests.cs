using System.Text.Json;
using Ostra.Desktop;
using Ostra.OutGame.UI;
using Ostra.OutGame.UserProfile.View;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;

namespace Ostra.Tests.UI;

public sealed class FilterPopupTests : GameTest
{
    static readonly CharacterListConditional Everybody = new(SortOrder.Ascending, CharacterSortType.Level, [], [], ["Tamsin"], [], ["Harbour"], [], false);
    static readonly SupportCardSortConditional Everything = new(SortOrder.Ascending, SupportCardSortKey.Level, [], ["Stamina"], []);

    public FilterPopupTests()
    {
        EnterMap();
    }

    static (TPopup Popup, List<TWanted> Decided) Open<TPopup, TWanted>(TWanted wanted, string? path = null)
        where TPopup : ConditionalOperatorPopup<TWanted> where TWanted : class
    {
        var popup = AppServices.PopupProvider.Provide<TPopup>(path);
        popup.SetUp(wanted);
        List<TWanted> decided = [];
        popup.Decided.Subscribe(decided.Add);
        Loop.RunFor(1);
        return (popup, decided);
    }

    static void Tap(Component? button)
    {
        HeadlessGame.Tap(button!);
        Loop.RunFor(1.1f);
    }

    [Fact]
    public void Closing_a_filter_popup_discards_or_keeps_the_choice_depending_on_the_list()
    {
        var (couriers, forgotten) = Open<CharaConditionalOperatorPopup, CharacterListConditional>(Everybody, PopupPaths.InventoryCharaOperatePopup);
        Tap(couriers.Node.Below<FilterTogglesView>()!.Node.Below<Toggle>());
        Tap((Component)couriers.CloseButtonInput!);
        Assert.Empty(forgotten);

        var (icons, kept) = Open<UserProfileConditionalOperatorPopup, CharacterListConditional>(Everybody);
        Tap(icons.Node.Below<FilterTogglesView>()!.Node.Below<Toggle>());
        Assert.Empty(kept);
        Tap((Component)icons.CloseButtonInput!);
        Assert.Single(Assert.Single(kept).Rarities);

        var (keepsakes, words) = Open<SupportCardConditionalOperatorPopup, SupportCardSortConditional>(Everything);
        Tap(keepsakes.Node.Below<TagFilterRowView>()!.Node.Below<CommonButton>());
        Tap(keepsakes.Node.Below<TagFilterListRowCellView>());
        Tap((Component)keepsakes.YesButtonInput!);
        Tap((Component)keepsakes.CloseButtonInput!);
        Assert.Equal(["Stamina"], Assert.Single(words).TagFilter);

        // Every change of these has been reported by then. Another report would make the list jump to its top.
        var (furniture, changes) = Open<FurnitureConditionalOperatorPopup, FurnitureListCondition>(new(SortOrder.Ascending, FurnitureSortType.Size, [], [], []));
        Tap(furniture.Node.Below<FilterTogglesView>()!.Node.Below<Toggle>());
        Tap((Component)furniture.CloseButtonInput!);
        Assert.Single(Assert.Single(changes).SizeFilters);
    }

    /// <summary>The icons share their filters with the crew list, where a forgotten awakening filter could hide all couriers.</summary>
    [Fact]
    public void Resetting_the_icon_filters_also_resets_the_awakening_filter()
    {
        var (_, decided) = Open<UserProfileConditionalOperatorPopup, CharacterListConditional>(Everybody with { HasAwakening = true });
        HeadlessGame.Tap<CommonButton>("_resetButton");
        Assert.False(decided[^1].HasAwakening);
    }

    [Theory]
    [InlineData(CharacterSortType.Level)]
    [InlineData(CharacterSortType.Power)]
    public void A_trained_courier_leads_the_icons_however_few_stars_it_has(CharacterSortType key)
    {
        for (var courier = 1; courier <= 15; courier++) CharacterAPI.Acquire(courier, isGacha: false, 1, sendLog: false);
        var icons = ProfileIcons.ListOwned();
        var trained = icons.MinBy(icon => icon.Rarity)!.CharacterUniqId;
        CharacterAPI.SetLevelAndExp(trained, 40, 200_000);
        Assert.Equal(trained, ProfileIcons.Apply(Everybody with { OrderType = SortOrder.DeAscending, SortType = key }, icons).First().CharacterUniqId);
    }

    /// <summary>The crew, the hideout and the profile share one choice, and none of their popups shows all of it.</summary>
    [Fact]
    public void A_filter_popup_does_not_change_filters_that_it_does_not_show()
    {
        var chosen = Everybody with
        {
            Rarities = [Rarity.Star2],
            Attributes = [PieceColor.Green],
            SelectedNameTags = ["Tamsin"],
            SelectedSeriesTags = ["Harbour"],
            HasAwakening = true,
        };
        var popups = ComponentRegistry.All.Where(typeof(ConditionalOperatorPopup<CharacterListConditional>).IsAssignableFrom);
        foreach (var path in popups.SelectMany(TemplateIndex.PathsOf))
        {
            var (popup, decided) = Open<ConditionalOperatorPopup<CharacterListConditional>, CharacterListConditional>(chosen, path);
            Tap((Component)popup.YesButtonInput);
            Assert.Equal((path, JsonSerializer.Serialize(chosen)), (path, JsonSerializer.Serialize(decided[^1])));
        }
    }

    static void Enter(string scene)
    {
        SceneNavigator.ChangeScene(new SceneContextBase(), scene);
        HeadlessGame.WaitUntil($"{scene} is open", () => Scenes.Active.Name == scene && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
    }

    [Theory]
    [InlineData(SceneNames.OutGameCharacterLevelUpgrade)]
    [InlineData(SceneNames.OutGameSupportCardLevelUpgrade)]
    public void A_list_shows_only_what_the_player_has_chosen_in_its_filter_popup(string scene)
    {
        HeadlessGame.SkipLessons();
        for (var courier = 2; courier < 9; courier++) CharacterAPI.Acquire(courier, isGacha: false, 0, sendLog: false);
        foreach (var card in SupportCardMasterAPI.GetSupportCardEntities().DistinctBy(card => card.Rarity))
            SupportCardAPI.Acquire(card.UniqId, isGacha: false, 0, sendLog: false);
        Enter(scene);
        HeadlessGame.Tap<CommonButton>("_sortButton");
        Loop.RunFor(1);
        Tap(HeadlessGame.Find<FilterTogglesView>()!.Node.Below<Toggle>());
        Tap((Component)HeadlessGame.TopPopup()!.YesButtonInput!);
        Assert.Matches("^[1-9] / [1-9]$", HeadlessGame.Find<Text>("_countText")!.Value);
    }

    /// <summary>Filters that were set elsewhere, or last month.</summary>
    [Fact]
    public void Lists_show_that_filters_are_on_and_say_when_these_let_nothing_through()
    {
        HeadlessGame.SkipLessons();
        var nobody = Everybody with { Rarities = [Rarity.Star1], SelectedNameTags = [], SelectedSeriesTags = [] };
        EventBus.Instance.Publish(new SaveSelectCharacterConditionalAction(nobody));
        AppServices.PopupProvider.Provide<UserProfileIconSelectPopup>().Setup();
        AssertSays("icons");
        HeadlessGame.Press(Key.Escape);

        Enter(SceneNames.Hideout);
        HeadlessGame.Tap<CommonButton>("furnish");
        AssertSays("hideout");

        DeckRankAPI.MarkReceived(1, 2, 3);
        SkillDeckStore.Instance.Initialize();
        InventoryStore.Instance.Add([new(new(ItemType.Parts, 3, "101"), new(RewardRoute.Compensation, 1))], false);
        EventBus.Instance.Publish(new SkillDeckSavePartsConditionalAction(SkillDeckStore.Instance.PartsConditional with { FavoriteFilterOn = true }));
        Enter(SceneNames.OutGameSkillDeck);
        AssertSays("workshop");

        static void AssertSays(string list)
        {
            Loop.RunFor(2);
            Assert.True(HeadlessGame.Find<Text>("_nothingText") is { Value.Length: > 0 }, list);
            Assert.True(HeadlessGame.Find<Noti>("_filterNoti") is not null, list);
        }
    }
}
