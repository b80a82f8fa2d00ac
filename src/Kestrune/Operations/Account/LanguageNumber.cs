namespace Kestrune;

/// <summary>The backend's numbers for languages. Those that it doesn't know count as English.</summary>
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
