namespace Ostra;

/// <summary>Where the game tells how it is played.</summary>
public interface IAnalyticsService
{
    /// <param name="userId">Empty for a player without an account.</param>
    void Start(string userId);

    /// <param name="id">Its parts with ":" between them.</param>
    void SendDesignEvent(string id, float? value);
}
