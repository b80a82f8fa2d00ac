using System.Globalization;
using Shared.Extension;

namespace Ostra.Stores;

/// <summary>How much the player has of an item, and how much more they can hold.</summary>
public static class Holdings
{
    public static int Of(ItemType type, int id) => type switch
    {
        // Copies: the first one, and one for each limit break.
        ItemType.Character => CharacterAPI.Find(id) is { } character ? character.LimitBreakCount + 1 : 0,
        ItemType.SupportCard => SupportCardAPI.Get(id) is { } card ? card.LimitBreakCount + 1 : 0,
        ItemType.Furniture => HideoutAPI.GetOwnedFurniture(id)?.Amount ?? 0,
        ItemType.HideoutBackGround => One(HideoutAPI.GetOwnedBackground(id) is not null),
        ItemType.Emblem => One(EmblemAPI.Find(id) is not null),
        ItemType.AnotherCostume => One(AnotherCostumeAPI.IsOwned(id)),
        ItemType.Stamina => StatusAPI.GetStaminaCount(),
        ItemType.GachaTicket => CurrencyWalletStore.Instance.TicketCounts.GetValueOrDefault(id),
        ItemType.AllCoin => CurrencyWalletStore.Instance.TotalCoin.CurrentValue,
        ItemType.OstraCoin or ItemType.Coin or ItemType.FreeCoin => CurrencyWalletStore.GetBalance(type),
        ItemType.Gasoline => IdleAPI.Find(id)?.GasolineCount ?? 0,
        ItemType.IdleEventPoint => (int)Math.Min(IdleAPI.Find(id)?.IdlePoint ?? 0, int.MaxValue),
        ItemType.MarathonEventPoint => (int)Math.Min(MarathonAPI.Find(id)?.MarathonPoint ?? 0, int.MaxValue),
        ItemType.CollectingItem => ItemInventoryAPI.GetAmountWithOption(type, id),
        ItemType.ChallengeTicket => RaidAPI.Find(id)?.ChallengeTicketCount ?? 0,
        ItemType.Lottery => LotteryStateAPI.CountTickets(LotteryModel.FindRaffleFor(id, TimeUtility.Now)),
        ItemType.HideoutLocation => HideoutLocateApi.GetLocationInfo().Count(location => location.IsReleased),
        ItemType.PremiumPlayerPass => One(UserLevelPassAPI.GetPass(id) is { IsPremium: true }),
        ItemType.PremiumStageClearPass => One(StageClearPassAPI.GetPass(id) is { IsPremium: true }),
        ItemType.PremiumCharaTrainingPass => One(GamePassAPI.GetAll().Any(pass => pass.GamePassDetailId == id && pass.IsPremium)),
        ItemType.VoicePack => One(VoicePackMasterAPI.Find(id) is { } pack
            && Of(ItemType.SkillVoice, pack.SkillVoiceId) + Of(ItemType.HideoutVoice, pack.HideoutVoiceId) == 2),
        ItemType.SkillVoice => One(MainSkillVoiceAPI.Find(id) is { IsUnlock: true }),
        ItemType.HideoutVoice => One(HideoutVoiceAPI.IsUnlocked(id)),
        _ => InventoryStore.GetCount(type, id.ToString(CultureInfo.InvariantCulture)),
    };

    static int One(bool isOwned) => isOwned ? 1 : 0;

    /// <summary>Returns how many more the player can receive now. Anything beyond that waits in the gift box.</summary>
    /// <param name="route">How the item is received. Letters that are given as compensation, for example, don't count towards the daily limit.</param>
    public static int RoomFor(ItemType type, int id, RewardRoute route = default) => type switch
    {
        ItemType.ChallengeTicket => Math.Max(0, RaidEventConstants.GetInt("challenge_ticket_max_count") - Of(type, id)),
        ItemType.CollectingItem => CollectingStore.Instance.RoomFor(route),
        ItemType.Lottery => LotteryStateAPI.GetRoom(LotteryModel.FindRaffleFor(id, TimeUtility.Now, route)),
        // Only one can run at a time.
        ItemType.TrainingBoost => StatusAPI.GetIsTrainingBoost() ? 0 : 1,
        ItemType.GoldPass or ItemType.PlatinumPass => VipPassStore.IsRunning(id) ? 0 : 1,
        ItemType.PremiumPlayerPass when !UserLevelPassAPI.HasReached(id) => 0,
        _ => Math.Max(0, MostOf(type, id) - Of(type, id)),
    };

    /// <summary>Returns how often the player can receive this amount now, so that they don't pay for something that would only wait in the gift box.</summary>
    public static int Fits(ThumbnailDto thing, int amount, RewardRoute route) => RoomFor(thing.ItemType, thing.ItemId, route) / Math.Max(1, amount);

    /// <summary>The largest useful amount, or int.MaxValue if there is no limit.</summary>
    static int MostOf(ItemType type, int id)
    {
        if (type == ItemType.HideoutLocation) return HideoutLocationService.GetSelectableLocations().Count;
        return ItemLimitAPI.Find(type, id)?.LimitAmount ?? int.MaxValue;
    }

    public static bool IsEnough(ItemType type, int id)
    {
        var most = MostOf(type, id);
        return most < int.MaxValue && Of(type, id) >= most;
    }

    /// <summary>
    /// Returns how many of a shop's remaining items the player can still use. For most items that
    /// is all of them, because they are used up, but a player needs each costume only once.
    /// </summary>
    public static int LeftOf(int stock, ItemType type, string option)
    {
        if (ItemKind.Of(type) is not { Storage: ItemStorage.ByStore, InventoryTab: OwnedItemCategory.None }) return stock;
        var id = option.ToInt();
        return MostOf(type, id) < int.MaxValue ? Math.Min(stock, RoomFor(type, id)) : stock;
    }
}
