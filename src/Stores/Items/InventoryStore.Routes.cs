namespace Ostra.Stores;

/// <summary>This part: grants items that neither the inventory nor the wallet stores. Routes contains a handler for each type of them.</summary>
partial class InventoryStore
{
    static readonly Dictionary<ItemType, Action<RewardEntry>> Routes = new()
    {
        [ItemType.Character] = reward => Times(reward, () =>
        {
            PayOut(CharacterAPI.AddOrLimitBreak(reward.Item.Id), "chara", CharacterMasterAPI.GetCharacterEntity(reward.Item.Id)?.Rarity, reward);
            HideoutAPI.GrantHideoutCharacter(reward.Item.Id);
        }),
        [ItemType.SupportCard] = reward =>
            Times(reward, () => PayOut(SupportCardAPI.Grant(reward.Item.Id), "card", SupportCardMasterAPI.GetRarity(reward.Item.Id), reward)),
        [ItemType.Furniture] = reward => HideoutAPI.GrantFurniture(reward.Item.Id, reward.Item.Amount),
        [ItemType.Stamina] = reward => StaminaStore.Instance.AddStamina(reward.Item.Amount, TimeUtility.NowSeconds),
        [ItemType.Emblem] = reward => EmblemAPI.Add(reward.Item.Id),
        [ItemType.HideoutBackGround] = reward => HideoutAPI.GrantBackground(reward.Item.Id),
        [ItemType.AnotherCostume] = reward =>
        {
            AnotherCostumeAPI.Acquire(reward.Item.Id, reward.RouteKey.Type);
            HideoutAPI.GrantAnotherCostume(reward.Item.Id);
        },
        [ItemType.MiniGameNutsPlayCount] = reward => MiniGameAPI.AddCompPlayCount(reward.Item.Id, MiniGameType.Nuts, reward.Item.Amount),
        [ItemType.MiniGameNutsRevertCount] = reward => MiniGameAPI.AddCompRevertCount(reward.Item.Id, MiniGameType.Nuts, reward.Item.Amount),
        [ItemType.SkillVoice] = reward => MainSkillVoiceAPI.Unlock(reward.Item.Id),
        [ItemType.HideoutVoice] = reward =>
        {
            HideoutVoiceAPI.Unlock(reward.Item.Id);
            // Counts the pack with this voice as bought, so that it isn't offered any more.
            if (HideoutVoiceMasterAPI.GetVoice(reward.Item.Id) is { PackId: > 0 } voice && ShopPackAPI.GetBuyCount(voice.PackId) < 1)
                ShopPackAPI.IncrementBuyCount(voice.PackId);
        },
        [ItemType.ChallengeTicket] = reward =>
            ChallengeTicketStore.Instance.AcquireTickets(reward.Item.Id, reward.Item.Amount, reward.RouteKey),
        [ItemType.CollectingItem] = reward => CollectingStore.Instance.Receive(reward.Item.Amount, reward.RouteKey.Type),
        [ItemType.CollectingVipGoldPass] = reward => CollectingStore.Instance.ApplyVipPass(reward.Item.Id, CollectingVipStatus.Gold),
        [ItemType.CollectingVipPlatinumPass] = reward => CollectingStore.Instance.ApplyVipPass(reward.Item.Id, CollectingVipStatus.Platinum),
        [ItemType.GoldPass] = GiveVipPass,
        [ItemType.PlatinumPass] = GiveVipPass,
        [ItemType.PremiumPlayerPass] = reward => UserLevelPassAPI.SetPremium(reward.Item.Id),
        [ItemType.PremiumStageClearPass] = reward => StageClearPassAPI.SetPremium(reward.Item.Id),
        [ItemType.MarathonEventPoint] = reward => EventPoints.Add(EventKind.Marathon, reward.Item.Id, reward.Item.Amount, reward.RouteKey),
        [ItemType.RaidEventPoint] = reward => EventPoints.Add(EventKind.Raid, reward.Item.Id, reward.Item.Amount, reward.RouteKey),
        [ItemType.IdleEventPoint] = reward => EventPoints.Add(EventKind.Idle, reward.Item.Id, reward.Item.Amount, reward.RouteKey),
        [ItemType.Gasoline] = reward => GasolineStore.Instance.Acquire(reward.Item.Id, reward.Item.Amount, reward.RouteKey),
        [ItemType.VoicePack] = reward =>
        {
            if (VoicePackMasterAPI.Find(reward.Item.Id) is not { } pack) return;
            MainSkillVoiceAPI.Unlock(pack.SkillVoiceId);
            HideoutVoiceAPI.Unlock(pack.HideoutVoiceId);
        },
        [ItemType.TrainingBoost] = _ => TrainingBoostStore.Instance.Receive(),
        [ItemType.SkipTicket] = reward => StageSkipStore.Instance.AddTickets(reward.Item.Amount),
        [ItemType.Parts] = reward => Times(reward, () =>
        {
            var part = SkillDeckConverter.ParseRow(reward.Item.OptionId) ?? NewPart(reward.Item.Id);
            if (part is not null) SkillDeckPartAPI.AddParts([part], reward.RouteKey);
        }),
        [ItemType.ImmediatePartsGacha] = reward =>
        {
            if (!SkillDeckPartsGachaStore.Instance.PlayImmediate(reward.Item.Id, reward.Item.Amount, reward.RouteKey)) KeepForLater(reward);
        },
        [ItemType.HideoutLocation] = reward => Times(reward, HideoutLocationService.ReleaseNextLocation),
        [ItemType.PremiumCharaTrainingPass] = reward =>
        {
            if (!GamePassAPI.GrantPremium(GamePassType.CharaTrainingPass, reward.Item.Id)) KeepForLater(reward);
        },
        [ItemType.Lottery] = GiveLotteryTickets,
    };

    readonly LotteryModel _lottery = new();

    /// <summary>Pays Ostra coins for another copy of something that can't be improved any further, as in a gacha draw.</summary>
    static void PayOut(AddResult result, string kind, int? rarity, RewardEntry reward)
    {
        if (result != AddResult.OstraCoin) return;
        CurrencyWalletStore.Instance.AddOstraCoins([RewardEntryFactory.Create(new(ItemType.OstraCoin,
            CommonConstants.GetInt($"gacha_convert_{kind}_rarity_{rarity}")), reward.RouteKey)], sendLog: true);
    }

    static void GiveLotteryTickets(RewardEntry reward)
    {
        var lottery = Instance._lottery;
        var id = LotteryModel.FindRaffleFor(reward.Item.Id, TimeUtility.Now, reward.RouteKey.Type);
        var amount = reward.Item.Amount;
        lottery.Reload(TimeUtility.Now);
        switch (reward.RouteKey.Type)
        {
            case RewardRoute.MissionDailyReward or RewardRoute.MissionMainReward or RewardRoute.MissionLimitedReward:
                lottery.PublishMissionReward(id, amount);
                break;
            case RewardRoute.BuyShopItem:
                lottery.PublishShopReward(id, amount);
                break;
            case RewardRoute.LotteryAdReward:
                lottery.PublishAdReward(id, amount);
                break;
            case RewardRoute.LotteryGoldPassDailyReward:
                lottery.PublishGoldPassDaily(id, amount);
                break;
            default:
                lottery.PublishCompensationReward(id, amount);
                break;
        }
        LotteryStore.Instance.Refresh();
    }

    static void GiveVipPass(RewardEntry reward)
    {
        if (!VipPassStore.Instance.Activate(reward.Item.Id)) KeepForLater(reward);
    }

    /// <param name="late">Receives what the player has no room for.</param>
    /// <returns>What the player has received now.</returns>
    static RewardEntry Route(RewardEntry reward, List<RewardEntry> late)
    {
        var item = reward.Item;
        if (ItemKind.Of(item.Type).Storage == ItemStorage.InWallet) return reward;
        var amount = Math.Min(item.Amount, Holdings.RoomFor(item.Type, item.Id, reward.RouteKey.Type));
        var taken = reward with { Item = item with { Amount = amount } };
        if (amount > 0) Keep(taken);
        if (amount < item.Amount) late.Add(reward with { Item = item with { Amount = item.Amount - amount } });
        return taken;
    }

    static void Keep(RewardEntry reward)
    {
        if (ItemKind.Of(reward.Item.Type).IsCounted) Change(reward.Item, reward.Item.Amount);
        else if (Routes.TryGetValue(reward.Item.Type, out var keep)) keep(reward);
        else
        {
            // Without a handler, store the item's amount in the inventory, so that it isn't lost.
            Log.Error($"no route, so only counted: {reward.Item}");
            Change(reward.Item, reward.Item.Amount);
        }
    }

    /// <summary>Puts a reward that can't be given now into the gift box: the master data doesn't contain it, or not at present.</summary>
    static void KeepForLater(RewardEntry reward)
    {
        Log.Error($"{reward.Item} can't be given now and waits in the gift box");
        PutIntoGiftBox([reward]);
    }

    /// <summary>Puts rewards into the gift box. Those of the same item and origin become one gift, such as the bolts for a hundred scrapped parts.</summary>
    static void PutIntoGiftBox(List<RewardEntry> rewards)
    {
        if (rewards.Count == 0) return;
        var description = CommonTexts.GetText("direct_acquire_fail_item_gift_box_desc");
        GiftBoxStore.Put(
        [
            .. rewards.GroupBy(reward => (reward.Item.Key, reward.RouteKey.RouteText)).Select(same =>
                new GiftItemDto(same.First().Item with { Amount = same.Sum(reward => reward.Item.Amount) }, same.First().RouteKey, description)),
        ]);
    }

    static PlayerSkillDeckPartRecord? NewPart(int id)
    {
        var part = SkillDeckPartDraw.NewPart(id);
        return part is null ? null : SkillDeckConverter.ToRow(part);
    }

    static void Times(RewardEntry reward, Action grant)
    {
        for (var i = 0; i < reward.Item.Amount; i++) grant();
    }
}
