using System.Text.Json.Serialization;

namespace Ostra.InGame.GimmickModel;

/// <summary>An unbreakable wall between two cells. Matches don't extend across it.</summary>
public sealed class SteelFrameGimmickModel : GimmickBase, IBarGimmickModel
{
    readonly Subject<bool> _onDamage = new();

    [JsonConstructor]
    public SteelFrameGimmickModel(int x, int y, bool isDown, bool displayUpperJoint, bool displayBottomJoint) : base(x, y)
    {
        IsDown = isDown;
        DisplayUpperJoint = displayUpperJoint;
        DisplayBottomJoint = displayBottomJoint;
    }

    public override GimmickType Type => GimmickType.SteelFrame;
    public override string ResourcePath => "Prefab/InGame/Piece/Gimmick/Piece_Gimmick_SteelFrame";
    [JsonPropertyName("_isDown")] public bool IsDown { get; }
    [JsonPropertyName("_displayUpperJoint")] public bool DisplayUpperJoint { get; }
    [JsonPropertyName("_displayBottomJoint")] public bool DisplayBottomJoint { get; }
    [JsonIgnore] public Observable<bool> OnDamage => _onDamage;
    [JsonIgnore] public int CurrentStrength => 1;
    [JsonIgnore] public int MaxStrength => 1;
    [JsonIgnore] public bool CanMatch => false;

    public bool CanSwapBetween(int x1, int y1, int x2, int y2) => !Separates(IsDown, x1, y1, x2, y2);

    public override bool TryDelete(IPieceModel? piece, bool force)
    {
        if (piece is not null && piece.ReachedCells.Count > 0) _onDamage.OnNext(true);
        return false;
    }
}
