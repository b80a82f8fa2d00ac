namespace Ostra.InGame.View;

/// <summary>
/// The field under the pieces: a tile for every cell, and an outline of quarter cells around the field and its holes. Also
/// marks the two cells that change places.
/// </summary>
public sealed class FieldEffectView : SimpleViewBase
{
    internal enum TileKind { None, Base, InCorner, OutLineNextCorner, OutCorner, OutLine }

    /// <summary>Tiles reach a little under their neighbours, or the ground would shine through between them.</summary>
    const float TileOverlap = .026f;
    /// <summary>Plates, paint, rails and warps lie between the tiles and the pieces.</summary>
    const int TileOrder = -100;
    const int Columns = BoardConstants.Columns, Rows = BoardConstants.Rows;

    ClipPlayer _switchPieceFieldEffect = null!;
    Node _fieldObject = null!;
    readonly Dictionary<TileKind, Sprite?> _tileSprites = [];
    readonly bool[,] _isHole = new bool[Columns, Rows];
    ClipPlayer? _swapMarkerA, _swapMarkerB;

    public override void Setup()
    {
        _swapMarkerA = _switchPieceFieldEffect;
        _swapMarkerB = _switchPieceFieldEffect.Node.Copy(_switchPieceFieldEffect.Node.Parent).Get<ClipPlayer>()!;
        _swapMarkerA.Node.Active = _swapMarkerB.Node.Active = false;
        _tileSprites[TileKind.Base] = Load(InGameResourcePaths.Tile);
        _tileSprites[TileKind.InCorner] = Load(InGameResourcePaths.TileInCorner);
        _tileSprites[TileKind.OutCorner] = Load(InGameResourcePaths.TileOutCorner);
        _tileSprites[TileKind.OutLine] = Load(InGameResourcePaths.TileLine);
        _tileSprites[TileKind.OutLineNextCorner] = Load(InGameResourcePaths.TileOut);
        BoardModel.Instance.SwapTouched.Subscribe(ShowSwapMarker).AddTo(this);
        BoardModel.Instance.StageStarted.Subscribe(BuildField).AddTo(this);

        static Sprite? Load(string path) => AppServices.ResourceProvider?.LoadOnScene<Sprite>(path, Engine.Scenes.Active.Name);
    }

    void BuildField(StageSetup setup)
    {
        foreach (var piece in setup.Pieces)
            if (BoardConstants.IsInside(piece.Cell)) _isHole[piece.Cell.X, piece.Cell.Y] = piece.IsEmpty;
        for (var x = 0; x < Columns; x++)
            for (var y = 0; y < Rows; y++)
                if (!_isHole[x, y]) CreateTile($"CellBaseSprite_({x},{y})", TileKind.Base, BoardSpace.At(x, y), BoardSpace.Cell);

        // All quarters of the board and of a ring of half a cell around it.
        for (var i = -1; i <= 2 * Columns; i++)
            for (var j = -1; j <= 2 * Rows; j++)
            {
                var x = i >> 1;
                var y = j >> 1;
                if (!IsNoTileCell(x, y)) continue;
                var isRight = (i & 1) != 0;
                var isBottom = (j & 1) != 0;
                var dx = isRight ? 1 : -1;
                var dy = isBottom ? 1 : -1;
                var beside = IsNoTileCell(x + dx, y);
                var kind = GetOutlineKind(IsNoTileCell(x + dx, y + dy), IsNoTileCell(x, y + dy), beside);
                if (kind == TileKind.None) continue;
                var name = $"CellOutLineSprite_{(isBottom ? "Bottom" : "Top")}{(isRight ? "Right" : "Left")}";
                CreateTile(name, kind, BoardSpace.At(i / 2f - .25f, j / 2f - .25f), BoardSpace.Cell / 2)
                    .Place.Angles = GetOutlineRotation(isRight, isBottom, kind, beside);
            }
    }

    bool IsNoTileCell(int x, int y) => !BoardConstants.IsInside(x, y) || _isHole[x, y];

    Node CreateTile(string name, TileKind kind, Vector3 position, float size)
    {
        var tile = Node.Create(name, _fieldObject);
        tile.SetLayer("Puzzle");
        tile.Place.LocalPosition = position;
        var picture = tile.Add<Picture>();
        picture.Sprite = _tileSprites[kind];
        picture.Size = new Vector2(size + TileOverlap);
        picture.Order = TileOrder;
        return tile;
    }

    /// <param name="corner">Whether the cell diagonally next to the quarter has no tile.</param>
    /// <param name="vertical">Whether the cell above or below the quarter has no tile.</param>
    /// <param name="horizontal">Whether the cell to the left or right of the quarter has no tile.</param>
    internal static TileKind GetOutlineKind(bool corner, bool vertical, bool horizontal) => (vertical, horizontal) switch
    {
        (false, false) => TileKind.InCorner,
        (true, true) => corner ? TileKind.None : TileKind.OutCorner,
        _ => corner ? TileKind.OutLineNextCorner : TileKind.OutLine,
    };

    /// <summary>Degrees about the three axes; some tiles are mirrored.</summary>
    internal static Vector3 GetOutlineRotation(bool isRight, bool isBottom, TileKind kind, bool mirror) => (isRight, isBottom, kind) switch
    {
        (false, false, TileKind.InCorner) => new(0, 0, 270),
        (false, false, TileKind.OutLineNextCorner) => mirror ? new(0, 180, 180) : new(0, 0, 270),
        (false, false, TileKind.OutCorner) => new(0, 0, -180),
        (false, false, TileKind.OutLine) => new(0, 0, mirror ? 180 : 270),
        (true, false, TileKind.InCorner) => new(0, 0, 180),
        (true, false, TileKind.OutLineNextCorner) => mirror ? new(0, 0, 180) : new(180, 0, 90),
        (true, false, TileKind.OutCorner) => new(0, 0, 90),
        (true, false, TileKind.OutLine) => new(0, 0, mirror ? 180 : 90),
        (false, true, TileKind.OutLineNextCorner) => mirror ? Vector3.Zero : new(180, 0, -90),
        (false, true, TileKind.OutCorner) => new(0, 0, 270),
        (false, true, TileKind.OutLine) => new(0, 0, mirror ? 0 : -90),
        (true, true, TileKind.InCorner) => new(0, 0, 90),
        (true, true, TileKind.OutLineNextCorner) => mirror ? new(0, 180, 0) : new(0, 0, 90),
        (true, true, TileKind.OutLine) => new(0, 0, mirror ? 0 : 90),
        _ => Vector3.Zero,
    };

    void ShowSwapMarker(BoardCell cell)
    {
        var marker = _swapMarkerB!.Node.Active ? _swapMarkerA! : _swapMarkerB;
        marker.Node.Active = true;
        marker.Place.LocalPosition = BoardSpace.At(cell);
        marker.Play("Show", () => marker.Node.Active = false);
    }
}
