namespace Ostra.Stores;

/// <content>Raising parts and breaking them up.</content>
public sealed partial class SkillDeckStore
{
    const int BulkBreakMaxCount = 100;

    void Upgrade(SkillDeckPart? part)
    {
        if (part is null || !part.CanLevelUp(StatusAPI.GetOstraCoin(), InventoryStore.GetCount(ItemType.PartsExpUp))) return;
        if (SkillDeckPartMasterAPI.GetRarity(part.Rarity) is not { } rarity) return;
        if (SkillDeckPartMasterAPI.GetPower(part.PartsPowerId) is not { } power) return;
        if (SkillDeckPartMasterAPI.GetLevel(rarity.ExtTableId, part.Level + 1) is not { } next) return;
        InTransaction(() =>
        {
            var level = part.Level + 1;
            ItemAcquisitionActions.NotifySpent([new(ItemType.PartsExpUp, part.NeedPartsExpUp)]);
            CurrencyWalletStore.Instance.SpendOstraCoin([new(ItemType.OstraCoin, part.NeedOstraCoin)], new(SpendRoute.PartsLevelUpgrade));
            part.LevelUp(SkillDeckConverter.CalcColorPowers(level, rarity, power), next.NeedOstraCoin, next.NeedPartsExpUp);
            SkillDeckPartAPI.UpdateLevel(SkillDeckConverter.ToRow(part));
            PlayerMissionAPI.AddProgressByKey(MissionKeys.PartsLevel, level);
        });
        ActionLog.Send(ActionLogType.PartsLevelUp, $"{part.PrimaryIndex},{(int)part.PartsType},{(int)part.Rarity},{part.Level}");
    }

    /// <summary>Runs a change as a transaction. If it fails, the parts are reloaded, because they may already have changed in memory.</summary>
    void InTransaction(Action change)
    {
        try
        {
            RecordStore.Instance.InTransaction(change);
        }
        catch
        {
            Reload();
            throw;
        }
    }

    /// <summary>Returns a list with this part, or an empty one if it can't be broken up.</summary>
    public List<SkillDeckPart> BreakableOf(int id, SkillDeckPartsType type) => Find(id, type) is { } part && part.CanBreak() ? [part] : [];

    /// <summary>Returns the oldest parts with one or two stars, as many as can be broken up at once.</summary>
    public List<SkillDeckPart> BulkBreakable() =>
    [
        .. _ownedParts.Value.Where(part => part.Rarity is SkillDeckPartsRarity.Star1 or SkillDeckPartsRarity.Star2 && part.CanBreak())
            .OrderBy(part => TimeUtility.ParseToSeconds(part.CreatedAt)).Take(BulkBreakMaxCount),
    ];

    /// <returns>Whether there was anything to break up.</returns>
    public bool Break(List<SkillDeckPart> parts)
    {
        InTransaction(() =>
        {
            ItemAcquisitionActions.NotifyAcquired([.. parts.Select(part => part.Break()).OfType<ItemAmount>()],
                new RewardRouteKey(RewardRoute.BreakParts));
            SkillDeckPartAPI.DeleteParts(parts.ConvertAll(SkillDeckConverter.ToRow));
        });
        if (parts.Count > 0)
            ActionLog.Send(ActionLogType.PartsBreak,
                [.. parts.Select(part => $"{part.PrimaryIndex},{(int)part.PartsType},{(int)part.Rarity}")]);
        _ownedParts.Value = [.. _ownedParts.Value.Except(parts)];
        _brokenParts.Value = parts;
        return parts.Count > 0;
    }
}
