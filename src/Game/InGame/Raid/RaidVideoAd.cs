using Ostra.OutGame.Event;

namespace Ostra.InGame.View;

/// <summary>Offers a video ad after some raids, for more of the points that the battle has brought.</summary>
static class RaidVideoAd
{
    /// <summary>Completes when the player has answered, or at once if there is no offer.</summary>
    /// <param name="show">Shows the points gained and the new total. Called when the ad has been watched.</param>
    public static async Task OfferAsync(RaidEventResultDto result, Action<int, long> show, CancellationToken cancellation)
    {
        if (!result.ShowMovieReward) return;
        var popup = AppServices.PopupProvider.Provide<EventMovieRewardPopup>();
        popup.OnSuccessShowAd.Subscribe(_ =>
        {
            result.VideoAdPoints = result.MovieRewardPoints - result.PointsGained;
            EventVideoAds.Reward(EventKind.Raid, result.RaidId, result.VideoAdPoints);
            show(result.MovieRewardPoints, result.MovieRewardPointsAfter);
        }).AddTo(popup);
        var prize = BoxGachaAPI.GetMainPrizeCharacterId(RaidMasterAPI.GetBoxGachaId(result.RaidId));
        popup.Setup(prize, CharacterMasterAPI.GetCharacterBattleEntity(prize)?.PieceColor ?? 0, result.MovieRewardBonusRate,
            result.PointsGained, result.MovieRewardPoints);
        await popup.OnClose.FirstAsync(cancellation);
    }
}
