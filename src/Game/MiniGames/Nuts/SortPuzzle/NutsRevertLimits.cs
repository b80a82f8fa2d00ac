namespace Ostra.Nuts.InGame.SortPuzzle;

/// <param name="FreeRemaining">How many are left without an ad.</param>
public sealed record RevertStatus(bool CanRevert, bool NeedsAd, int FreeRemaining, int Remaining, int VipLimit);

/// <summary>How many moves can still be taken back today.</summary>
public sealed class NutsRevertLimits(int miniGameId)
{
    public RevertStatus GetRevertStatus(bool hasPass)
    {
        var vipLimit = MiniGameConstants.GetInt("nuts_vip_pass_daily_revert_count_limit");
        var limit = hasPass ? vipLimit : MiniGameConstants.GetInt("nuts_non_vip_pass_daily_revert_count_limit");
        var free = hasPass ? vipLimit : MiniGameConstants.GetInt("nuts_non_vip_pass_daily_revert_count_appeal");
        var row = MiniGameAPI.FindToday(miniGameId, MiniGameType.Nuts);
        // Extra reverts that were given as compensation are used up first. `CountRevert` subtracts them, so they can't be used twice.
        var used = row?.DailyRevertCount ?? 0;
        var extra = row?.CompDailyRevertCount ?? 0;
        var left = Math.Max(0, limit + extra - used);
        var freeLeft = Math.Min(left, extra + Math.Max(0, free - used));
        var needsAd = !hasPass && extra <= 0 && used >= free;
        return new(CanRevert: left > 0, needsAd, freeLeft, left, vipLimit);
    }

    public void CountRevert() => MiniGameAPI.CountRevert(miniGameId, MiniGameType.Nuts);
}
