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
        return new(trade.TradeId, type, trade.ItemId, RewardLookup.BuildDisplayRecord(type, isTicket ? 0 : trade.ItemId),
            trade.MaxTradeableCount, left, trade.Name, held, trade.UseAmount,
            remaining, held >= trade.UseAmount && left > 0, isTicket ? TicketRarity(trade) : 0);
    }

    static int TicketRarity(TradeBaseEntity trade) => TradeMasterAPI.GetTicket(trade.ItemId)?.Rarity ?? 1;

    void OnOpenItemSelect(OpenTradeItemSelectAction action)
    {
        if (TradeMasterAPI.GetOpenTrade(action.TradeId) is not { } trade || TradeMasterAPI.GetTradeItems(trade.TradeId) is not { } items)
            return;
        ItemSelectRequested.Publish(new(trade.TradeId, (ItemType)trade.ItemType, trade.ItemId, TicketRarity(trade), trade.Name,
            trade.Description,
            [.. items.Select(item => Describe(item, action.IsAffordable)).OfType<TradeChoiceDto>()], action.IsAffordable, action.Cell));
    }

    static TradeChoiceDto? Describe(TradeItemEntity item, bool isAffordable) => (ItemType)item.ItemType switch
    {
        ItemType.Character when CharacterMasterAPI.GetCharacterEntity(item.ItemId) is { } character
            && CharacterMasterAPI.GetCharacterBattleEntity(item.ItemId) is { } battle =>
            new(ItemType.Character, item.ItemId, item.Amount, isAffordable, IsOwned: CharacterAPI.Find(item.ItemId) is not null,
                IsAtBest: CharacterAPI.Find(item.ItemId)?.LimitBreakCount >= CharacterAPI.GetLimitBreakMaxCount(), character.Rarity,
                (PieceColor)battle.PieceColor, character.SkinName),
        ItemType.SupportCard when SupportCardMasterAPI.GetSupportCardEntity(item.ItemId) is { } card =>
            new(ItemType.SupportCard, item.ItemId, item.Amount, isAffordable, IsOwned: SupportCardAPI.Get(item.ItemId) is not null,
                IsAtBest: SupportCardAPI.Get(item.ItemId)?.LimitBreakCount >= SupportCardAPI.GetLimitBreakMax(), card.Rarity,
                (PieceColor)card.PieceColor, card.CardName),
        _ => null,
    };

    /// <summary>Shows a courier or keepsake at the highest level that a new one can reach.</summary>
    void OnShowDetail(ShowTradeItemDetailAction action)
    {
        const int skillLevel = 1;
        var (tradeId, type, id) = action;
        var experience = 0;
        var rarity = 0;
        var status = (SupportCardStatusDto?)null;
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
