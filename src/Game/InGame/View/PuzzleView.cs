using Ostra.InGame.GimmickModel;
using Ostra.InGame.View.Gimmick;
using Ostra.InGame.View.Piece;

namespace Ostra.InGame.View;

/// <summary>
/// The board on the screen: one view for each piece, large piece and gimmick of the model. It only reads the model; the
/// other part tells it when everything has come to rest.
/// </summary>
public sealed partial class PuzzleView : SimpleViewBase
{
    const string PieceFolder = "Prefab/InGame/Piece/";

    Node _pieceViewRoot = null!;
    CharacterAreaView? _characterAreaView;
    Box? _uiCanvasRectTransform;
    Camera? _uiCamera, _puzzleCamera;
    Node? _cutInArea;

    readonly List<PieceView> _pieceViews = [];
    readonly List<LargePieceView> _largePieceViews = [];
    readonly HashSet<PieceView> _deletingPieceViews = [];
    readonly Dictionary<IGimmickModel, GimmickView> _gimmickViews = [];
    readonly Dictionary<int, Node> _entryNodesByRow = [];
    readonly OneShotTimer _forceCancelTimer = new();

    static BoardModel Board => BoardModel.Instance;

    public IReadOnlyList<PieceView> PieceViews => _pieceViews;
    public IReadOnlyList<LargePieceView> LargePieces => _largePieceViews;

    public override void Setup()
    {
        SetupWaiting();
        // The model fills its lists when the stage starts, after all views are set up.
        Board.Pieces.Added.Subscribe(OnPieceAdded).AddTo(this);
        Board.LargePieces.Added.Subscribe(CreateLargePieceView).AddTo(this);
        Board.Gimmicks.Added.Subscribe(OnGimmickAdded).AddTo(this);
        Board.Gimmicks.Removed.Subscribe(gimmick => _gimmickViews.Remove(gimmick)).AddTo(this);
        Board.InputReopened.Subscribe(_ => Node.Run(() => WaitForBoardSettledAsync(shouldCheckFall: false))).AddTo(this);
        Board.FallStarted.Subscribe(hasRemoved => Node.Run(() => WaitForBoardSettledAsync(hasRemoved))).AddTo(this);
        Board.Shuffled.Subscribe(cells => Node.Run(() => PlayShuffleSequence(cells))).AddTo(this);
        Board.InitialShuffled.Subscribe(_ => ShowAllPieces()).AddTo(this);
    }

    protected override void OnDestroy() => _forceCancelTimer.Stop();

    internal static string GetPieceResourcePath(PieceModel piece) => piece is RemainingSkillPieceModel
        ? PieceFolder + "CharaSkill/Piece_CharaSkill_Drop" : piece.Type switch
        {
            PieceType.KickVertical or PieceType.KickHorizontal => PieceFolder + "Special/Piece_Special_Kick",
            PieceType.Punch => PieceFolder + "Special/Piece_Special_Punch",
            PieceType.Fire => PieceFolder + "Special/Piece_Special_Spirit",
            PieceType.Fall => InGameAssetPaths.Views.Pieces.Fall,
            PieceType.TrapDrum => InGameAssetPaths.Views.Pieces.Drum,
            PieceType.TrapCone => InGameAssetPaths.Views.Pieces.Cone,
            PieceType.TrapWoodenBox => InGameAssetPaths.Views.Pieces.WoodenBox,
            PieceType.TrapTaiyakiMaker => InGameAssetPaths.Views.Pieces.TaiyakiMaker,
            PieceType.TrapSmoke => InGameAssetPaths.Views.Pieces.Smoke,
            _ => PieceFolder + "Piece_Normal",
        };

    T? Create<T>(string path) where T : class => Create<T>(path, _pieceViewRoot);
    static T? Create<T>(string path, Node parent) where T : class => ResourceLoader.LoadTemplate(path)?.Create<T>(parent);

    void OnPieceAdded(PieceModel piece)
    {
        if (piece is SkillPieceModel skill and not RemainingSkillPieceModel) CreateCharaPieceView(skill);
        // The cells of a large drum are shown by the drum.
        else if (piece.Type != PieceType.TrapLargeDrumCell && Create<PieceView>(GetPieceResourcePath(piece), EntryNodeOf(piece)) is { } view)
        {
            Watch(view, piece);
            view.Setup(piece, PieceViews);
            if (view.Node.Parent != _pieceViewRoot) view.Home = _pieceViewRoot;
        }
    }

    /// <summary>
    /// Returns the parent of a new piece, which hides it until it has fallen into the field. Where pieces enter further down, it hides more.
    /// </summary>
    Node EntryNodeOf(PieceModel piece)
    {
        var column = piece.GeneratePosition.X;
        var row = piece.GeneratePosition.Y;
        // Pieces that come back on a rail don't fall in: their position is where they left the rail.
        if (row == 0 || piece.Cell.Y >= row) return _pieceViewRoot;
        if (!Board.Setup.StageParameter.PieceAppearancePointParameters.Exists(point => point.X == column && point.Y == row)) return _pieceViewRoot;
        if (_entryNodesByRow.TryGetValue(row, out var entry)) return entry;
        _entryNodesByRow[row] = entry = Node.Create($"entry-{row}", _pieceViewRoot.Parent);
        entry.SetLayer(_pieceViewRoot.Layer);
        var whole = _pieceViewRoot.Get<ClipBox>()!;
        var cut = entry.Add<ClipBox>();
        var above = row * BoardSpace.Cell;
        cut.Area = whole.Area - new Vector2(0, above);
        cut.Middle = whole.Middle - new Vector2(0, above / 2);
        cut.Margin = whole.Margin;
        return entry;
    }

    void Watch(PieceView view, PieceModel piece)
    {
        _pieceViews.Add(view);
        piece.Deleted.Subscribe(_ => _deletingPieceViews.Add(view)).AddTo(view);
        piece.KillStarted.Subscribe(_ => PlayPushEffect(view.Place.Position, piece.Type)).AddTo(view);
        view.OnDelete.Merge(view.OnDeleteWarpIn).Subscribe(OnPieceViewDeleted).AddTo(view);
    }

    void CreateCharaPieceView(SkillPieceModel piece)
    {
        var isPair = CharacterMasterAPI.GetCharacterEntity(piece.CharacterUniqId) is { CharacterId1: > 0 };
        if (Create<CharaPieceView>(PieceFolder + "CharaSkill/Piece_CharaSkill" + (isPair ? "_Pair" : "")) is not { } view) return;
        var owner = piece.SourceCharacterIds.FirstOrDefault();
        var cell = _characterAreaView?.MyCharaViews.FirstOrDefault(character => character.Index == owner);
        var gauge = cell is null ? Vector3.Zero : UiToBoardWorldPosition(cell.GaugeCenterPosition);
        Watch(view, piece);
        view.Setup(piece, gauge.Flat(), _cutInArea, PieceViews);
    }

    void CreateLargePieceView(ILargePieceModel piece)
    {
        var path = piece.Type == PieceType.TrapLargeDrum ? InGameAssetPaths.Views.Pieces.BigDrum : PieceFolder + "Piece_Normal";
        if (Create<LargePieceView>(path) is not { } view) return;
        _largePieceViews.Add(view);
        view.Setup(piece);
        view.OnDelete.Subscribe(gone => _largePieceViews.Remove(gone)).AddTo(view);
    }

    void OnGimmickAdded(IGimmickModel gimmick)
    {
        if (gimmick is not (PlateGimmickModel or PipeGimmickModel or SteelFrameGimmickModel or WarpGimmickModel or RailGimmickModel
            or PaintGimmickModel or FallPieceRemoveGimmickModel)) return;
        if (Create<GimmickView>(gimmick.ResourcePath) is not { } view) return;
        view.Setup(gimmick);
        _gimmickViews[gimmick] = view;
    }

    void OnPieceViewDeleted(PieceView view)
    {
        if (!view.StaysAfterDeletion) _pieceViews.Remove(view);
        _deletingPieceViews.Remove(view);
    }

    /// <summary>The point on the board's plane under a point of the interface.</summary>
    public Vector3 UiToBoardWorldPosition(Vector3 position)
    {
        if (_uiCamera is null || _puzzleCamera is null || _uiCanvasRectTransform is null) return Vector3.Zero;
        var ray = _puzzleCamera.Ray(_uiCamera.ToScreen(position));
        return ray.IntersectPlane(_uiCanvasRectTransform.Node.Place.Position, Vector3.UnitZ) ?? Vector3.Zero;
    }

    /// <summary>The point of the interface that lies over a point of the board.</summary>
    public Vector3 BoardToUiWorldPosition(Vector3 position) =>
        _uiCamera is null || _puzzleCamera is null ? position : _uiCamera.ToWorld(_puzzleCamera.ToScreen(position));

    /// <summary>A punch makes the pieces around it swing, the nearer ones further.</summary>
    void PlayPushEffect(Vector3 center, PieceType type)
    {
        const float delay = .125f;
        switch (type)
        {
            case PieceType.Punch:
                PushPiecesAround(center, outer: 5, inner: 2, strength: .05f, duration: .4f, delay);
                break;
            case PieceType.PunchPunchVertical or PieceType.PunchPunchHorizontal:
                PushPiecesAround(center, outer: 20, inner: 4, strength: .08f, duration: .6f, delay);
                break;
        }
    }

    void PushPiecesAround(Vector3 center, float outer, float inner, float strength, float duration, float delay)
    {
        foreach (var view in _pieceViews)
        {
            if (!view.IsAlive()) continue;
            var away = view.Place.Position - center;
            var square = away.LengthSquared();
            if (square > outer || square < inner) continue;
            view.MoveForEffect([Vector3.Zero, away * (outer / square * strength), Vector3.Zero], duration, delay);
        }
    }
}
