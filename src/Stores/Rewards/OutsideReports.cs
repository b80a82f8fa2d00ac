using Kestrune;

namespace Ostra.Stores;

/// <summary>Tells the backend which rewards from outside the player has got.</summary>
static class OutsideReports
{
    /// <param name="pending">Given, but not yet told.</param>
    /// <param name="offered">What the backend still waits for. The others it has noted, though its answer got lost.</param>
    public static async Task TellAsync(string[] pending, string[] offered, Func<string[], CancellationToken, Task> tell,
        Action<IReadOnlyCollection<string>> markTold,
        Action<IReadOnlyCollection<string>, string> markRefused, CancellationToken cancellation)
    {
        markTold([.. pending.Except(offered)]);
        string[] left = [.. pending.Intersect(offered)];
        if (left.Length == 0) return;
        try
        {
            await tell(left, cancellation);
            markTold(left);
        }
        catch (KestruneReceiveOfferWallRewardDuplicatedException known)
        {
            markRefused([.. known.DuplicateRewards.Select(reward => reward.Id)], "Duplicate");
        }
        catch (KestruneReceiveExternalPaymentRewardDuplicatedException known)
        {
            markRefused([.. known.DuplicateRewards.Select(reward => reward.Id)], "Duplicate");
        }
        catch (KestruneReceiveOfferWallRewardNotRegisteredException strange)
        {
            markRefused(strange.NotRegisteredAchievedIds, "NotRegistered");
        }
        catch (KestruneReceiveExternalPaymentRewardNotRegisteredException strange)
        {
            markRefused(strange.NotRegisteredTransactionIds, "NotRegistered");
        }
        catch (Exception unsent)
        {
            Log.Warning($"receipt is told next time: {unsent.Message}");
        }
    }
}
