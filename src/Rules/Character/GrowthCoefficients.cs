namespace Ostra;

/// <summary>The numbers by which power grows, for couriers ("chara") and support cards ("card").</summary>
static class GrowthCoefficients
{
    static readonly MasterIndex<StatusParameterConfigEntity, string> ByKeyword = new(row => row.Keyword);

    public static StatusParameterConfigEntity? Find(string keyword) =>
        ByKeyword.Find(DataContainers.Instance.Outgame.StatusParameterConfigList, keyword);

    public static float OfLevel(string kind, int level, int baseLevel)
    {
        if (level == baseLevel) return 1;
        var side = level > baseLevel ? "over" : "under";
        return (float)(Find($"{kind}_{side}_base_level_coefficient")?.Value ?? 1);
    }

    /// <summary>The first limit breaks only raise the level cap; each further one adds power.</summary>
    public static int LimitBreakBonus(string kind, int rarity, int limitBreakCount)
    {
        var free = CommonConstants.GetInt("limit_break_level_up_max_count");
        if (limitBreakCount <= free) return 0;
        var bonus = (int)(Find($"{kind}_rarity_{rarity}_over_limit_break")?.Value ?? 0);
        return (limitBreakCount - free) * bonus;
    }
}
