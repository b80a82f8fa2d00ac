using System.Text.RegularExpressions;

namespace Ostra.Data;

/// <summary>
/// Some Korean particles depend on the sound before them. Texts with placeholders contain
/// both forms, as in "{0}을(를)". Once the value has been filled in, this keeps the right one.
/// </summary>
public static partial class KoreanParticles
{
    const int FirstSyllable = '가', FinalConsonantCount = 28, FinalL = 8;

    /// <summary>
    /// The final consonants of the digits 0 to 9 when spoken (영, 일, 이, 삼, 사, 오, 육, 칠, 팔, 구),
    /// as numbered in Unicode's Hangul syllables: 0 is none, 1 ㄱ, 8 ㄹ, 16 ㅁ and 21 ㅇ.
    /// </summary>
    static readonly int[] FinalsOfDigits = [21, FinalL, 0, 16, 0, 0, 1, FinalL, FinalL, 0];

    [GeneratedRegex(@"(?<=([가-힣0-9]))(을\(를\)|\(이\)가|와\(과\)|\(으\)로)")]
    private static partial Regex ParticlePair();

    public static string ChooseForms(string text) => ParticlePair().Replace(text, both =>
    {
        var before = both.Groups[1].Value[0];
        var final = before >= FirstSyllable ? (before - FirstSyllable) % FinalConsonantCount : FinalsOfDigits[before - '0'];
        return both.Value switch
        {
            "을(를)" => final > 0 ? "을" : "를",
            "(이)가" => final > 0 ? "이" : "가",
            "와(과)" => final > 0 ? "과" : "와",
            _ => final is 0 or FinalL ? "로" : "으로",
        };
    });
}
