using SkiaSharp;

namespace Engine;

/// <summary>
/// Finds what has to be painted again. Behind a popup all grows dark within some frames, though nothing moves there: what lies below
/// such a veil is painted once, kept, and only laid under it again.
/// </summary>
sealed partial class Painter
{
    /// <summary>Where what lies below the veil comes from.</summary>
    enum Below : byte
    {
        /// <summary>It is painted, and so is the veil on top.</summary>
        Changes,

        /// <summary>It is painted, and kept: it is what it was in the last frame.</summary>
        Rests,

        /// <summary>It is on the sheet, without a veil until now, and kept.</summary>
        Stands,

        /// <summary>It has been kept.</summary>
        Kept,
    }

    /// <param name="Tile">The first.</param>
    readonly record struct Change(int Tile, SKRectI Area, Below Below);

    Change[] _changes = [];
    ulong[] _sums = [], _grounds = [];
    int _changeCount;

    /// <summary>
    /// The stroke that lies over all of the sheet and lets it shine through, or the lowest of several in a row; as many as there are: none.
    /// </summary>
    int _veil;

    /// <summary>Runs of tiles in which something isn't what it was.</summary>
    void FindChanges()
    {
        var (columns, rows, known) = (_sheet.Columns, _sheet.Rows, _sheet.Sums);
        if (_sums.Length < known.Length) (_sums, _grounds, _changes) = (new ulong[known.Length], new ulong[known.Length], new Change[known.Length]);
        Array.Fill(_sums, _isBlank ? 1ul : 2ul, 0, known.Length);
        _veil = FindVeil();
        for (var i = 0; i < _count; i++)
        {
            ref readonly var stroke = ref _strokes[i];
            if (i == _veil) Array.Copy(_sums, _grounds, known.Length);
            if (stroke.Swarm is { } swarm)
                for (var copy = 0; copy < swarm.Count; copy++) Mark(Map(swarm.BoundsOf(copy), stroke.Matrix), stroke.Mark);
            else Mark(stroke.Bounds, stroke.Mark);
        }
        if (_veil == _count) Array.Copy(_sums, _grounds, known.Length);
        _changeCount = 0;
        for (var row = 0; row < rows; row++)
        {
            for (int tile = row * columns, end = tile + columns; tile < end; tile++)
            {
                if (!IsChanged(tile)) continue;
                var (first, below) = (tile, BelowOf(tile));
                while (tile + 1 < end && IsChanged(tile + 1) && BelowOf(tile + 1) == below) tile++;
                _changes[_changeCount++] = new(first, _sheet.AreaOf(row, first - row * columns, tile + 1 - row * columns), below);
                if (below is Below.Rests or Below.Stands) Array.Copy(_grounds, first, _sheet.Ground.Sums, first, tile + 1 - first);
            }
        }
        Array.Copy(_grounds, _sheet.GroundSums, known.Length);
        // What lies on top of something unknown gives something unknown.
        if (_goesOn) _sheet.Forget();
        else Array.Copy(_sums, known, known.Length);

        void Mark(SKRect bounds, ulong mark)
        {
            bounds.Inflate(Seam, Seam);
            var tiles = _sheet.TilesOf(bounds);
            for (var row = tiles.Top; row < tiles.Bottom; row++)
                for (var tile = row * columns + tiles.Left; tile < row * columns + tiles.Right; tile++) _sums[tile] = Stir(_sums[tile], mark);
        }

        bool IsChanged(int tile) => _goesOn || _sums[tile] != known[tile];
    }

    Below BelowOf(int tile)
    {
        var ground = _grounds[tile];
        if (_goesOn || ground == 0) return Below.Changes;
        if (_sheet.HasGround && _sheet.Ground.Sums[tile] == ground) return Below.Kept;
        if (_veil == _count) return Below.Changes;
        return _sheet.Sums[tile] == ground ? Below.Stands : _sheet.GroundSums[tile] == ground ? Below.Rests : Below.Changes;
    }

    int FindVeil()
    {
        var nearlyAll = new SKRect(Seam, Seam, _sheet.Width - Seam, _sheet.Height - Seam);
        var veil = _count;
        for (var i = _count - 1; i >= 0; i--)
        {
            ref readonly var stroke = ref _strokes[i];
            // What masks cut is a picture of its own.
            if (stroke.Kind == Kind.EndLayer && veil == _count)
                while (_strokes[i].Kind != Kind.Layer) i--;
            else if (stroke.Cut < 0 && stroke.Bounds.Contains(nearlyAll) && (stroke.Kind == Kind.Fill || veil < _count && stroke.Kind == Kind.Image))
                veil = i;
            else if (veil < _count) break;
        }
        return veil;
    }
}
