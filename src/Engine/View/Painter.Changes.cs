using SkiaSharp;

namespace Engine;

/// <summary>
/// Finds what has to be painted again. When a popup opens, a veil darkens the screen behind it over a few frames, though nothing
/// moves there. So what lies below a veil is painted once and kept, and in each frame only the veil is painted on top.
/// </summary>
sealed partial class Painter
{
    /// <summary>How an area gets the picture below the veil.</summary>
    enum Below : byte
    {
        /// <summary>The picture below the veil has changed, or there is no veil: everything is painted.</summary>
        Changes,

        /// <summary>The picture below the veil is the same as in the last frame, but there is no copy yet: it is painted again and copied.</summary>
        Rests,

        /// <summary>The veil is new, so the picture below it is still on the sheet from the last frame: it is copied from there.</summary>
        Stands,

        /// <summary>A copy was kept, and is put back.</summary>
        Kept,
    }

    /// <param name="Tile">The first tile of the area.</param>
    readonly record struct Change(int Tile, SKRectI Area, Below Below);

    Change[] _changes = [];
    ulong[] _hashes = [], _groundHashes = [];
    int _changeCount;

    /// <summary>
    /// The index of the veil: a translucent stroke that covers the whole sheet, or
    /// the lowest of several in a row. Equals the number of strokes if there is none.
    /// </summary>
    int _veil;

    /// <summary>Finds the runs of tiles in which something has changed.</summary>
    void FindChanges()
    {
        var columns = _sheet.Columns;
        var rows = _sheet.Rows;
        var known = _sheet.Hashes;
        if (_hashes.Length < known.Length)
        {
            _hashes = new ulong[known.Length];
            _groundHashes = new ulong[known.Length];
            _changes = new Change[known.Length];
        }
        Array.Fill(_hashes, _isBlank ? 1ul : 2ul, 0, known.Length);
        _veil = FindVeil();
        for (var i = 0; i < _count; i++)
        {
            ref readonly var stroke = ref _strokes[i];
            if (i == _veil) Array.Copy(_hashes, _groundHashes, known.Length);
            if (stroke.Swarm is { } swarm)
                for (var copy = 0; copy < swarm.Count; copy++) Mark(Map(swarm.BoundsOf(copy), stroke.Matrix), stroke.Hash);
            else Mark(stroke.Bounds, stroke.Hash);
        }
        if (_veil == _count) Array.Copy(_hashes, _groundHashes, known.Length);
        _changeCount = 0;
        for (var row = 0; row < rows; row++)
        {
            for (int tile = row * columns, end = tile + columns; tile < end; tile++)
            {
                if (!IsChanged(tile)) continue;
                var first = tile;
                var below = BelowOf(tile);
                while (tile + 1 < end && IsChanged(tile + 1) && BelowOf(tile + 1) == below) tile++;
                _changes[_changeCount++] = new(first, _sheet.AreaOf(row, first - row * columns, tile + 1 - row * columns), below);
                if (below is Below.Rests or Below.Stands) Array.Copy(_groundHashes, first, _sheet.Ground.Hashes, first, tile + 1 - first);
            }
        }
        Array.Copy(_groundHashes, _sheet.GroundHashes, known.Length);
        // After GoOn, the hashes don't include what was painted before it, so the next frame can't be compared with them.
        if (_goesOn) _sheet.Forget();
        else Array.Copy(_hashes, known, known.Length);

        void Mark(SKRect bounds, ulong hash)
        {
            bounds.Inflate(Seam, Seam);
            var tiles = _sheet.TilesOf(bounds);
            for (var row = tiles.Top; row < tiles.Bottom; row++)
                for (var tile = row * columns + tiles.Left; tile < row * columns + tiles.Right; tile++) _hashes[tile] = Combine(_hashes[tile], hash);
        }

        bool IsChanged(int tile) => _goesOn || _hashes[tile] != known[tile];
    }

    Below BelowOf(int tile)
    {
        var ground = _groundHashes[tile];
        if (_goesOn || ground == 0) return Below.Changes;
        if (_sheet.HasGround && _sheet.Ground.Hashes[tile] == ground) return Below.Kept;
        if (_veil == _count) return Below.Changes;
        if (_sheet.Hashes[tile] == ground) return Below.Stands;
        return _sheet.GroundHashes[tile] == ground ? Below.Rests : Below.Changes;
    }

    int FindVeil()
    {
        var nearlyAll = new SKRect(Seam, Seam, _sheet.Width - Seam, _sheet.Height - Seam);
        var veil = _count;
        for (var i = _count - 1; i >= 0; i--)
        {
            ref readonly var stroke = ref _strokes[i];
            var isFound = veil < _count;
            if (stroke.Kind == Kind.EndLayer && !isFound)
            {
                // Skip masked layers: a stroke in one of them can't be the veil.
                while (_strokes[i].Kind != Kind.Layer) i--;
                continue;
            }
            var coversAll = stroke.Cut < 0 && stroke.Bounds.Contains(nearlyAll);
            var canBeVeil = stroke.Kind == Kind.Fill || stroke.Kind == Kind.Image && isFound;
            if (coversAll && canBeVeil) veil = i;
            else if (isFound) break;
        }
        return veil;
    }
}
