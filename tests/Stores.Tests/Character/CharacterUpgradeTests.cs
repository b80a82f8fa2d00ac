namespace Ostra.Tests.Characters;

/// <summary>Limit breaks, skill upgrades and awakenings cost items and coins, never one without the other.</summary>
public sealed class CharacterUpgradeTests : StoresTest
{
    const int Courier = 1, Card = 1;

    static void Give(int amount, params IEnumerable<RequiredItemDTO> items)
    {
        foreach (var item in items)
        {
            if (item.ItemDto.Type == ItemType.OstraCoin) StatusAPI.AddOstraCoin(amount * item.RequiredCount);
            else InventoryStore.Instance.Add([new(item.ItemDto with { Amount = amount * item.RequiredCount }, new(RewardRoute.Debug))], sendLog: false);
        }
    }

    static IEnumerable<int> Owned(IEnumerable<UseItemDto> items) =>
        [.. items.Select(item => item.ItemDto.Type == ItemType.OstraCoin
            ? StatusAPI.GetOstraCoin()
            : InventoryStore.GetCount(item.ItemDto.Type, item.ItemDto.OptionId))];

    [Fact]
    public void Every_new_costume_is_presented()
    {
        var entrances = Hear(CharacterStore.Instance.OnShowAnotherCostumePopup);
        var outfits = AnotherCostumeMasterAPI.GetAnotherCostumeEntities().Select(outfit => outfit.AnotherCostumeUniqId).ToList();
        foreach (var outfit in outfits)
        {
            AnotherCostumeAPI.Acquire(outfit, default);
            Bus.Publish(new RequestCharacterAnotherCostumeEffectAction(outfit));
        }
        Assert.Equal(outfits, entrances.Select(entrance => entrance.AnotherCostume!.AnotherCostumeUniqId));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_limit_break_of_a_courier_costs_its_whole_price_and_happens_once(bool isPersonal)
    {
        var store = CharacterLimitBreakStore.Instance;
        store.Activate();
        var starts = Hear(store.OnStartLimitBreak);
        var asked = Hear(store.OnConfirm);
        var done = Hear(store.OnLimitBreakCompleted);
        Bus.Publish(new StartCharacterLimitBreakAction(Courier));
        var target = starts.Single();
        Assert.Equal((0, 1, true), (target.CurrentLimitBreakCount, target.NextLimitBreakCount, target.HasPersonalMaterial));

        target.NextLimitBreakCount = 2;
        Select();
        Assert.All(store.RequiredItems.CurrentValue, item => Assert.False(item.IsEnough));
        Bus.Publish(new ConfirmLimitBreakAction());
        var price = asked.Single();
        Assert.True(price.Count > 1);
        Assert.Throws<InvalidOperationException>(Pay);
        Give(1, store.RequiredItems.CurrentValue.Where(item => item.ItemDto.Type != ItemType.OstraCoin));
        Assert.Throws<InvalidOperationException>(Pay);
        Assert.Equal(0, CharacterAPI.Find(Courier)!.LimitBreakCount);
        Give(2, store.RequiredItems.CurrentValue.Where(item => item.ItemDto.Type == ItemType.OstraCoin));
        Give(1, store.RequiredItems.CurrentValue.Where(item => item.ItemDto.Type != ItemType.OstraCoin));
        Select();
        Assert.All(store.RequiredItems.CurrentValue, item => Assert.True(item.IsEnough));

        Pay();
        Pay();
        Assert.Equal(price.Select(item => item.UseCount), Owned(price));
        Assert.Equal((2, 2), (CharacterAPI.Find(Courier)!.LimitBreakCount, done.Single().Status.LimitBreakCount));
        var shown = Hear(store.OnShowStatus);
        var previews = Hear(store.OnPreview);
        Select();
        Bus.Publish(new ShowCharacterLimitBreakStatusAction(Courier));   // back on the list, where nothing is selected
        Bus.Publish(new PreviewCharacterLimitBreakAction(Courier));
        Assert.Equal((Courier, 2), (shown.Single().UniqId, shown.Single().Status.LimitBreakCount));
        Assert.Equal((2, false), (previews.Single().Status.LimitBreakCount, previews.Single().IsChanged));

        void Select()
        {
            if (isPersonal) Bus.Publish(new SelectPersonalLimitBreakCountAction(Courier, 2, 2));
            else Bus.Publish(new SelectLimitBreakCountAction(target.Rarity, 2, 2));
        }

        void Pay()
        {
            if (isPersonal) Bus.Publish(new ExecutePersonalLimitBreakAction(price, target));
            else Bus.Publish(new ExecuteLimitBreakAction(price, target));
        }
    }

    [Fact]
    public void A_limit_break_raises_the_highest_level_of_a_keepsake()
    {
        var store = SupportCardLimitBreakStore.Instance;
        store.Activate();
        var starts = Hear(store.OnStartLimitBreak);
        var asked = Hear(store.OnConfirm);
        var previews = Hear(store.OnPreview);
        var done = Hear(store.OnLimitBreakCompleted);
        Bus.Publish(new StartSupportCardLimitBreakAction(Card));
        Bus.Publish(new SelectLimitBreakCountAction(starts.Single().Rarity, 1, 1));
        Bus.Publish(new PreviewSupportCardLimitBreakAction(Card));
        Bus.Publish(new ConfirmLimitBreakAction());
        Give(1, store.RequiredItems.CurrentValue);
        var before = SupportCardAPI.GetLevelLimit(Card);
        Bus.Publish(new ExecuteLimitBreakAction(asked.Single(), starts.Single()));
        Assert.True(SupportCardAPI.GetLevelLimit(Card) > before);
        Assert.Equal((previews.Single().Status.MaxLevel, 1), (done.Single().Status.MaxLevel, done.Single().Card.Growth!.LimitBreakCount));
        var shown = Hear(store.OnShowStatus);
        Bus.Publish(new ShowSupportCardLimitBreakStatusAction(Card));   // back on the list
        Assert.Equal((Card, done.Single().Status.MaxLevel), (shown.Single().Card.ItemId, shown.Single().Status.MaxLevel));
        Assert.All(Owned(asked.Single()), amount => Assert.Equal(0, amount));
    }

    [Fact]
    public void A_skill_rises_over_several_levels_at_once_but_not_beyond_the_last()
    {
        var store = SkillUpgradeStore.Instance;
        var shown = Hear(store.OnShowUpgrade);
        var asked = Hear(store.OnConfirm);
        var raised = Hear(store.OnUpgraded);
        Bus.Publish(new ShowSkillUpgradeAction(Courier));
        var upgrade = shown.Single();
        Assert.Equal((1, 2, upgrade.MaxLevel - 1), (upgrade.CurrentLevel, upgrade.TargetLevel, upgrade.LevelEffects.Count));
        upgrade.TargetLevel = upgrade.MaxLevel;
        Bus.Publish(new ChangeSkillUpgradeTargetAction((int)upgrade.PieceColorType, upgrade.Rarity, upgrade.TargetLevel));
        Bus.Publish(new RequestSkillUpgradeConfirmAction());
        Give(2, store.RequiredItems.CurrentValue);
        Bus.Publish(new ApplySkillUpgradeAction(asked.Single(), upgrade));
        upgrade.TargetLevel++;
        Bus.Publish(new ApplySkillUpgradeAction(asked.Single(), upgrade));
        Assert.Equal((upgrade.MaxLevel, 1), (raised.Single().NewLevel, raised.Single().OldLevel));
        Assert.Equal(asked.Single().Select(item => item.UseCount), Owned(asked.Single()));
    }

    [Fact]
    public void Couriers_of_the_same_colour_share_a_group_level()
    {
        var store = GroupLevelStore.Instance;
        CharacterAPI.SetLevelAndExp(Courier, 10, 0);
        store.Initialize();
        var levels = Hear(store.OnGroupLevels);
        Bus.Publish(new RequestGroupLevelAction());
        Assert.Equal(5, levels.Single().Count);
        var group = levels.Single()[(PieceColor)CharacterMasterAPI.GetCharacterBattleEntity(Courier)!.PieceColor];
        Assert.Equal((2, 0f, new GroupPossessionDto(1, 10)),
            (group.GroupLevelGaugeData.CurrentGroupLevel, group.GroupLevelGaugeData.RemainGaugePercent, group.GroupLevelPossessionsData));
        Assert.True(group.NextScoreUpData.ByColor.Values.Sum() > group.CurrentScoreUpData.ByColor.Values.Sum());
    }

    [Fact]
    public void Each_condition_of_an_awakening_is_met_by_its_own_value()
    {
        var shown = Hear(CharacterAwakeningStore.Instance.OnShowConditions);
        var goal = CharacterAwakeningStore.BuildAwakeningItem(Courier)!.AwakeningCharacterStatus;
        foreach (var reach in (Action[])[() => CharacterAPI.SetLevelAndExp(Courier, goal.Level, goal.Exp),
            () => CharacterAPI.SetLimitBreakCount(Courier, goal.LimitBreakCount), () => CharacterAPI.SetSkillLevel(Courier, goal.Skill.Level)])
        {
            reach();
            Bus.Publish(new ShowAwakeningConditionAction(Courier));
        }
        Assert.Equal([[true, false, false], [true, true, false], [true, true, true]],
            shown.Select(told => told.Conditions.Select(condition => condition.IsEnough).ToArray()));
    }

    [Fact]
    public void A_courier_who_meets_all_conditions_awakens_with_a_new_look_voice_and_skill()
    {
        var store = CharacterAwakeningStore.Instance;
        var lists = Hear(store.OnInventoryList);
        var items = Hear(store.OnShowAwakeningItem);
        var conditions = Hear(store.OnShowConditions);
        var awakened = Hear(store.OnAwakened);
        Bus.Publish(new LoadAwakeningCharacterListAction());
        Assert.Contains(lists.Single(), line => line.Thumbnail.ItemId == Courier && !line.CanAwaken);
        Assert.Equal([Rarity.Star3], store.Conditional.CurrentValue!.Rarities);
        Bus.Publish(new ShowAwakeningConditionAction(Courier));
        Assert.All(conditions.Single().Conditions, condition => Assert.False(condition.IsEnough));

        Bus.Publish(new RequestAwakeningItemAction(Courier));
        var item = items.Single()!;
        Assert.Equal(Rarity.Star4, item.Rarity);
        Give(2, item.RequiredItemDTOs);
        Assert.Throws<InvalidOperationException>(() => Bus.Publish(new ExecuteAwakeningAction(item)));

        var goal = item.AwakeningCharacterStatus;
        CharacterAPI.SetLevelAndExp(Courier, goal.Level, goal.Exp);
        CharacterAPI.SetLimitBreakCount(Courier, goal.LimitBreakCount);
        CharacterAPI.SetSkillLevel(Courier, goal.Skill.Level);
        Bus.Publish(new ExecuteAwakeningAction(item));
        Assert.Throws<ArgumentException>(() => Bus.Publish(new ExecuteAwakeningAction(item)));
        Assert.Equal(4, awakened.Single().Rarity);
        var paid = item.RequiredItemDTOs.Select(cost => new UseItemDto(cost.ItemDto, cost.RequiredCount));
        Assert.Equal(item.RequiredItemDTOs.Select(cost => cost.RequiredCount), Owned(paid));
        var owned = CharacterAPI.Find(Courier)!;
        var status = CharacterAPI.GetDetail(Courier)!;
        Assert.Equal((1, 1, 1), (owned.AwakeningStatus, owned.SettingCostumeType, owned.SettingVoiceType));
        Assert.Equal((goal.Power!.TotalPower, goal.Skill.Name, goal.Skill.ChargeCount),
            (status.Power!.TotalPower, status.Skill.Name, status.Skill.ChargeCount));
        Bus.Publish(new LoadAwakeningCharacterListAction());
        Assert.DoesNotContain(lists[^1], line => line.Thumbnail.ItemId == Courier);

        // The player can go back to the old look and voice.
        CharacterDetailStore.Instance.Initialize("", Courier);
        Bus.Publish(new SetCostumeAction(SettingCostumeType.Default, 0));
        Bus.Publish(new SetSkillVoiceAction(SettingVoiceType.Default, 0));
        Reload();
        owned = CharacterAPI.Find(Courier)!;
        Assert.Equal((1, 0, 0), (owned.AwakeningStatus, owned.SettingCostumeType, owned.SettingVoiceType));
    }

    [Fact]
    public void The_sorting_and_filter_of_the_awakening_list_are_remembered()
    {
        var store = CharacterAwakeningStore.Instance;
        Bus.Publish(new LoadAwakeningCharacterListAction());
        Bus.Publish(new SaveAwakeningConditionalAction(
            store.Conditional.CurrentValue! with { SortType = CharacterSortType.Power, Attributes = [PieceColor.Blue] }));
        Bus.Publish(new SaveAwakeningSortOrderAction(false));
        Reload();
        Bus.Publish(new LoadAwakeningCharacterListAction());
        var restored = store.Conditional.CurrentValue!;
        Assert.Equal((CharacterSortType.Power, SortOrder.DeAscending, PieceColor.Blue), (restored.SortType, restored.OrderType, restored.Attributes.Single()));
    }
}
