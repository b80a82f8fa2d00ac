namespace Ostra;

/// <summary>Provides ads that players watch for a reward: an ad network, or the game itself with films of its own.</summary>
public interface IRewardedAdService
{
    Observable<Unit> Loaded { get; }
    Observable<Unit> LoadFailed { get; }
    Observable<Unit> DisplayFailed { get; }
    /// <summary>Emits when enough of the ad has been watched for the reward.</summary>
    Observable<Unit> Rewarded { get; }
    /// <summary>Emits when the ad has closed, with or without a reward.</summary>
    Observable<Unit> Hidden { get; }

    /// <summary>Completes when ads can be loaded.</summary>
    Task StartAsync(CancellationToken cancellation);

    /// <summary>Records the player's consent to being shown ads.</summary>
    void GiveConsent();

    /// <summary>Sets whether the player's data must not be sold.</summary>
    void SetDoNotSell(bool isSet);

    /// <param name="options">Limits on the use of data, by the names that ad networks know.
    /// The player's country and state belong to them; 0 lets the network find out.</param>
    void SetDataProcessing(IReadOnlyList<string> options, int country = 0, int state = 0);

    void Load(string adUnitId);
    bool IsReady(string adUnitId);
    void Show(string adUnitId);
    /// <summary>Closes the ad, if one is showing.</summary>
    void Hide();
}
