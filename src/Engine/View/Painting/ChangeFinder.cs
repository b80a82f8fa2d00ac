using SkiaSharp;

namespace Engine;

/// <summary>
/// Finds what has to be painted again. When a popup opens, an overlay darkens the screen behind it over a few frames, though nothing moves
/// there. So the background, which is everything below the overlay, is painted once and kept, and in each frame only the overlay is painted on top.
/// </summary>
sealed class ChangeFinder(DrawCommandList commands)
{
    /// <summary>How an area gets its background.</summary>
    public enum BackgroundSource : byte
    {
        /// <summary>It is painted, as it has changed, or as there is no overlay.</summary>
        Painted,

        /// <summary>It is painted and copied: it is the same as in the last frame, but there is no copy yet.</summary>
        PaintedAndKept,

        /// <summary>It is copied from the last frame: the overlay is new, so the target still shows the background.</summary>
        LastFrame,

        /// <summary>It is restored from its copy.</summary>
        Copy,
    }

    /// <param name="Tile">The first tile of the area.</param>
    public readonly record struct Change(int Tile, SKRectI Area, BackgroundSource Background);

    Change[] _changes = [];
    ulong[] _hashes = [], _backgroundHashes = [];
    PixelBuffer _target = null!;

    /// <summary>The number of areas to paint.</summary>
    public int Count { get; private set; }
    public Change this[int index] => _changes[index];

    /// <summary>
    /// The index of the overlay: a translucent command that covers the whole target, or
    /// the lowest of several in a row. Equals the number of commands if there is none.
    /// </summary>
    public int Overlay { get; private set; }

    /// <summary>Finds the areas in which the commands differ from what was last painted there.</summary>
    public void Find(PixelBuffer target)
    {
        _target = target;
        Overlay = FindOverlay();
        HashTiles();
        ListChanges();
        Array.Copy(_backgroundHashes, target.BackgroundHashes, target.Hashes.Length);
        // The hashes of a later pass don't include what was painted before it, so the next frame can't be compared with them.
        if (commands.IsLaterPass) target.ForgetHashes();
        else Array.Copy(_hashes, target.Hashes, target.Hashes.Length);
    }

    int FindOverlay()
    {
        const float Tolerance = DrawCommand.MaxRoundingPixels;
        var nearlyAll = new SKRect(Tolerance, Tolerance, _target.Width - Tolerance, _target.Height - Tolerance);
        var overlay = commands.Count;
        for (var i = commands.Count - 1; i >= 0; i--)
        {
            ref readonly var command = ref commands[i];
            var isFound = overlay < commands.Count;
            if (command.Kind == DrawKind.EndLayer && !isFound)
            {
                // Skip masked layers: a command in one of them can't be the overlay.
                while (commands[i].Kind != DrawKind.BeginLayer) i--;
                continue;
            }
            var coversAll = command.Clip < 0 && command.Bounds.Contains(nearlyAll);
            var canBeOverlay = command.Kind == DrawKind.Fill || command.Kind == DrawKind.Image && isFound;
            if (coversAll && canBeOverlay) overlay = i;
            else if (isFound) break;
        }
        return overlay;
    }

    /// <summary>Combines the hashes of all commands that touch a tile, for each tile and for its background.</summary>
    void HashTiles()
    {
        var tiles = _target.Hashes.Length;
        if (_hashes.Length < tiles)
        {
            _hashes = new ulong[tiles];
            _backgroundHashes = new ulong[tiles];
            _changes = new Change[tiles];
        }
        Array.Fill(_hashes, commands.StartsTransparent ? 1ul : 2ul, 0, tiles);
        for (var i = 0; i < commands.Count; i++)
        {
            ref readonly var command = ref commands[i];
            if (i == Overlay) Array.Copy(_hashes, _backgroundHashes, tiles);
            if (command.Batch is { } batch)
                for (var copy = 0; copy < batch.Count; copy++) AddHash(command.Matrix.Map(batch.BoundsOf(copy)), command.Hash);
            else AddHash(command.Bounds, command.Hash);
        }
        if (Overlay == commands.Count) Array.Copy(_hashes, _backgroundHashes, tiles);
    }

    void AddHash(SKRect bounds, ulong hash)
    {
        bounds.Inflate(DrawCommand.MaxRoundingPixels, DrawCommand.MaxRoundingPixels);
        var tiles = _target.TilesOf(bounds);
        for (var row = tiles.Top; row < tiles.Bottom; row++)
        {
            var first = row * _target.Columns;
            for (var tile = first + tiles.Left; tile < first + tiles.Right; tile++) _hashes[tile] = FastHash.Combine(_hashes[tile], hash);
        }
    }

    /// <summary>Lists the runs of changed tiles in each row.</summary>
    void ListChanges()
    {
        Count = 0;
        for (var row = 0; row < _target.Rows; row++)
        {
            var rowStart = row * _target.Columns;
            var rowEnd = rowStart + _target.Columns;
            for (var tile = rowStart; tile < rowEnd; tile++)
            {
                if (!IsChanged(tile)) continue;
                var first = tile;
                var background = BackgroundOf(tile);
                while (tile + 1 < rowEnd && IsChanged(tile + 1) && BackgroundOf(tile + 1) == background) tile++;
                _changes[Count++] = new(first, _target.AreaOf(row, first - rowStart, tile + 1 - rowStart), background);
                if (background is BackgroundSource.PaintedAndKept or BackgroundSource.LastFrame)
                    Array.Copy(_backgroundHashes, first, _target.Background.Hashes, first, tile + 1 - first);
            }
        }
    }

    bool IsChanged(int tile) => commands.IsLaterPass || _hashes[tile] != _target.Hashes[tile];

    BackgroundSource BackgroundOf(int tile)
    {
        var hash = _backgroundHashes[tile];
        if (commands.IsLaterPass || hash == 0) return BackgroundSource.Painted;
        if (_target.HasBackground && _target.Background.Hashes[tile] == hash) return BackgroundSource.Copy;
        if (Overlay == commands.Count) return BackgroundSource.Painted;
        if (_target.Hashes[tile] == hash) return BackgroundSource.LastFrame;
        return _target.BackgroundHashes[tile] == hash ? BackgroundSource.PaintedAndKept : BackgroundSource.Painted;
    }
}
