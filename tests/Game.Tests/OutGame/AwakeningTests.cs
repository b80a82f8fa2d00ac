using Ostra.OutGame.Character;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class AwakeningTests : GameTest
{
    const int Tamsin = 1;

    static void EnterList()
    {
        SkipFirstSteps();
        // The master data comes with the first scene.
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        SkipLessons();
        Scenes.Load(SceneNames.OutGameCharacterAwakeningTop);
        WaitUntil("those who can awaken are there", () => Find<CharacterAwakeningTopBaseView>() is not null);
        Loop.RunFor(1);
    }

    static void GiveAllItTakes()
    {
        var requirement = AwakeningConditionAPI.GetAwakeningConditionEntity(Tamsin, (int)Rarity.Star4)!;
        CharacterAPI.SetLimitBreakCount(Tamsin, requirement.LimitBreakNum);
        CharacterAPI.SetLevelAndExp(Tamsin, requirement.CharacterLevel, 0);
        CharacterAPI.SetSkillLevel(Tamsin, requirement.SkillLevel);
        foreach (var price in AwakeningCostAPI.GetAwakeningCosts((int)Rarity.Star4))
        {
            if ((ItemType)price.ItemType == ItemType.OstraCoin) StatusAPI.AddOstraCoin(price.Amount);
            else InventoryStore.Instance.Add([new(new((ItemType)price.ItemType, price.Amount), new(default(RewardRoute)))], sendLog: false);
        }
    }

    static void TapButton(string name)
    {
        Tap<CommonButton>(name);
        Loop.RunFor(1.2f);
    }

    [Fact]
    public void The_buttons_stay_in_place_when_the_sheet_changes_between_conditions_and_status()
    {
        EnterList();
        TapButton("_yesButton");
        WaitUntil("the courier's page is there", () => Find<CharacterAwakeningDetailBaseView>() is not null);
        Loop.RunFor(1);
        var button = Find<CommonButton>("_yesButton")!;
        var place = button.Box.MiddleOnScreen;
        Tap<CommonButton>("_changeButton");
        Assert.Equal(place, button.Box.MiddleOnScreen);
        Loop.RunFor(1);
        Assert.Null(Find<CharacterAwakeningDetailConditionView>());
    }

    [Fact]
    public void An_awakening_is_saved_before_its_animation_which_only_the_skip_button_skips()
    {
        EnterList();
        GiveAllItTakes();
        TapButton("_yesButton");
        WaitUntil("the courier's page is there", () => Find<CharacterAwakeningDetailBaseView>() is not null);
        Loop.RunFor(1);
        var status = Find<CharacterAwakeningDetailBaseView>()!.Node.Find("_statusAreaAnimation")!;
        Assert.False(status.IsActive);
        TapButton("_changeButton");
        Assert.True(status.IsActive);
        TapButton("_yesButton");
        Tap((Component)Find<CommonPopup>()!.YesButtonInput);
        WaitUntil("the film runs", () => Find<CharacterAwakeningEffectPopup>() is not null);
        Assert.Equal((1, 0), (CharacterAPI.Find(Tamsin)!.AwakeningStatus, StatusAPI.GetOstraCoin()));
        Assert.Equal(0, InventoryStore.GetCount(ItemType.CharacterAwakeningStar));

        Loop.RunFor(.5f);
        TapAt(new(320, 500));
        Loop.RunFor(1);
        Assert.NotNull(Find<CharacterAwakeningEffectPopup>());
        TapButton("_allSkipButton");
        Assert.Equal(0, Time.Scale);
        Tap((Component)Find<CommonPopup>()!.CloseButtonInput);
        Assert.Equal(1, Time.Scale);
        WaitUntil("the courier is seen", () => Find<CharacterAwakeningCloseUpAreaView>() is not null);
        Loop.RunFor(3);
        TapAt(new(320, 500));
        WaitUntil("it is told what has happened", () => Find<CharacterAwakeningEffectPopup>() is null && Find<CommonPopup>() is not null);
        Loop.RunFor(1);
        Tap((Component)Find<CommonPopup>()!.CloseButtonInput);
        WaitUntil("the list is there again", () => Find<CharacterAwakeningTopBaseView>() is not null);
        Assert.DoesNotContain(CharacterAwakeningStore.BuildInventoryList(), courier => courier.Thumbnail.ItemId == Tamsin);
    }

    [Fact]
    public void The_awakening_list_says_when_all_couriers_are_awakened()
    {
        EnterList();
        foreach (var courier in CharacterMasterAPI.GetAwakeningCharacterEntities().Select(awakened => awakened.UniqId))
        {
            CharacterAPI.AddOrLimitBreak(courier);
            CharacterAPI.SetAwakeningStatus(courier, 1);
        }
        EventBus.Instance.Publish(new LoadAwakeningCharacterListAction());
        Assert.Equal(LocalizedText.Get("character-awakening-top-base-view-everybody-awake"), Find<Text>("_emptyText")!.Value);
    }

    [Fact]
    public void A_missing_awakening_condition_leads_to_the_upgrade_screen_and_back()
    {
        EnterList();
        Assert.True(Says(Find<CharacterAwakeningTopStatusView>()!, CharacterMasterAPI.GetCharacterEntity(Tamsin)!.SkinName!));
        TapButton("_yesButton");
        WaitUntil("the courier's page is there", () => Find<CharacterAwakeningDetailConditionView>() is not null);
        Loop.RunFor(1);
        TapButton("_showIllustButton");
        Input.TurnWheel(new(320, 700), 3);
        Loop.RunFor(.5f);
        Assert.False(Find<PictureMover>()!.IsLocked);
        Assert.Null(Find<CharacterAwakeningDetailConditionView>());
        TapButton("_backButton");
        Tap((Component)Find<CharacterAwakeningDetailConditionView>()!.Node.All<CharacterAwakeningPersonalConditionItem>()[0].ButtonInput);
        WaitUntil("levels can be raised", () => Find<CharacterLevelUpgradeMainView>() is not null);
        Loop.RunFor(1);
        TapButton("_awakeningConditionButton");
        Assert.NotEmpty(Find<CharacterAwakeningConditionPopup>()!.Node.All<CharacterAwakeningPersonalConditionItem>());
        TapButton("_closeButton");
        TapButton("_backButton");
        WaitUntil("the way back leads to the awakening", () => Find<CharacterAwakeningDetailConditionView>() is not null);
    }
}
