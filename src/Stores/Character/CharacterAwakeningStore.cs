using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Couriers of three stars can awaken to four, with another look, voice and skill.</summary>
public sealed class CharacterAwakeningStore : LazySingleton<CharacterAwakeningStore>, IStore
{
    static readonly Rarity[] ListRarities = [Rarity.Star3];
    readonly ReactiveProperty<CharacterListConditional?> _conditional = new();

    public Signal<IReadOnlyList<CharacterInventoryItemDto>> OnInventoryList { get; } = new();

    /// <summary>Null until the list has been loaded.</summary>
    public ReadOnlyReactiveProperty<CharacterListConditional?> Conditional => _conditional;
    public Signal<(int UniqId, AwakeningCharacterStatus? Status)> OnShowStatus { get; } = new();
    public Signal<AwakeningUpgradeItemDTO?> OnShowAwakeningItem { get; } = new();
    public Signal<AwakeningResultDto> OnAwakened { get; } = new();
    public Signal<(int UniqId, IReadOnlyList<AwakeningPersonalConditionItemDTO> Conditions)> OnShowConditions { get; } = new();

    public static bool IsAwakeningOpen => TimeUtility.NowSeconds >= CommonConstants.GetLong("open_awakening_date");

    public void RegisterActions(EventBus bus)
    {
        bus.Register<LoadAwakeningCharacterListAction>(OnLoadList);
        bus.Register<SelectAwakeningCharacterAction>(OnSelect);
        bus.Register<SaveAwakeningConditionalAction>(OnSaveConditional);
        bus.Register<SaveAwakeningSortOrderAction>(OnSaveOrder);
        bus.Register<RequestAwakeningItemAction>(action => OnShowAwakeningItem.Publish(BuildAwakeningItem(action.UniqId)));
        bus.Register<ExecuteAwakeningAction>(OnExecute);
        bus.Register<ShowAwakeningConditionAction>(OnShowCondition);
    }

    // The list

    public static List<CharacterInventoryItemDto> BuildInventoryList()
    {
        var list = CharacterAPI.GetAll().Select(CharacterLists.Describe).OfType<CharacterInventoryItemDto>()
            .Where(item => item.CanAwakenFurther).ToList();
        foreach (var item in list) item.ShowAwakeningBadge = true;
        EventBonusCalculator.Mark(list.Select(item => item.Thumbnail), EventBonusCalculator.Active);
        return list;
    }

    /// <summary>Whether the player owns every courier that can awaken, and all of them have.</summary>
    public static bool IsEverybodyAwake =>
        CharacterMasterAPI.GetAwakeningCharacterEntities().All(awakened => CharacterAPI.Find(awakened.UniqId) is { AwakeningStatus: > 0 });

    void OnLoadList(LoadAwakeningCharacterListAction action)
    {
        var list = BuildInventoryList();
        RefreshConditional(list);
        OnInventoryList.Publish(list);
    }

    void RefreshConditional(IReadOnlyList<CharacterInventoryItemDto> list)
    {
        var (names, series) = CharacterLists.Tags(list);
        var row = ConditionalAPI.GetAwakeningSortConditional();
        _conditional.Value = new((SortOrder)(row?.OrderType ?? 0), (CharacterSortType)(row?.SortType ?? 0), ListRarities,
            StoredFilters.Members<PieceColor>(row?.PieceColorFilterOn ?? ""), names, StoredFilters.Texts(row?.NameTagFilterOn, names),
            series, StoredFilters.Texts(row?.SeriesTagFilterOn, series), HasAwakening: true);
    }

    void OnSaveConditional(SaveAwakeningConditionalAction action)
    {
        var chosen = action.Conditional;
        ConditionalAPI.SetAwakeningSortConditional((int)chosen.OrderType, (int)chosen.SortType, StoredFilters.Join(chosen.Rarities),
            StoredFilters.Join(chosen.Attributes),
            StoredFilters.Join(chosen.SelectedNameTags), StoredFilters.Join(chosen.SelectedSeriesTags));
        _conditional.Value = chosen;
    }

    void OnSaveOrder(SaveAwakeningSortOrderAction action)
    {
        var order = action.IsOn ? SortOrder.Ascending : SortOrder.DeAscending;
        ConditionalAPI.SetAwakeningSortOrder((int)order);
        if (_conditional.Value is { } conditional) _conditional.Value = conditional with { OrderType = order };
    }

    // The selected courier

    void OnSelect(SelectAwakeningCharacterAction action) => OnShowStatus.Publish((action.UniqId, CharacterAPI.GetDetail(action.UniqId)));

    void OnShowCondition(ShowAwakeningConditionAction action)
    {
        if (Find(action.UniqId) is var (owned, _, requirement))
            OnShowConditions.Publish((action.UniqId, AwakeningConditions.BuildConditions(owned, requirement)));
    }

    /// <summary>Returns null if the player doesn't own the courier, or it can't awaken any further.</summary>
    static (PlayerCharacterInventoryRecord Owned, int TargetRarity, AwakeningPersonalConditionEntity Requirement)? Find(int uniqId)
    {
        if (CharacterAPI.Find(uniqId) is not { } owned || CharacterMasterAPI.GetCharacterBattleEntity(uniqId) is not { } battler)
            return null;
        var target = CharacterMasterAPI.GetEffectiveRarity(battler, owned.AwakeningStatus) + 1;
        return AwakeningConditionAPI.GetAwakeningConditionEntity(uniqId, target) is { } requirement ? (owned, target, requirement) : null;
    }

    /// <summary>What the awakening costs, and the courier's values after it.</summary>
    public static AwakeningUpgradeItemDTO? BuildAwakeningItem(int uniqId)
    {
        if (Find(uniqId) is not var (owned, target, requirement)) return null;
        if (BuildAwakenedStatus(owned, requirement, target) is not { } status) return null;
        var costs = AwakeningCostAPI.GetAwakeningCosts(target).Select(cost => UpgradeCosts.Require((ItemType)cost.ItemType, cost.Amount));
        return new(uniqId, (Rarity)target, AwakeningConditions.BuildConditions(owned, requirement), [.. costs], status);
    }

    /// <summary>The courier's values after the awakening, provided that it meets all conditions by then.</summary>
    static AwakeningCharacterStatus? BuildAwakenedStatus(PlayerCharacterInventoryRecord owned,
        AwakeningPersonalConditionEntity requirement, int target)
    {
        if (CharacterMasterAPI.GetCharacterRarityEntity(target) is not { } growth) return null;
        return CharacterAPI.BuildDetail(owned.UniqId, Math.Max(owned.Exp, CharacterAPI.GetNeedExp(growth, requirement.CharacterLevel)),
            Math.Max(owned.LimitBreakCount, requirement.LimitBreakNum),
            Math.Max(owned.SkillLevel, requirement.SkillLevel), (int)StatusOf(target));
    }

    static AwakeningStatus StatusOf(int rarity) =>
        GameEnumHelpers.IsAwakeningRarity(rarity) ? AwakeningStatus.Rarity4Awakening : AwakeningStatus.None;

    void OnExecute(ExecuteAwakeningAction action)
    {
        var item = action.Item;
        var uniqId = item.UniqId;
        var status = StatusOf((int)item.Rarity);
        if (CharacterAPI.Find(uniqId) is not { } owned) return;
        if (CharacterMasterAPI.GetCharacterEntity(uniqId) is not { } character) return;
        if (CharacterMasterAPI.GetCharacterBattleEntity(uniqId) is not { } battler) return;
        var before = owned.AwakeningStatus;
        if (before >= (int)status)
            throw new ArgumentException($"覚醒ステータスを{before}→{(int)status}に戻すことはできません (an awakening can't be undone)", nameof(action));
        if (!CharacterAPI.CanAwaken(battler, owned)) throw new InvalidOperationException($"{uniqId} can't awaken yet");

        List<UseItemDto> price = [.. item.RequiredItemDTOs.Select(UpgradeCosts.ToUse)];
        UpgradeCosts.Pay(price, SpendRoute.CharacterAwakeningUpgrade, () =>
        {
            CharacterAPI.SetAwakeningStatus(uniqId, (int)status);
            var costume = GameEnumHelpers.CostumeTypeOf(status);
            var voice = GameEnumHelpers.VoiceTypeOf(status);
            AnotherCostumeAPI.SetEquipped(uniqId, costume, 0);
            CharacterAPI.SetCostume(uniqId, costume);
            CharacterAPI.SetVoice(uniqId, voice, 0);
            PlayerMissionAPI.AddUpgradeProgress(MissionKeys.CharacterAwakening, new(character.CharacterId, character.SkinId),
                (int)status, before);
            if (CharacterMasterAPI.IsPairCharacter(character))
                PlayerMissionAPI.AddSpecificUpgradeProgress(MissionKeys.CharacterAwakening, new(character.CharacterId1, character.SkinId), (int)status, before);
        });
        ActionLog.Send(ActionLogType.CharaAwakening,
        [
            $"UniqId:{uniqId} AwakeningStatus:{status}",
            .. price.Select(use => string.Create(CultureInfo.InvariantCulture,
                $"ItemType:{use.ItemDto.Type} OptionId:{use.ItemDto.OptionId} UseItemCount:{use.UseCount}")),
        ]);
        var rarity = (int)item.Rarity;
        OnAwakened.Publish(new(uniqId, rarity, character.SkinName, (PieceColor)battler.PieceColor,
            ResourceLoader.LoadViewSetting<GachaResultViewSetting>(ResourceLoader.GetCharacterRarityKey(uniqId, rarity)), CanHurry: false,
            IsNews: false));
    }
}
