using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The banner of the game's shop on the web, for players who have come far enough.</summary>
public sealed class OfficialSiteBannerStore : Singleton<OfficialSiteBannerStore>
{
    enum Condition { GoldPassCount = 1, DeckRank = 2, Level = 3 }

    public OapBannerDto? CurrentBanner { get; set; }

    public void Initialize()
    {
        CurrentBanner = null;
        if (CommonConstants.GetInt("is_enable_official_site_banner_and") != 1) return;
        var shown = OapAPI.GetAvailableConditionEntities().OrderByDescending(row => row.Priority)
            .FirstOrDefault(row => OapAPI.GetConditionDetailEntities(row.OapConditionId).TrueForAll(IsMet));
        if (shown is null) return;
        CurrentBanner = new(shown.OapConditionId, shown.BannerName, shown.BannerTransparentName, shown.BannerTextName, shown.Url);
    }

    static bool IsMet(OapConditionEntity condition)
    {
        var reached = (Condition)condition.OapConditionType switch
        {
            Condition.GoldPassCount => GoldPassAPI.Count(),
            Condition.DeckRank => DeckRankAPI.GetCurrentRank(),
            Condition.Level => StatusAPI.GetLevel(),
            _ => int.MaxValue,
        };
        return reached >= condition.OapConditionValue;
    }
}
