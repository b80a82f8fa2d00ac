using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>Shows one of two buttons for the same reward: one plays an ad first, the other is for players whose pass saves them the ad.</summary>
static class FilmOffer
{
    public static void Bind(CommonButton film, CommonButton free, Component owner, Action<bool>? isFreeNow = null) =>
        VipPassStore.Instance.Passes.Subscribe(passes =>
    {
        var isFree = passes?.EnableSkipCm == true;
        free.Node.Active = isFree;
        film.Node.Active = !isFree;
        isFreeNow?.Invoke(isFree);
    }).AddTo(owner);
}
