namespace Ostra.Stores;

partial class GachaTopStore
{
    /// <summary>The cards, the phase to open, and what to call when the player has closed them.</summary>
    public Signal<(IReadOnlyList<GachaStampCardDto> Cards, int Phase, Action? Closed)> StampCardRequested { get; } = new();
    public Signal<GachaSelectGroupDto> StampSelectRequested { get; } = new();
    public Signal<GachaStampSelectedRewardDto> StampSelectedReward { get; } = new();
    public Signal<Unit> StampRewardTapped { get; } = new();

    public static bool HasStampSlot(IGachaDetailEntity detail) =>
        detail.GachaStampId > 0 && GachaStampCards.HasFreeSlot(detail.GachaId, detail.GachaStampId);
    static bool HasSelectFix(GachaBaseEntity gacha) =>
        GachaAPI.FindDetailEntryByCostType(gacha.GachaId, ItemType.ImmediateGachaDefiniteSelect, gacha.GachaType) is not null;

    static int StepOf(GachaBaseEntity gacha) => GachaStepupAPI.Find(gacha.GachaId)?.GachaStepupCount ?? 0;
    static IGachaDetailEntity? StampedDetail(GachaBaseEntity? gacha) =>
        gacha is null ? null : GachaAPI.StampedDetail(gacha.GachaId, gacha.GachaType, StepOf(gacha));

    void OnShowStampCard(ShowGachaStampCardAction action)
    {
        if (StampedDetail(_gacha) is { } detail)
            StampCardRequested.Publish((GachaStampCards.Build(detail.GachaId, detail.GachaStampId, isAdding: false),
                GachaStampAPI.GetOrCreate(detail.GachaId, detail.GachaStampId).StampPhase, null));
    }

    // The courier that the player chooses for the stamp card

    static PatternEntity? PatternOf(GachaStampSelectFixTableEntity? choice) => choice is null ? null : GachaAPI.FindPattern(choice.PtnId);

    /// <returns>Whether the player can choose a courier, and the one chosen; 0 if there is none yet.</returns>
    static (bool CanSelect, int RewardItemId) CanSelectStampCharacter(GachaBaseEntity gacha)
    {
        if (!HasSelectFix(gacha)) return default;
        var chosen = GachaAPI.GetDetailEntriesOfGacha(gacha.GachaId, gacha.GachaType)
            .Select(detail => GachaStampSelectFixAPI.Find(detail.GachaStampId, detail.GachaDetailId)).FirstOrDefault(row => row is not null);
        if (chosen is null) return default;
        var stamp = GachaStampAPI.GetOrCreate(gacha.GachaId, chosen.GachaStampId);
        if (stamp.StampCount >= GachaAPI.GetStampPhaseRewards(stamp.GachaStampId, stamp.StampPhase).Count) return default;
        if (chosen.SelectCharacterId == 0) return (true, 0);
        var pattern = PatternOf(GachaStampSelectFixMasterAPI.FindSelectFix(chosen.GachaStampId, chosen.SelectCharacterId));
        return pattern is null ? default : (true, pattern.ItemId);
    }

    /// <summary>Whether the next stamp brings the courier that the player chooses, but none is chosen yet.</summary>
    static bool LacksChoice(GachaBaseEntity gacha, IGachaDetailEntity detail)
    {
        if (detail.GachaStampId <= 0) return false;
        var rewardId = GachaStampCards.SlotRewardDetailOfNextStamp(gacha.GachaId, gacha.GachaType, detail.GachaStampId);
        var reward = GachaAPI.FindDetailEntry(rewardId, gacha.GachaType);
        return reward is { CostItemType: (int)ItemType.ImmediateGachaDefiniteSelect }
            && !GachaAPI.HasChosen(gacha.GachaId, gacha.GachaType, StepOf(gacha));
    }

    void RequestStampSelect(GachaBaseEntity? gacha)
    {
        if (gacha is null || StampedDetail(gacha) is not { } detail || !HasSelectFix(gacha)) return;
        if (TypeOf(gacha) == GachaType.StepUp)
        {
            // In a step-up gacha, the choice is saved for the step whose stamp brings the courier.
            var stamp = GachaStampAPI.GetOrCreate(gacha.GachaId, detail.GachaStampId);
            var place = GachaAPI.GetStampPhaseRewards(stamp.GachaStampId, stamp.StampPhase)
                .FindIndex(row => (ItemType)row.ItemType == ItemType.ImmediateGachaDefiniteSelect);
            if (GachaAPI.GetStepupDetailsOfGacha(gacha.GachaId).ElementAtOrDefault(place) is not { } step) return;
            detail = step;
        }
        var selected = GachaStampSelectFixAPI.Find(detail.GachaStampId, detail.GachaDetailId)?.SelectCharacterId ?? 0;
        StampSelectRequested.Publish(new(detail.GachaDetailId, gacha.Desc,
        [
            .. from choice in GachaStampSelectFixMasterAPI.GetSelectFixEntities()
               where choice.GachaStampId == detail.GachaStampId
               let pattern = PatternOf(choice)
               where pattern is not null
               let owned = CharacterAPI.Find(pattern.ItemId)
               select new GachaSelectItemDto(choice.SelectCharacterId == selected, owned is not null,
                   owned?.LimitBreakCount >= CharacterAPI.GetLimitBreakMaxCount(), choice.SelectCharacterId,
                   GachaSummaries.Describe((ItemType)pattern.ItemType, pattern.ItemId)),
        ]));
    }

    void OnSelectStampCharacter(SelectGachaStampCharacterAction action)
    {
        IGachaDetailEntity? detail = GachaAPI.FindDetail(action.GachaDetailId);
        detail ??= GachaAPI.FindStepupDetail(action.GachaDetailId);
        if (detail is null) return;
        var choice = GachaStampSelectFixMasterAPI.FindSelectFix(detail.GachaStampId, action.CharacterId);
        if (PatternOf(choice) is not { } pattern) return;
        GachaStampSelectFixAPI.SetSelection(detail.GachaStampId, detail.GachaDetailId, action.CharacterId);
        StampSelectedReward.Publish(new((ItemType)pattern.ItemType, pattern.ItemId,
            RewardLookup.GetRarity((ItemType)pattern.ItemType, pattern.ItemId)));
    }
}
