namespace Ostra.Stores;

partial class TradeStore
{
    void OnList(ListTradesAction action) =>
        TradeListPublished.Publish(new(TradeMasterAPI.GetOpenTrades().ConvertAll(BuildTradeCell), action.SelectedTradeId));

    public static TradeCell BuildTradeCell(TradeBaseEntity trade)
    {
        var type = (ItemType)trade.ItemType;
        var held = Held(trade);
        var left = TradeAPI.GetCountLeft(trade);
        var isTicket = IsTradeTicket(type);
        var remaining = trade.EndDate == AppConstants.UnsetText ? ""
            : TimeUtility.RemainingTimeText(TimeUtility.SecondsUntil(trade.EndDate));
        var price = RewardLookup.BuildDisplayRecord(type, isTicket ? 0 : trade.ItemId);
        var isAffordable = held >= trade.UseAmount && left > 0;
        return new(trade.TradeId, type, trade.ItemId, price, trade.MaxTradeableCount, left, trade.Name, held, trade.UseAmount, remaining,
            isAffordable, isTicket ? TicketRarity(trade) : 0);
    }

    static int TicketRarity(TradeBaseEntity trade) => TradeMasterAPI.GetTicket(trade.ItemId)?.Rarity ?? 1;

    void OnOpenItemSelect(OpenTradeItemSelectAction action)
    {
        if (TradeMasterAPI.GetOpenTrade(action.TradeId) is not { } trade) return;
        if (TradeMasterAPI.GetTradeItems(trade.TradeId) is not { } items) return;
        var choices = items.Select(item => Describe(item, action.IsAffordable)).OfType<TradeChoiceDto>();
        ItemSelectRequested.Publish(new(trade.TradeId, (ItemType)trade.ItemType, trade.ItemId, TicketRarity(trade), trade.Name,
            trade.Description, [.. choices], action.IsAffordable, action.Cell));
    }

    static TradeChoiceDto? Describe(TradeItemEntity item, bool isAffordable) => (ItemType)item.ItemType switch
    {
        ItemType.Character => DescribeCourier(item, isAffordable),
        ItemType.SupportCard => DescribeKeepsake(item, isAffordable),
        _ => null,
    };

    static TradeChoiceDto? DescribeCourier(TradeItemEntity item, bool isAffordable)
    {
        if (CharacterMasterAPI.GetCharacterEntity(item.ItemId) is not { } character) return null;
        if (CharacterMasterAPI.GetCharacterBattleEntity(item.ItemId) is not { } battle) return null;
        var owned = CharacterAPI.Find(item.ItemId);
        return new(ItemType.Character, item.ItemId, item.Amount, isAffordable, IsOwned: owned is not null,
            IsAtBest: owned?.LimitBreakCount >= CharacterAPI.GetLimitBreakMaxCount(), character.Rarity, (PieceColor)battle.PieceColor,
            character.SkinName);
    }

    static TradeChoiceDto? DescribeKeepsake(TradeItemEntity item, bool isAffordable)
    {
        if (SupportCardMasterAPI.GetSupportCardEntity(item.ItemId) is not { } card) return null;
        var owned = SupportCardAPI.Get(item.ItemId);
        return new(ItemType.SupportCard, item.ItemId, item.Amount, isAffordable, IsOwned: owned is not null,
            IsAtBest: owned?.LimitBreakCount >= SupportCardAPI.GetLimitBreakMax(), card.Rarity, (PieceColor)card.PieceColor, card.CardName);
    }

    /// <summary>Shows a courier or keepsake at the highest level that a new one can reach.</summary>
    void OnShowDetail(ShowTradeItemDetailAction action)
    {
        const int skillLevel = 1;
        var (tradeId, type, id) = action;
        var experience = 0;
        var rarity = 0;
        SupportCardStatusDto? status = null;
        if (type == ItemType.SupportCard)
        {
            experience = SupportCardAPI.GetNeedExp(id, SupportCardAPI.LevelLimitFor(id, 0));
            status = SupportCardAPI.BuildDetail(id, experience, 0);
        }
        else if (type == ItemType.Character && CharacterMasterAPI.GetCharacterBattleEntity(id) is { } battle
            && CharacterMasterAPI.GetCharacterRarityEntity(battle.Rarity) is { } levels)
        {
            rarity = battle.Rarity;
            experience = CharacterMasterAPI.GetNeedExp(levels, CharacterMasterAPI.GetLevelLimit(levels, 0));
        }
        TradeItemDetailRequested.Publish(new(id, experience, 0, skillLevel, (Rarity)rarity, tradeId, type, status));
    }
}
