using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>Two keys for one thing: a film brings it, and a pass saves the film.</summary>
static class FilmOffer
{
    public static void Bind(CommonButton film, CommonButton free, Component owner, Action<bool>? isFreeNow = null) =>
        VipPassStore.Instance.Passes.Subscribe(passes =>
    {
        var isFree = passes?.EnableSkipCm == true;
        (free.Node.Active, film.Node.Active) = (isFree, !isFree);
        isFreeNow?.Invoke(isFree);
    }).AddTo(owner);
}
