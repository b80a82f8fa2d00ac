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
        var text = CommonTexts.GetText("popup_duplicate_free_coin_error_desc") + "\n\n";
        foreach (var (id, settledAt) in gems)
            if (amountOf(id) is { } amount) text += row.Replace("{Value}", $"{amount}").Replace("{DateTime}", settledAt);
        return text;
    }
}
