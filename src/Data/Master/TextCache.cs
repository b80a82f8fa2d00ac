using System.Text;

namespace Ostra.Data;

/// <summary>Reuses recently read strings, as master tables repeat dates, versions and paths in every row.</summary>
sealed class TextCache
{
    const int Size = 256, MaxCachedBytes = 32;
    readonly string?[] _texts = new string?[Size];

    public string Read(ReadOnlySpan<byte> text)
    {
        if (text.IsEmpty) return "";
        if (text.Length > MaxCachedBytes) return Encoding.UTF8.GetString(text);
        ref var kept = ref _texts[(text.Length * 31 + text[0] * 7 + text[^1] + text[text.Length / 2] * 13) & (Size - 1)];
        if (kept is null || !Ascii.Equals(text, kept)) kept = Encoding.UTF8.GetString(text);
        return kept;
    }
}
