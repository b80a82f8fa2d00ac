namespace Ostra;

/// <summary>Receives events about how the game is played.</summary>
public interface IAnalyticsService
{
    /// <param name="userId">Empty for a player without an account.</param>
    void Start(string userId);

    /// <param name="id">The parts of the event's name, separated by ":".</param>
    void SendDesignEvent(string id, float? value);
}
