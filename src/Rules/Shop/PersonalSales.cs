using System.Globalization;

namespace Ostra;

/// <summary>Offers that begin and end at a different time for each player.</summary>
static class PersonalSales
{
    /// <returns>
    /// When the sale will end for this player: 0 if it follows the shop's own dates, null if the player doesn't meet the condition yet.
    /// </returns>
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

    /// <summary>Returns when the player first started the game, in seconds, or null if the backend hasn't sent it with the profile.</summary>
    static long? GameStart() =>
        DateTime.TryParse(AccountAPI.GetGameStartAt(), CultureInfo.InvariantCulture, out var start) ? TimeUtility.ToSeconds(start) : null;
}
