namespace Ostra;

/// <summary>The common interface of game passes, which have a free and a premium track. Event passes don't implement it.</summary>
public interface GamePassModel
{
    int Id { get; }
    RewardRoute Route { get; }
    RewardSource Source { get; }
    bool IsPremium { get; }
    bool IsNew { get; }
    bool HasReceivableReward { get; }
    bool IsAllReceived { get; }
    IGamePassViewDto? FindDetail(int detailId);
}
