namespace Kestrune;

/// <summary>The backend counts languages; one that it does not know is English to it.</summary>
static class LanguageNumber
{
    public static int Of(string? cultureName) => cultureName switch
    {
        "ko" => 2,
        "zh-TW" => 3,
        "fr" => 4,
        _ => 1,
    };
}
