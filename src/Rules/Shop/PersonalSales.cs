using System.Globalization;

namespace Ostra;

/// <summary>Some offers come to each player at a time of its own, and go after theirs.</summary>
static class PersonalSales
{
    /// <returns>When the sale that begins now will end: 0 for one that follows the shop's own dates, nothing while the player isn't there
    /// yet.</returns>
    public static long? Begin(ShopAppealCondition condition, int parameter, float termSeconds)
    {
        var end = TimeUtility.NowSeconds + (long)termSeconds;
        return condition switch
        {
            ShopAppealCondition.GameStart => GameStart() is { } start ? start + (long)termSeconds : null,
            ShopAppealCondition.StageClear => StageAPI.IsStageCleared(parameter) ? end : null,
            ShopAppealCondition.LoginCount => StatusAPI.GetLoginCount() >= parameter ? end : null,
            _ => condition.IsMet(parameter) ? 0 : null,
        };
    }

    /// <summary>The backend tells it with the profile.</summary>
    static long? GameStart() =>
        DateTime.TryParse(AccountAPI.GetGameStartAt(), CultureInfo.InvariantCulture, out var start) ? TimeUtility.ToSeconds(start) : null;
}
