using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// The result of a draw from a prize box. Couriers and keepsakes are given at once; other prizes are only prepared, and the caller grants them.
/// </summary>
public sealed class BoxGachaResultStore : LazySingleton<BoxGachaResultStore>, IStore
{
    readonly ReactiveProperty<IReadOnlyList<BoxGachaResultItemDto>> _results = new([]);

    public ReadOnlyReactiveProperty<IReadOnlyList<BoxGachaResultItemDto>> Results => _results;

    // No screen publishes this action at present.
    public void RegisterActions(EventBus bus) => bus.Register<ApplyBoxGachaResultAction>(OnApply);

    void OnApply(ApplyBoxGachaResultAction action) => Apply(action.BoxGachaId, action.Lap, action.Drawn);

    public IReadOnlyList<BoxGachaResultItemDto> Apply(int boxGachaId, int lap, IReadOnlyList<BoxGachaSlotDto> drawn)
    {
        var results = new List<BoxGachaResultItemDto>(drawn.Count);
        Data.RecordStore.Instance.InTransaction(() => results.AddRange(drawn.Select(slot => Take(boxGachaId, lap, slot))));
        return _results.Value = results;
    }

    static BoxGachaResultItemDto Take(int boxGachaId, int lap, BoxGachaSlotDto slot)
    {
        var type = (ItemType)slot.Content.ItemType;
        var id = slot.Content.ItemId;
        var prize = slot.Content;
        var result = new BoxGachaResultItemDto
        {
            BoxEntry = slot, GachaId = boxGachaId, ItemType = prize.ItemType, ItemId = id, RewardVal = prize.ItemVal,
            ValidateId = prize.ValidateId, Rarity = RewardLookup.GetRarity(type, id),
        };
        switch (type)
        {
            case ItemType.Character:
                result.AddResult = CharacterAPI.Acquire(id, isGacha: false, boxGachaId, sendLog: true);
                HideoutAPI.GrantHideoutCharacter(id);
                result.Character = CharacterMasterAPI.GetCharacterEntity(id);
                result.PlayableCharacter = CharacterMasterAPI.GetCharacterBattleEntity(id);
                Complete(result, CharacterAPI.Find(id)?.LimitBreakCount ?? 0, "chara", lap);
                break;
            case ItemType.SupportCard:
                result.AddResult = SupportCardAPI.Acquire(id, isGacha: false, boxGachaId, sendLog: true);
                result.Card = SupportCardMasterAPI.GetSupportCardEntity(id);
                Complete(result, SupportCardAPI.Get(id)?.LimitBreakCount ?? 0, "card", lap);
                break;
            default:
                result.AcquiredItem = new(type, prize.ItemVal, id.ToString(CultureInfo.InvariantCulture));
                result.RewardRoute = new(RewardRoute.BoxGacha,
                    type is ItemType.TradeTicket or ItemType.TradeSupportCardTicket ? [boxGachaId, lap, slot.Index]
                    : [boxGachaId, lap, prize.Id, slot.Index]);
                break;
        }
        return result;
    }

    /// <summary>Completes the result for a courier or keepsake. One that can't be improved any further is converted into Ostra coins.</summary>
    static void Complete(BoxGachaResultItemDto result, int limitBreakCount, string kind, int lap)
    {
        if (result.AddResult is AddResult.LimitBreak or AddResult.OstraCoin) result.LimitBreakCount = limitBreakCount;
        result.IsNew = result.LimitBreakCount == 0;
        if (result.AddResult != AddResult.OstraCoin) return;
        result.BeforeConvertItemType = result.ItemType;
        result.BeforeConvertAmount = result.RewardVal;
        result.RewardVal = CommonConstants.GetInt($"gacha_convert_{kind}_rarity_{result.Rarity}");
        result.AcquiredItem = new(ItemType.OstraCoin, result.RewardVal);
        result.RewardRoute = new(RewardRoute.BoxGacha, [result.GachaId, lap, result.BoxEntry.Content.Id, result.BoxEntry.Index]);
    }
}
