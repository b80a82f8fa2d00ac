/*
 * Reduces the status of plays or of reverts to the three values that `NutsAdConfirmPopup` needs,
 * so that one popup serves both.
 */
using Ostra.Nuts.InGame.SortPuzzle;

namespace Ostra.Nuts.InGame;

/// <param name="Limit">The daily limit with a pass.</param>
public sealed record NutsAidStatus(bool CanUse, int Limit, int Remaining)
{
    public static NutsAidStatus Of(NutsPlayStatus status) => new(status.CanPlay, status.VipLimit, status.RemainingPlays);
    public static NutsAidStatus Of(RevertStatus status) => new(status.CanRevert, status.VipLimit, status.Remaining);
}
