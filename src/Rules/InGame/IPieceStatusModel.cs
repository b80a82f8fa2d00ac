namespace Ostra.InGame;

/// <summary>A layer on a piece that changes how it behaves until it is worn away.</summary>
public interface IPieceStatusModel
{
    string ResourcePath { get; }
    bool IsBroken { get; }
    /// <summary>The view has caught up with the break: the piece drops the status.</summary>
    bool IsDeletedView { get; }
    PieceStatusType Type { get; }
    bool PlaySpawn { get; }

    void ResetPass();
    /// <summary>The piece below was about to be deleted by <paramref name="source"/>.</summary>
    bool TryDelete(IPieceModel? source, bool force);
    bool TakeNeighbourHit(IPieceModel neighbour);
    void OnPieceDeleted(int pieceId);
    void SyncViewStrength();
    bool BlocksMove { get; }
    bool BlocksDelete { get; }
    void SetPlaySpawn(bool playSpawn);
    void SetStrength(int strength);
}
