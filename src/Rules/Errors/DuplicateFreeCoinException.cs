using Kestrune;

namespace Ostra;

/// <summary>The player was about to receive free currency a second time.</summary>
/// <param name="gems">The ids of the grants, with the dates on which the backend booked them.</param>
public sealed class DuplicateFreeCoinException(KestruneException cause, IReadOnlyList<(string Id, string SettledAt)> gems,
    Func<string, int?> amountOf)
    : GameErrorCodeException(
        ErrorCodes.CodeOf(cause).ToString(), CommonTexts.GetText("popup_duplicate_free_coin_error_title"), Describe(gems, amountOf),
        FollowUpAction.Through, cause)
{
    public IReadOnlyList<(string Id, string SettledAt)> DuplicateFreeGems { get; } = gems;

    static string Describe(IReadOnlyList<(string Id, string SettledAt)> gems, Func<string, int?> amountOf)
    {
        var row = CommonTexts.GetText("popup_duplicate_free_coin_error_row") + "\n";
        var rows = gems.Where(gem => amountOf(gem.Id) is not null)
            .Select(gem => row.Replace("{Value}", $"{amountOf(gem.Id)}").Replace("{DateTime}", gem.SettledAt));
        return CommonTexts.GetText("popup_duplicate_free_coin_error_desc") + "\n\n" + string.Concat(rows);
    }
}
