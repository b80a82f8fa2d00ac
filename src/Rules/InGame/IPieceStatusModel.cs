namespace Ostra.InGame;

/// <summary>A layer on a piece, such as a chain, that changes how it behaves until hits have destroyed the layer.</summary>
public interface IPieceStatusModel
{
    string ResourcePath { get; }
    bool IsBroken { get; }
    /// <summary>Whether the layer is already shown as destroyed. The piece then removes the layer.</summary>
    bool IsDeletedView { get; }
    PieceStatusType Type { get; }
    bool PlaySpawn { get; }

    void ResetPass();
    /// <summary>Called when <paramref name="source"/> hits the piece that has this layer. Returns whether the layer is destroyed.</summary>
    bool TryDelete(IPieceModel? source, bool force);
    bool TakeNeighbourHit(IPieceModel neighbour);
    void OnPieceDeleted(int pieceId);
    void SyncViewStrength();
    bool BlocksMove { get; }
    bool BlocksDelete { get; }
    void SetPlaySpawn(bool playSpawn);
    void SetStrength(int strength);
}
