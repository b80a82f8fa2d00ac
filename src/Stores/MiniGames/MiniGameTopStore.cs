using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The start screen of one mini-game: what the player has reached in it.</summary>
public sealed class MiniGameTopStore : LazySingleton<MiniGameTopStore>
{
    public MiniGameBaseEntity? Master { get; private set; }
    public MiniGameType Kind => (MiniGameType)(Master?.MiniGameType ?? 0);
    public Signal<Unit> Maintenance { get; } = new();
    public Signal<IMiniGameTop> TopInfo { get; } = new();

    public void Initialize(int miniGameId)
    {
        Master = MiniGameMasterAPI.GetMiniGameEntity(miniGameId);
        if (Master is null) SceneNavigator.GoBack(new MiniGameTopSceneContext());
        else if (Master.IsMaintenance) Maintenance.Publish();
        else if (Kind == MiniGameType.Nuts) TopInfo.Publish(ReadNuts(miniGameId));
        else TopInfo.Publish(new MiniGameTopEntryDto(miniGameId, MiniGameAPI.Find(miniGameId, Kind)?.BestScore ?? 0));
    }

    static MiniGameTopScoreDto ReadNuts(int miniGameId)
    {
        var bench = MiniGameAPI.GetNuts(miniGameId);
        return new(miniGameId, bench.CurrentStageNumber, bench.TotalPlayCount);
    }
}
