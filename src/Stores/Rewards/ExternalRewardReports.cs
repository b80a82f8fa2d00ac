using Kestrune;

namespace Ostra.Stores;

/// <summary>Tells the backend which rewards of the web shop and the offer wall the player has received.</summary>
static class ExternalRewardReports
{
    /// <param name="pending">Rewards that were given, but that the backend hasn't confirmed yet.</param>
    /// <param name="offered">Rewards that the backend still offers. It has recorded the others, even if its answer got lost.</param>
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
            Log.Warning($"the backend will be told about received rewards next time: {unsent.Message}");
        }
    }
}
