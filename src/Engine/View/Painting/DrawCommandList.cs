using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine;

/// <summary>The commands from which a picture is painted, in drawing order, and the clips that apply to them.</summary>
sealed class DrawCommandList
{
    DrawCommand[] _commands = new DrawCommand[512];
    ClipArea[] _clips = new ClipArea[32];
    int _clipCount;

    public int Count { get; private set; }
    public ref DrawCommand this[int index] => ref _commands[index];

    /// <summary>A hash of all commands since <see cref="Begin"/>: the same value means the same picture.</summary>
    public ulong Hash { get; private set; }

    /// <summary>Whether the picture is transparent before the first command. Otherwise, that command fills it, or it is already painted.</summary>
    public bool StartsTransparent { get; private set; }

    /// <summary>Whether the commands are painted on top of a picture that others have painted in this frame.</summary>
    public bool IsLaterPass { get; private set; }

    /// <summary>The version of images whose content can change. The hashes of the next commands include it.</summary>
    public ulong ContentVersion { get; set; }

    public void Begin(PixelBuffer target)
    {
        Clear();
        _clipCount = 0;
        StartsTransparent = true;
        IsLaterPass = false;
        ContentVersion = 0;
        Hash = (ulong)target.Width << 32 | (uint)target.Height;
    }

    /// <summary>Begins a list that is painted on top of the previous one.</summary>
    public void BeginNextPass()
    {
        Clear();
        StartsTransparent = false;
        IsLaterPass = true;
        // Makes the hash differ from the last frame's: what lies below was painted again, so what follows must be, too, even if it hasn't changed.
        Hash = FastHash.Combine(Hash, (ulong)Time.Frame);
    }

    void Clear()
    {
        Array.Clear(_commands, 0, Count);
        Count = 0;
    }

    public void Add(in DrawCommand command)
    {
        if (Count == _commands.Length) Array.Resize(ref _commands, Count * 2);
        ref var added = ref _commands[Count++];
        added = command;
        added.Hash = HashOf(command);
        Hash = FastHash.Combine(Hash, added.Hash);
    }

    /// <summary>Removes all commands, as the next one fills the whole picture and hides them.</summary>
    public void RemoveHidden()
    {
        Clear();
        StartsTransparent = false;
    }

    /// <summary>Removes the commands from this index on.</summary>
    /// <param name="hash">The value of <see cref="Hash"/> before they were added.</param>
    public void RemoveFrom(int first, ulong hash)
    {
        // All may have been removed already, by a visual that fills the picture.
        if (Count <= first) return;
        Array.Clear(_commands, first, Count - first);
        Count = first;
        Hash = hash;
    }

    /// <summary>Removes the last command, but not from the hash.</summary>
    public void RemoveLast() => Count--;

    /// <summary>Makes a command invisible.</summary>
    public void Hide(int index)
    {
        ref var command = ref _commands[index];
        command.Color &= Painter.White;
        command.Hash = HashOf(command);
    }

    ulong HashOf(in DrawCommand command)
    {
        var hash = ContentVersion;
        hash = FastHash.Combine(hash, (ulong)command.Kind << 40 | command.Color);
        hash = FastHash.Combine(hash, command.Matrix.M11, command.Matrix.M12);
        hash = FastHash.Combine(hash, command.Matrix.M21, command.Matrix.M22);
        hash = FastHash.Combine(hash, command.Matrix.M31, command.Matrix.M32);
        hash = FastHash.Combine(hash, command.Part.Left, command.Part.Right);
        hash = FastHash.Combine(hash, command.Part.Top, command.Part.Bottom);
        var content = RuntimeHelpers.GetHashCode(command.CachedImage ?? (object?)command.Texture ?? command.Batch);
        hash = FastHash.Combine(hash, (ulong)content << 8 | (byte)command.Blend);
        if (command.Clip >= 0)
        {
            ref readonly var clip = ref _clips[command.Clip];
            hash = FastHash.Combine(hash, clip.VisibleBounds.Left, clip.VisibleBounds.Top);
            hash = FastHash.Combine(hash, clip.VisibleBounds.Right, clip.VisibleBounds.Bottom);
            if (clip.IsRotated) hash = FastHash.Combine(hash, clip.Matrix.M11, clip.Matrix.M12);
        }
        return hash;
    }

    public ref readonly ClipArea ClipAt(int index) => ref _clips[index];

    /// <summary>Whether a clip is rotated, or lies within a rotated one. False for -1.</summary>
    public bool IsRotated(int clip) => clip >= 0 && _clips[clip].IsRotated;

    /// <summary>Adds the clips of a display list as a camera sees them, and returns the index of the first one.</summary>
    /// <param name="view">From the world to the pixels of the target.</param>
    public int AddClips(DisplayList list, in Matrix3x2 view)
    {
        var first = _clipCount;
        var clips = list.Clips;
        if (_clips.Length < first + clips.Length) Array.Resize(ref _clips, Math.Max(_clips.Length * 2, first + clips.Length));
        foreach (ref readonly var clip in clips)
        {
            var matrix = clip.World * view;
            var rect = new SKRect(clip.Min.X, clip.Min.Y, clip.Max.X, clip.Max.Y);
            var exact = matrix.Map(rect);
            var bounds = new SKRect(MathF.Round(exact.Left), MathF.Round(exact.Top), MathF.Round(exact.Right), MathF.Round(exact.Bottom));
            var isRotated = MathF.Abs(matrix.M12) + MathF.Abs(matrix.M21) > 1e-4f;
            var parent = clip.Parent < 0 ? -1 : first + clip.Parent;
            if (parent >= 0)
            {
                ref readonly var outer = ref _clips[parent];
                isRotated |= outer.IsRotated;
                if (!bounds.IntersectsWith(outer.VisibleBounds)) bounds = default;
                else bounds.Intersect(outer.VisibleBounds);
            }
            _clips[_clipCount++] = new(bounds, isRotated, parent, rect, matrix);
        }
        return first;
    }
}
