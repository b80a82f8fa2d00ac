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

    /// <summary>The player agrees to be shown films.</summary>
    void GiveConsent();

    /// <summary>What is known of the player is not for sale.</summary>
    void SetDoNotSell(bool isSet);

    /// <param name="options">Limits on the use of data, by the names that networks know. With them the player's country and state, 0 where
    /// the network is to find out.</param>
    void SetDataProcessing(IReadOnlyList<string> options, int country = 0, int state = 0);

    void Load(string adUnitId);
    bool IsReady(string adUnitId);
    void Show(string adUnitId);
    /// <summary>Takes the film away, if one is on.</summary>
    void Hide();
}
