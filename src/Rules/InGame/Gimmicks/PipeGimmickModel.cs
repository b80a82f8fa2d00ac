using System.Text.Json.Serialization;

namespace Ostra.InGame.GimmickModel;

/// <summary>A pipe between two cells. Only special pieces damage it, and only if their effects reach both cells before pieces fall again.</summary>
public sealed class PipeGimmickModel : GimmickBase, IBarGimmickModel
{
    readonly ReactiveProperty<int> _currentViewStrength;
    bool _isFirstCellHit, _isSecondCellHit, _isDamagedThisTurn;

    [JsonConstructor]
    public PipeGimmickModel(int currentStrength, int x, int y, bool isDown) : base(x, y)
    {
        CurrentStrength = currentStrength;
        _currentViewStrength = new(currentStrength);
        IsDown = isDown;
    }

    public override GimmickType Type => GimmickType.Pipe;
    public override string ResourcePath => "Prefab/InGame/Piece/Gimmick/Piece_Gimmick_Pipe";
    [JsonPropertyName("_isDown")] public bool IsDown { get; }
    [JsonPropertyName("_currentStrength")] public int CurrentStrength { get; private set; }
    [JsonIgnore] public ReadOnlyReactiveProperty<int> CurrentViewStrength => _currentViewStrength;
    [JsonIgnore] public int MaxStrength => 3;
    [JsonIgnore] public bool CanMatch => true;
    [JsonIgnore] public bool IsDeleted => CurrentStrength < 1;
    public override bool IsDeletedView => _currentViewStrength.Value < 1;

    BoardCell SecondCell => IsDown ? new(X, Y + 1) : new(X + 1, Y);

    public bool CanSwapBetween(int x1, int y1, int x2, int y2) => !Separates(IsDown, x1, y1, x2, y2);

    public override void ResetPass()
    {
        _isFirstCellHit = false;
        _isSecondCellHit = false;
        _isDamagedThisTurn = false;
    }

    public override bool TryDelete(IPieceModel? piece, bool force)
    {
        if (_isDamagedThisTurn || piece is null) return false;
        var area = piece.ReachedCells;
        if (area.Count == 0) return false;

        MarkHit(piece.Cell);
        for (var i = 0; i < area.Count; i++) MarkHit(area[i]);
        if (!_isFirstCellHit || !_isSecondCellHit) return false;

        _isDamagedThisTurn = true;
        CurrentStrength--;
        return IsDeleted;
    }

    void MarkHit(BoardCell cell)
    {
        if (IsAt(cell)) _isFirstCellHit = true;
        else if (cell == SecondCell) _isSecondCellHit = true;
    }

    public override void OnPieceDeleted(IPieceModel piece)
    {
        if (IsAt(piece.Cell) || piece.Cell == SecondCell) SyncViewStrength();
    }

    public override void SyncViewStrength() => _currentViewStrength.Value = CurrentStrength;
    public override void SetStrength(int strength) => CurrentStrength = strength;
}
