namespace Ostra.InGame;

/// <summary>A layer on a piece, such as a chain, that changes how it behaves until hits have destroyed the layer.</summary>
public interface IPieceStatusModel
{
    string ResourcePath { get; }
    bool IsBroken { get; }
    /// <summary>Whether the status is broken and also shown so. The piece then removes it.</summary>
    bool IsDeletedView { get; }
    PieceStatusType Type { get; }
    bool PlaySpawn { get; }

    void ResetPass();
    /// <summary>Takes the hit of <paramref name="source"/> on the piece below. Returns whether the status is broken.</summary>
    bool TryDelete(IPieceModel? source, bool force);
    bool TakeNeighbourHit(IPieceModel neighbour);
    void OnPieceDeleted(int pieceId);
    void SyncViewStrength();
    bool BlocksMove { get; }
    bool BlocksDelete { get; }
    void SetPlaySpawn(bool playSpawn);
    void SetStrength(int strength);
}
