using System.Text.Json.Serialization;

namespace Ostra.InGame.GimmickModel;

/// <summary>A cell to be painted. Once a match or effect has carried paint to the cell, the next piece removed there paints it permanently.</summary>
public sealed class PaintGimmickModel : GimmickBase
{
    readonly ReactiveProperty<int> _currentViewStrength;
    bool _canSpawn;

    [JsonConstructor]
    public PaintGimmickModel(int currentStrength, int x, int y) : base(x, y)
    {
        CurrentStrength = currentStrength;
        _currentViewStrength = new(currentStrength);
    }

    public override GimmickType Type => GimmickType.Paint;
    public override string ResourcePath => "Prefab/InGame/Piece/Gimmick/Piece_Gimmick_Paint";
    [JsonPropertyName("_currentStrength")] public int CurrentStrength { get; private set; }
    [JsonIgnore] public ReadOnlyReactiveProperty<int> CurrentViewStrength => _currentViewStrength;
    [JsonIgnore] public int MaxStrength => 1;
    /// <summary>Whether the cell is painted.</summary>
    [JsonIgnore] public bool IsSpawn => CurrentStrength < 1;

    /// <summary>Sets whether paint has reached the cell, so that the next piece removed on it paints it.</summary>
    public void SetCanSpawn(bool canSpawn) => _canSpawn = canSpawn;

    public override bool TryDelete(IPieceModel? piece, bool force)
    {
        if (piece is null || !_canSpawn || IsSpawn || !IsAt(piece.Cell)) return false;   // a painted cell takes no more paint
        CurrentStrength--;
        return IsSpawn;
    }

    public override void OnPieceDeleted(IPieceModel piece)
    {
        if (IsAt(piece.Cell)) _currentViewStrength.Value = CurrentStrength;
    }

    public override void SetStrength(int strength) => CurrentStrength = strength;
}
