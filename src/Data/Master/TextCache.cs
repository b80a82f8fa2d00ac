using System.Text;
using System.Text.Json;

namespace Ostra.Data;

/// <summary>Master tables repeat their dates, versions and paths in every row. Here a text that was just read is used again.</summary>
sealed class TextCache
{
    const int Size = 256, LongestKept = 32;
    readonly string?[] _texts = new string?[Size];

    public string Read(ref Utf8JsonReader json)
    {
        if (json.HasValueSequence || json.ValueIsEscaped || json.ValueSpan.Length > LongestKept) return json.GetString()!;
        var text = json.ValueSpan;
        if (text.IsEmpty) return "";
        ref var kept = ref _texts[(text.Length * 31 + text[0] * 7 + text[^1] + text[text.Length / 2] * 13) & (Size - 1)];
        return kept is not null && Ascii.Equals(text, kept) ? kept : kept = json.GetString()!;
    }
}
