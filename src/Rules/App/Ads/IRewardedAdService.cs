namespace Ostra;

/// <summary>Whoever has films that players watch for a reward: an advert network, or the game itself.</summary>
public interface IRewardedAdService
{
    Observable<Unit> Loaded { get; }
    Observable<Unit> LoadFailed { get; }
    Observable<Unit> DisplayFailed { get; }
    /// <summary>The film has been seen as far as it has to be.</summary>
    Observable<Unit> Rewarded { get; }
    /// <summary>The game can be seen again, with or without a reward.</summary>
    Observable<Unit> Hidden { get; }

    /// <summary>Ends when films can be loaded.</summary>
    Task StartAsync(CancellationToken cancellation);

    /// <summary>Whether what is known of the player may be sold, or used for more than to show the film.</summary>
    void AllowDataUse(bool isAllowed);

    void Load(string adUnitId);
    bool IsReady(string adUnitId);
    void Show(string adUnitId);
    /// <summary>Takes the film away, if one is on.</summary>
    void Hide();
}
