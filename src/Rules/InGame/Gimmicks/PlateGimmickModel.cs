using System.Text.Json.Serialization;

namespace Ostra.InGame.GimmickModel;

/// <summary>A plate under a piece. Each piece removed on it damages it, except for traps.</summary>
public sealed class PlateGimmickModel : GimmickBase
{
    readonly ReactiveProperty<int> _currentViewStrength;

    [JsonConstructor]
    public PlateGimmickModel(int currentStrength, int x, int y) : base(x, y)
    {
        CurrentStrength = currentStrength;
        _currentViewStrength = new(currentStrength);
    }

    public override GimmickType Type => GimmickType.Plate;
    public override string ResourcePath => "Prefab/InGame/Piece/Gimmick/Piece_Gimmick_Plate";
    [JsonPropertyName("_currentStrength")] public int CurrentStrength { get; private set; }
    [JsonIgnore] public ReadOnlyReactiveProperty<int> CurrentViewStrength => _currentViewStrength;
    [JsonIgnore] public bool IsDeleted => CurrentStrength < 1;
    public override bool IsDeletedView => _currentViewStrength.Value < 1;

    public override bool TryDelete(IPieceModel? piece, bool force)
    {
        if (piece is null || !IsAt(piece.Cell) || InGameConst.TrapPieceTypes.Contains(piece.Type)) return false;
        CurrentStrength--;
        return IsDeleted;
    }

    public override void OnPieceDeleted(IPieceModel piece)
    {
        if (IsAt(piece.Cell)) _currentViewStrength.Value = CurrentStrength;
    }

    public override void SetStrength(int strength) => CurrentStrength = strength;
}
