using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The entrance of one mini-game: what the player has reached in it.</summary>
public sealed class MiniGameTopStore : LazySingleton<MiniGameTopStore>
{
    public MiniGameBaseEntity? Master { get; private set; }
    public MiniGameType Kind => (MiniGameType)(Master?.MiniGameType ?? 0);
    public Signal<Unit> Maintenance { get; } = new();
    public Signal<IMiniGameTop> TopInfo { get; } = new();

    public void Initialize(int miniGameId)
    {
        Master = MiniGameMasterAPI.GetMiniGameEntity(miniGameId);
        if (Master is null) SceneNavigator.ChangeScene(new MiniGameTopSceneContext(Scenes.Active.Name));
        else if (Master.IsMaintenance) Maintenance.Publish();
        else if (Kind == MiniGameType.Nuts) TopInfo.Publish(ReadNuts(miniGameId));
        else TopInfo.Publish(new MiniGameTopEntryDto(miniGameId, MiniGameAPI.Find(miniGameId, Kind)?.BestScore ?? 0));
    }

    /// <summary>A new day brings new plays and new undos.</summary>
    static MiniGameTopScoreDto ReadNuts(int miniGameId)
    {
        const MiniGameType Nuts = MiniGameType.Nuts;
        var row = MiniGameAPI.Find(miniGameId, Nuts);
        if (row is null) row = MiniGameAPI.SaveState(miniGameId, Nuts, 0, 0, 0, 0, 0, currentStage: 1, currentStageNumber: 1, 0);
        else if (TimeUtility.HasDayChangedSince(row.LastPlayDate))
            row = MiniGameAPI.SaveState(miniGameId, Nuts, 0, row.TotalPlayCount, row.LastClearDate, row.LastPlayDate, 0, row.CurrentStage, row.CurrentStageNumber, 0);
        return new(miniGameId, row.CurrentStageNumber, row.TotalPlayCount);
    }
}
