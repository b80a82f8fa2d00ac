using Ostra.OutGame.Event;

namespace Ostra.InGame.View;

/// <summary>Now and then a film makes more of the points that a battle has brought.</summary>
static class RaidFilm
{
    /// <summary>Ends when the player has answered, at once when there is no offer.</summary>
    /// <param name="show">Shows the points gained and the purse when the film was seen.</param>
    public static async Task OfferAsync(RaidEventResultDto result, Action<int, long> show, CancellationToken cancellation)
    {
        if (!result.ShowMovieReward) return;
        var popup = AppServices.PopupProvider.Provide<EventMovieRewardPopup>();
        popup.OnSuccessShowAd.Subscribe(_ =>
        {
            result.FilmPoints = result.MovieRewardPoints - result.PointsGained;
            EventFilms.Reward(EventKind.Raid, result.RaidId, result.FilmPoints);
            show(result.MovieRewardPoints, result.MovieRewardPointsAfter);
        }).AddTo(popup);
        var prize = BoxGachaAPI.GetMainPrizeCharacterId(RaidMasterAPI.GetBoxGachaId(result.RaidId));
        popup.Setup(prize, CharacterMasterAPI.GetCharacterBattleEntity(prize)?.PieceColor ?? 0, result.MovieRewardBonusRate,
            result.PointsGained, result.MovieRewardPoints);
        await popup.OnClose.FirstAsync(cancellation);
    }
}
