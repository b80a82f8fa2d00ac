namespace Ostra.InGame;

/// <summary>A chain holds its piece until it is worn away. Only hits on the piece itself wear it.</summary>
public sealed class ChainStatusModel(int strength, bool playSpawn) : IPieceStatusModel
{
    readonly HashSet<int> _damageCausePieceIds = [];
    Watched<int> _currentViewStrength = new(strength);
    int _currentStrength = strength;

    public int CurrentStrength => _currentStrength;
    public ReadOnlyReactiveProperty<int> CurrentViewStrength => _currentViewStrength.Stream;
    public string ResourcePath => "Prefab/InGame/Piece/Status/Piece_Status_Chain";
    public PieceStatusType Type => PieceStatusType.Chain;
    public bool IsBroken => _currentStrength < 1;
    public bool IsDeletedView => _currentViewStrength.Value < 1;
    public bool PlaySpawn { get; private set; } = playSpawn;
    public bool BlocksMove => true;
    public bool BlocksDelete => true;

    public void ResetPass() => _damageCausePieceIds.Clear();

    public bool TryDelete(IPieceModel? source, bool force)
    {
        _currentStrength--;
        if (source is not null) _damageCausePieceIds.Add(source.Id);
        return IsBroken;
    }

    public bool TakeNeighbourHit(IPieceModel neighbour) => false;

    public void OnPieceDeleted(int pieceId)
    {
        if (_damageCausePieceIds.Remove(pieceId) || _damageCausePieceIds.Count == 0) _currentViewStrength.Value = _currentStrength;
    }

    public void SyncViewStrength() => _currentViewStrength.Value = _currentStrength;
    public void SetPlaySpawn(bool playSpawn) => PlaySpawn = playSpawn;
    public void SetStrength(int strength) => _currentStrength = strength;
}
