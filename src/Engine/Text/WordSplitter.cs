using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>Letters of one font and look. <paramref name="Start"/> is counted from the start of the word, <paramref name="Places"/> from there.</summary>
sealed record GlyphRun(Font Font, float Px, Color? Color, bool Struck, ushort[] Glyphs, SKPoint[] Places, float Start, float Width);

/// <summary>Letters that stay together on one line, and the spaces after them.</summary>
sealed class Word
{
    public readonly List<GlyphRun> Runs = [];

    /// <summary>The width without the spaces.</summary>
    public float Width;
    public float SpaceWidth;

    /// <summary>The size of its largest letters, for the height of the line; 0 if it has none.</summary>
    public float Px;
    public bool EndsLine;

    /// <summary>Whether a line break after this word should be avoided, because of a non-breaking space or a number.</summary>
    public bool KeepWithNext;

    /// <summary>Whether the word ends with a Chinese punctuation mark. In a language without spaces, only these show for certain where a word ends.</summary>
    public bool EndsPhrase;

    public bool EndsSentence;
}

/// <summary>Splits text into words and finds the glyphs of each. Sizes are those of the style; the layout may scale them all.</summary>
static class WordSplitter
{
    /// <summary>Words are only split after a slash if at least this many letters come before the break, so that 3/5 stays whole.</summary>
    const int ShortestSplitPart = 12;

    const char NonBreakingSpace = '\u00a0';

    public static List<Word> Split(string text, TextStyle style)
    {
        var words = new List<Word>();
        var word = new Word();
        foreach (var span in Markup.Read(text))
        {
            var px = span.Px ?? style.Px;
            for (var at = 0; at < span.Text.Length;)
            {
                var end = EndOf(span.Text, at);
                var letters = span.Text.AsSpan(at, end - at).TrimEnd(" \n\r\u00a0");
                if (letters.Length > 0) Shape(word, letters.ToString(), span, px, style.Face);
                word.EndsPhrase = letters.Length > 0 && "。，、！？；：".Contains(letters[^1]);
                word.EndsSentence = letters.Length > 0 && "。！？.!?".Contains(letters[^1]);
                var behind = span.Text.AsSpan(at + letters.Length, end - at - letters.Length);
                foreach (var blank in behind)
                {
                    if (blank is ' ' or NonBreakingSpace) word.SpaceWidth += SpaceWidthOf(style.Face, px);
                    if (blank == NonBreakingSpace || letters.Length > 0 && BelongsToNext(letters[^1])) word.KeepWithNext = true;
                    if (blank == '\n') word.EndsLine = true;
                }
                at = end;
                // A word may go on in the next span, which only looks different.
                if (at == span.Text.Length && behind.Length == 0 && !IsCjk(span.Text[^1])) break;
                words.Add(word);
                word = new Word();
            }
        }
        if (word.Runs.Count > 0 || words.Count == 0 || words[^1].EndsLine) words.Add(word);
        return words;
    }

    /// <summary>Returns the end of the word that starts here, including the spaces after it.</summary>
    static int EndOf(string text, int at)
    {
        var i = at;
        while (i < text.Length && (!IsBlank(text[i]) || BelongsToWord(text, i)))
        {
            i++;
            if (i == text.Length || IsBlank(text[i])) continue;
            // Split addresses after a slash, as they have no spaces.
            if (i - at >= ShortestSplitPart && text[i - 1] is '/' or '\\') return i;
            // Between the letters of Chinese and Japanese a line may end, but not before a closing mark or behind an opening one.
            var isCjk = IsCjk(text[i - 1]) || IsCjk(text[i]);
            if (isCjk && !NeverLast(text[i - 1]) && !NeverFirst(text[i])) return i;
        }
        while (i < text.Length && IsBlank(text[i]))
        {
            if (text[i++] == '\n') return i;
            if (text[i - 1] == NonBreakingSpace && i < text.Length && !IsBlank(text[i])) return i;
        }
        return i;
    }

    /// <summary>Whether this is the non-breaking space before a French punctuation mark, which must not begin a line, or within a number.</summary>
    static bool BelongsToWord(string text, int at)
    {
        if (text[at] != NonBreakingSpace || at == 0 || at == text.Length - 1) return false;
        var next = text[at + 1];
        return "%?!:;»".Contains(next) || char.IsAsciiDigit(text[at - 1]) && char.IsAsciiDigit(next);
    }

    static bool IsBlank(char letter) => letter is ' ' or '\n' or '\r' or NonBreakingSpace;
    static bool IsCjk(char letter) => letter is >= '\u2e80' and < '\ua4d0' or >= '\uf900' and < '\ufb00' or >= '\uff00' and < '\uffef';
    static bool NeverFirst(char letter) => "、。，．！？：；）」』】〉》〕ー…‥・‧·ぁぃぅぇぉっゃゅょァィゥェォッャュョ!?),.:;%”’".Contains(letter);
    static bool NeverLast(char letter) => "（「『【〈《〔([“‘第".Contains(letter);

    /// <summary>Whether a word that ends like this belongs to the next one: a number to its unit, and the Chinese sign of ordinals to its number.</summary>
    static bool BelongsToNext(char letter) => letter == '第' || char.IsAsciiDigit(letter);

    static float SpaceWidthOf(Font font, float px)
    {
        using var sized = font.WithSize(px);
        return sized.MeasureText(" ");
    }

    static void Shape(Word word, string letters, TextSpan span, float px, Font font)
    {
        var start = 0;
        Font? face = null;
        for (var i = 0; i < letters.Length;)
        {
            Rune.DecodeFromUtf16(letters.AsSpan(i), out var rune, out var length);
            // Accents and joiners belong to the letter before them.
            var joins = Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.Format;
            var next = joins && face is not null ? face : font.For(rune.Value, TextTables.Language.Code());
            if (face is not null && next != face)
            {
                Add(word, letters[start..i], span, px, face);
                start = i;
            }
            face = next;
            i += length;
        }
        if (face is not null) Add(word, letters[start..], span, px, face);
    }

    static void Add(Word word, string letters, TextSpan span, float px, Font face)
    {
        using var font = face.WithSize(px);
        var shaped = face.Shaper.Shape(letters, font);
        word.Runs.Add(new(face, px, span.Color, span.Struck, Array.ConvertAll(shaped.Codepoints, c => (ushort)c), shaped.Points,
            word.Width, shaped.Width));
        word.Width += shaped.Width;
        word.Px = MathF.Max(word.Px, px);
    }
}
