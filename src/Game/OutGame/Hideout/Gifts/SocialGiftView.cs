using Ostra.Stores;

namespace Ostra.OutGame.Hideout;

/// <summary>
/// Hands over the gifts earned by likes when the player enters their hideout. The player receives all
/// of them before the first is shown, and so can leave early without losing any.
/// </summary>
public sealed class SocialGiftView : Component
{
    public async Task StartGiftProgress(CancellationToken cancellation)
    {
        List<SocialGift> gifts = [];
        for (var left = HideoutSocialStore.Instance.LikeRewardState.CurrentValue?.ReceivableCount ?? 0; left > 0; left--)
        {
            if (await ReceiveAsync(SocialActions.ReceiveSocialGift, "social-gift-view-publish-receiv-social-gift-error-title",
                "social-gift-view-publish-receive-social-gift-error-description", cancellation)
                is not { } received) break;
            gifts.Add(received);
        }
        foreach (var gift in gifts)
        {
            if (await ShowReceiveGift(gift, ReceiveBonusAsync, cancellation) is not { } bonus) continue;
            await ShowReceiveGift(bonus, null, cancellation);
            Analytics.GiftWatchAds(bonus.EntryId);
        }
    }

    /// <returns>Null if there are no gifts at the moment, or after a failure: the player has been told, and can receive the gift next time.</returns>
    static async Task<SocialGift?> ReceiveAsync(Func<CancellationToken, Task<SocialGift?>> receive, string errorTitle, string errorText,
        CancellationToken cancellation)
    {
        try
        {
            return await receive(cancellation);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception(failure);
            await HideoutErrorHandler.ShowErrorAsync(failure, LocalizedText.Get(errorTitle), LocalizedText.Get(errorText));
            return null;
        }
    }

    static Task<SocialGift?> ReceiveBonusAsync(CancellationToken cancellation) =>
        ReceiveAsync(_ => Task.FromResult(SocialActions.ReceiveBonusSocialGift()),
        "social-gift-view-publish-receive-bonus-social-gift-error-title",
        "social-gift-view-publish-receive-bonus-social-gift-error-description", cancellation);

    /// <summary>Closes the popup if the player leaves the hideout, so that it doesn't cover the next screen. The gift is theirs already.</summary>
    static async Task<SocialGift?> ShowReceiveGift(SocialGift gift, Func<CancellationToken, Task<SocialGift?>>? receiveBonus,
        CancellationToken cancellation)
    {
        cancellation.ThrowIfCancellationRequested();
        var popup = AppServices.PopupProvider.Provide<SocialReceiveGiftPopup>();
        using var _ = cancellation.Register(() =>
        {
            if (popup.IsAlive()) popup.HideImmediately();
        });
        popup.Setup(gift, receiveBonus);
        return await popup.ShowStaging(cancellation);
    }
}
