using Ostra.OutGame.Character;
using Ostra.OutGame.UI;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class CrewTests : GameTest
{
    static void Enter(string scene, params ItemAmount[] gifts)
    {
        SkipFirstSteps();
        // The master data comes with the first scene.
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        SkipLessons();
        StatusAPI.AddOstraCoin(100_000);
        SupportCardAPI.Acquire(SupportCardMasterAPI.GetSupportCardEntities().First(card => card.Rarity == 1).UniqId, isGacha: false, 0, sendLog: false);
        InventoryStore.Instance.Add([.. gifts.Select(gift => new RewardEntry(gift, new(default(RewardRoute))))], sendLog: false);
        Scenes.Load(scene);
        WaitUntil("the crew's screen is there", () => Scenes.IsLoaded(scene) && Find<SimpleRootView>() is not null);
        Loop.RunFor(1);
    }

    static CommonButton MoreNoodles => Find<MaterialSelectListView>()!.Node.All<SelectItemSliderCellView>()[1]
        .Node.All<CommonButton>().Single(button => button.Node.Name == "_incrementAmountButton");

    static void TapButton(string name)
    {
        Tap<CommonButton>(name);
        Loop.RunFor(1);
    }

    [Fact]
    public void Noodles_raise_a_couriers_level_and_back_leads_to_the_upgrade_menu()
    {
        Enter(SceneNames.OutGameCharacterLevelUpgrade, new ItemAmount(ItemType.CharacterExpUpM, 3));
        TapButton("_yesButton");
        for (var i = 0; i < 4; i++) Tap(MoreNoodles);
        TapButton("_yesButton");
        Tap((Component)Find<LevelUpgradeConfirmPopup>()!.YesButtonInput);
        Loop.RunFor(3);

        var tamsin = CharacterAPI.Find(1)!;
        Assert.True(tamsin.Level > 1);
        Assert.Equal((0, tamsin.Level), (InventoryStore.GetCount(ItemType.CharacterExpUpM), CharacterStore.Instance.CurrentLevel.CurrentValue));
        Assert.True(StatusAPI.GetOstraCoin() < 100_000);

        TapButton("_backButton");
        Assert.NotNull(Find<InventoryListView>());
        TapButton("_backButton");
        WaitUntil("the crew's room is open", () => Find<CharacterGrowUIView>() is not null && Find<CommonButton>("_growSkillButton") is not null);
    }

    [Fact]
    public void Ink_raises_the_level_of_a_keepsake_that_is_reached_from_the_crews_room()
    {
        Enter(SceneNames.OutGameCharacterTop, new ItemAmount(ItemType.SupportCardExpUpM, 3));
        TapButton("_cardGrowButton");
        TapButton("_growLevelButton");
        WaitUntil("the keepsakes are listed", () => Find<SupportCardLevelUpgradeMainView>() is not null && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        TapButton("_yesButton");
        for (var i = 0; i < 3; i++) Tap(MoreNoodles);
        TapButton("_yesButton");
        Tap((Component)Find<LevelUpgradeConfirmPopup>()!.YesButtonInput);
        Loop.RunFor(3);
        var keepsake = SupportCardAPI.GetAll().Single(card => card.Level > 1);
        Assert.Equal(0, InventoryStore.GetCount(ItemType.SupportCardExpUpM));
        Assert.Contains(Find<LevelView>()!.Node.All<Text>(), text => text.Value == $"{keepsake.Level}");
        TapButton("_backButton");
        TapButton("_backButton");
        WaitUntil("the way on to keepsakes is there again", () => Find<SupportCardGrowUIView>() is not null && Find<CommonButton>("_growLevelButton") is not null);
    }

    [Fact]
    public void The_chosen_courier_is_still_upgraded_after_a_look_at_the_profile()
    {
        Enter(SceneNames.OutGameCharacterLevelUpgrade, new ItemAmount(ItemType.CharacterExpUpM, 3));
        TapButton("_yesButton");
        TapButton("_menuButton");
        TapButton("_profileButton");
        WaitUntil("the profile is there", () => Scenes.IsLoaded(SceneNames.OutGameUserProfile) && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(2);
        var profile = Scenes.All.Single(scene => scene.Name == SceneNames.OutGameUserProfile);
        Tap(profile.Roots.SelectMany(root => root.All<CommonButton>()).First(button => button.Node is { Name: "_backButton", IsActive: true }));
        WaitUntil("it is closed", () => !Scenes.IsLoaded(SceneNames.OutGameUserProfile));
        Loop.RunFor(2);
        Tap((Component)Find<Ostra.OutGame.Header.MenuPopup>()!.CloseButtonInput!);
        Loop.RunFor(1);
        Tap(MoreNoodles);
        TapButton("_yesButton");
        Tap((Component)Find<LevelUpgradeConfirmPopup>()!.YesButtonInput);
        Loop.RunFor(3);
        Assert.True(CharacterAPI.Find(1)!.Exp > 0);
    }

    [Theory]
    [InlineData(SceneNames.OutGameCharacterLimitBreakUpgrade, ItemType.CharacterLimitBreakPersonal, "1")]
    [InlineData(SceneNames.OutGameCharacterSkillUpgrade, ItemType.CharacterSkillExpUpRedS, "")]
    [InlineData(SceneNames.OutGameSupportCardLimitBreakUpgrade, ItemType.SupportCardLimitBreak1, "")]
    public void An_upgrade_that_was_paid_for_is_applied_once(string scene, ItemType price, string option)
    {
        Enter(scene, new ItemAmount(price, 10, option));
        TapButton("_yesButton");
        TapButton("_yesButton");
        var before = Reached();
        Tap((Component)Find<UpgradeConfirmPopup>()!.YesButtonInput);
        Loop.RunFor(3);

        Assert.Equal(before + 1, Reached());
        Assert.InRange(InventoryStore.GetCount(price, option), 0, 9);
        Assert.NotNull(Find<InventoryListView>());

        int Reached() => price switch
        {
            ItemType.SupportCardLimitBreak1 => SupportCardAPI.GetAll().Sum(card => card.LimitBreakCount),
            ItemType.CharacterSkillExpUpRedS => CharacterAPI.Find(1)!.SkillLevel,
            _ => CharacterAPI.Find(1)!.LimitBreakCount,
        };
    }

    [Theory]
    [InlineData(SceneNames.OutGameCharacterLevelUpgrade, ItemType.CharacterExpUpM, "")]
    [InlineData(SceneNames.OutGameCharacterLimitBreakUpgrade, ItemType.CharacterLimitBreakPersonal, "1")]
    [InlineData(SceneNames.OutGameSupportCardLimitBreakUpgrade, ItemType.SupportCardLimitBreak1, "")]
    public void An_upgrade_shows_the_new_level_in_advance_and_back_shows_the_old_one_again(string scene, ItemType price, string option)
    {
        Enter(scene, new ItemAmount(price, 10, option));
        var before = Shown();
        TapButton("_yesButton");
        if (price == ItemType.CharacterExpUpM) for (var i = 0; i < 3; i++) Tap(MoreNoodles);
        Loop.RunFor(1);
        Assert.NotEqual(before, Shown());
        TapButton("_backButton");
        Assert.Equal(before, Shown());

        static string Shown() => string.Join(' ', Find<LevelView>()!.Node.All<Text>().Select(text => text.Value));
    }

    [Fact]
    public void While_filters_let_no_keepsake_through_none_can_be_raised()
    {
        Enter(SceneNames.OutGameSupportCardLimitBreakUpgrade);
        var wanted = SupportCardListStore.Instance.Conditional.CurrentValue!;
        EventBus.Instance.Publish(new SaveSupportCardConditionalAction(wanted with { RarityFilter = [SupportCardRarity.Star3] }));
        Scenes.Load(SceneNames.OutGameSupportCardLimitBreakUpgrade);
        WaitUntil("the keepsakes are listed", () => Find<InventoryListView>() is not null);
        Loop.RunFor(1);
        Assert.False(Find<CommonButton>("_yesButton")!.GetInteractable());
        EventBus.Instance.Publish(new SaveSupportCardConditionalAction(wanted));
        Assert.True(Find<CommonButton>("_yesButton")!.GetInteractable());
        Assert.NotEqual(0, Find<InventoryListView>()!.SelectedUniqId);
    }

    [Fact]
    public void A_skill_that_was_just_raised_shows_its_level_as_reached_when_it_is_raised_further()
    {
        Enter(SceneNames.OutGameCharacterSkillUpgrade, new ItemAmount(ItemType.CharacterSkillExpUpRedS, 30));
        TapButton("_yesButton");
        TapButton("_yesButton");
        Tap((Component)Find<UpgradeConfirmPopup>()!.YesButtonInput);
        Loop.RunFor(3);
        TapButton("_yesButton");
        Loop.RunFor(1);
        var levels = Find<SkillLevelEffectListView>()!.Node.All<SkillLevelCellView>().ToArray();
        Assert.Equal(["Active_02", "Preview", "Lock"], levels.Take(3).Select(level => level.Get<ClipPlayer>()!.Current));
    }

    [Fact]
    public void A_limit_break_at_the_highest_level_allows_further_levels()
    {
        Enter(SceneNames.OutGameCharacterTop, new ItemAmount(ItemType.CharacterLimitBreakPersonal, 10, "1"));
        var top = CharacterAPI.GetDetail(1)!.MaxLevel;
        CharacterAPI.SetLevelAndExp(1, top, CharacterMasterAPI.GetCharacterExpTableEntity(1, top)!.NeedExp);
        Scenes.Load(SceneNames.OutGameCharacterLimitBreakUpgrade);
        WaitUntil("nothing is missing for a next level", IsAtTop);
        TapButton("_yesButton");
        TapButton("_yesButton");
        Tap((Component)Find<UpgradeConfirmPopup>()!.YesButtonInput);
        Loop.RunFor(3);
        Assert.False(IsAtTop());

        static bool IsAtTop() => Find<ExpView>() is { } way && way.Node.All<Text>().Any(text => text.Node.Name == "_maxExpView" && text.Node.IsActive);
    }

    /// <summary>Otherwise, the next upgrade would go to another courier.</summary>
    [Fact]
    public void Back_returns_to_the_courier_whose_missing_condition_was_opened()
    {
        const int tamsin = 1, oskar = 2, lumi = 8;
        Enter(SceneNames.OutGameCharacterTop);
        foreach (var courier in new[] { oskar, lumi }) CharacterAPI.Acquire(courier, isGacha: false, 0, sendLog: false);
        Follow(new CharacterLevelUpgradeSceneContext(0));
        Find<InventoryListView>()!.Select(lumi);
        Follow(new CharacterLimitBreakUpgradeSceneContext(lumi));
        Find<InventoryListView>()!.Select(tamsin);
        Assert.Equal(lumi, Back(SceneNames.OutGameCharacterLevelUpgrade));

        // Oskar can't awaken.
        Follow(new CharacterAwakeningDetailSceneContext(tamsin));
        Follow(new CharacterSkillUpgradeSceneContext(tamsin));
        Find<InventoryListView>()!.Select(oskar);
        Back(SceneNames.OutGameCharacterAwakeningDetail);
        Assert.NotNull(Find<CharacterStatusView>() ?? (Component?)Find<CharacterAwakeningDetailConditionView>());

        static void Follow<T>(T context) where T : SceneContextBase
        {
            SceneNavigator.ChangeScene(context);
            Arrive(SceneAttribute.Of<T>());
        }

        static int? Back(string scene)
        {
            TapButton("_backButton");
            Arrive(scene);
            return Find<InventoryListView>()?.SelectedUniqId;
        }

        static void Arrive(string scene)
        {
            WaitUntil($"{scene} stands", () => Scenes.Active.Name == scene && !LoadingScreen.Instance.IsShowing);
            Loop.RunFor(1);
        }
    }

    [Fact]
    public void An_outfit_is_tried_before_it_is_won_and_then_put_on()
    {
        Enter(SceneNames.OutGameCharacterDetail);
        var outfit = AnotherCostumeMasterAPI.GetAnotherCostumeEntitiesOfCharacter(1)[0];
        TapButton("_customButton");
        Tap(RowOf(outfit).Node.All<CommonButton>().First(button => button.Node.Name == "_previewButton"));
        WaitUntil("the picture is alone", () => Find<CharacterCustomPopup>() is null && Find<CharacterDetailUIControlView>() is { IsShowVisualUI: true });
        Assert.Equal(SlotState.Lock, AnotherCostumeAPI.GetState(1));

        AnotherCostumeAPI.Acquire(outfit.AnotherCostumeUniqId, default);
        Loop.RunFor(1);
        TapButton("_backButton");
        Tap(RowOf(outfit).Node.All<CommonButton>().First(button => button.Node.Name == "_setButton"));
        Assert.Equal(SlotState.Equip, AnotherCostumeAPI.GetState(1));
        Assert.Equal(outfit.AnotherCostumeUniqId, Outfits().Single(choice => choice.IsSelected).AnotherCostumeUniqId);

        static List<CostumeChoiceDto> Outfits() => new CharacterCustomizeBuilder(1).BuildCostumeList();
        static Component RowOf(AnotherCostumeEntity outfit) => Find<CharacterCustomPopup>()!.Node.All<CharacterCustomAnotherCostumeItem>()
            [Outfits().FindIndex(choice => choice.AnotherCostumeUniqId == outfit.AnotherCostumeUniqId)];
    }

    [Fact]
    public void A_skill_voice_can_be_chosen_once_it_is_unlocked()
    {
        Enter(SceneNames.OutGameCharacterDetail);
        var voice = MainSkillVoiceMasterAPI.GetVoicesOf(1)[0];
        MainSkillVoiceAPI.Unlock(voice.MainSkillVoiceId);
        TapButton("_customButton");
        var row = Find<CharacterCustomPopup>()!.Node.All<CharacterCustomSkillVoiceItem>()
            .ElementAt(Voices().FindIndex(choice => choice.MainSkillVoiceId == voice.MainSkillVoiceId));
        // The voices are below the outfits.
        var list = row.Node.Above<ScrollArea>()!;
        list.Offset = list.Range;
        Loop.RunFor(.1f);
        Tap(row.Node.All<CommonButton>().First(button => button.Node.Name == "_setButton"));
        Assert.Equal(voice.MainSkillVoiceId, Voices().Single(choice => choice.IsSelected).MainSkillVoiceId);

        static List<SkillVoiceChoiceDto> Voices() => new CharacterCustomizeBuilder(1).BuildSkillVoiceList();
    }

    [Fact]
    public void The_way_back_from_training_a_keepsake_leads_to_the_menu_for_keepsakes()
    {
        Enter(SceneNames.OutGameCharacterTop);
        SceneNavigator.ChangeScene(new SupportCardLevelUpgradeSceneContext(0));
        WaitUntil("the keepsakes are there", () => Scenes.Active.Name == SceneNames.OutGameSupportCardLevelUpgrade && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Press(Key.Escape);
        WaitUntil("the menu is open", () => Find<SupportCardGrowUIView>()?.Node.Find("_growLevelButton")?.Get<CommonButton>() is { } button && IsReached(button));
    }

    [Theory]
    [InlineData(SceneNames.OutGameMap, true, CharacterTopPage.CharacterTop)]
    [InlineData(SceneNames.OutGameCharacterSkillUpgrade, false, CharacterTopPage.CharacterGrow)]
    [InlineData(SceneNames.OutGameSupportCardLimitBreakUpgrade, false, CharacterTopPage.SupportCardGrow)]
    [InlineData(SceneNames.OutGameSpecialPage, false, CharacterTopPage.CharacterGrow)]
    [InlineData(SceneNames.OutGameSpecialPage, true, CharacterTopPage.CharacterTop)]
    public void The_crews_room_opens_where_the_player_left_it(string source, bool isFooterTransition, CharacterTopPage page) =>
        Assert.Equal(page, CharacterTopStore.StartPage(source, isFooterTransition));
}
