/*
 * Gives typed access to the named numbers and texts of the master tables. The partial declarations
 * put the row classes under two small interfaces, so that one pair of Find methods serves all
 * these tables. Each static class below picks its list from DataContainers.Instance, calls Find
 * with the key and a default, and casts the number to the type asked for. The Format methods also
 * fill in values and then settle Korean particles.
 */
using System.Globalization;

namespace Ostra.Data;

// Numbers and texts that can be tuned in the master data. They are looked up at each call, so that an update
// takes effect at once. If a key occurs twice, the first row counts; if it is missing, the caller's default.

/// <summary>One named number of a master table.</summary>
public interface IConstantRow
{
    string Keyword { get; }
    /// <summary>
    /// A double holds each int and float exactly, so one property can serve the different getters.
    /// </summary>
    double Number { get; }
}

/// <summary>One named text of a master table.</summary>
public interface IWordRow
{
    string Keyword { get; }
    string Text { get; }
}

partial class ParameterEntity : IConstantRow;
partial class BankParameterEntity : IConstantRow;
partial class GoldPassParameterEntity : IConstantRow;
partial class IdleParameterEntity : IConstantRow;
partial class MarathonParameterEntity : IConstantRow;
partial class MiniGameParameterEntity : IConstantRow;
partial class ParameterIngameEntity : IConstantRow;
partial class RaidParameterEntity : IConstantRow;
partial class WordEntity : IWordRow;
partial class BankWordEntity : IWordRow;
partial class IdleWordEntity : IWordRow;
partial class WordIngameEntity : IWordRow;

public static class MasterConstants
{
    /// <summary>
    /// One index is shared by the tables of each kind, as the list to search is passed with each
    /// lookup.
    /// </summary>
    static readonly MasterIndex<IConstantRow, string> Numbers = new(row => row.Keyword);
    static readonly MasterIndex<IWordRow, string> Words = new(row => row.Keyword);

    /// <summary>
    /// Lists of the concrete row classes fit this parameter because IReadOnlyList is covariant.
    /// Only a missing row leads to the default: a row whose number is 0 returns 0.
    /// </summary>
    public static double Find(this IReadOnlyList<IConstantRow>? rows, string key, double standard) =>
        Numbers.Find(rows, key)?.Number ?? standard;
    /// <summary>
    /// A row whose text is null also leads to the default, while an empty text is returned as it
    /// is.
    /// </summary>
    public static string Find(this IReadOnlyList<IWordRow>? rows, string key, string standard) => Words.Find(rows, key)?.Text ?? standard;
}

public static class CommonConstants
{
    public static float GetFloat(string key, float standard = 0) =>
        (float)DataContainers.Instance.Outgame.ParameterList.Find(key, standard);
    /// <summary>
    /// The cast cuts off the fraction and doesn't round: 2.9 gives 2, and -2.9 gives -2.
    /// </summary>
    public static int GetInt(string key, int standard = 0) => (int)DataContainers.Instance.Outgame.ParameterList.Find(key, standard);
    /// <summary>
    /// Number and default both pass through double, which is exact for whole numbers up to
    /// 9007199254740992; above that, neighbouring values can merge.
    /// </summary>
    public static long GetLong(string key, long standard = 0) => (long)DataContainers.Instance.Outgame.ParameterList.Find(key, standard);
}

public static class CommonTexts
{
    public static string GetText(string key, string standard = "") => DataContainers.Instance.Outgame.WordList.Find(key, standard);
    /// <summary>
    /// Values are filled in first, because the particle depends on the sound before it: "{0}을(를)"
    /// with 3 becomes "3을(를)" and then "3을". A placeholder without a matching value makes
    /// string.Format throw.
    /// </summary>
    public static string Format(string key, params object?[] values) =>
        KoreanParticles.ChooseForms(string.Format(CultureInfo.CurrentCulture, GetText(key), values));
}

public static class BankConstants
{
    public static float GetFloat(string key, float standard = 0) =>
        (float)DataContainers.Instance.Bank.BankParameterList.Find(key, standard);
    public static int GetInt(string key, int standard = 0) => (int)DataContainers.Instance.Bank.BankParameterList.Find(key, standard);
}

public static class BankTexts
{
    /// <summary>
    /// Returns the text as stored, with any placeholders left for the caller to fill.
    /// </summary>
    public static string GetText(string key, string standard = "") => DataContainers.Instance.Bank.BankWordList.Find(key, standard);
}

public static class GoldPassConstants
{
    public static float GetFloat(string key, float standard = 0) =>
        (float)DataContainers.Instance.GoldPass.GoldPassParameterList.Find(key, standard);
    public static int GetInt(string key, int standard = 0) =>
        (int)DataContainers.Instance.GoldPass.GoldPassParameterList.Find(key, standard);
}

public static class IdleEventConstants
{
    public static float GetFloat(string key, float standard = 0) =>
        (float)DataContainers.Instance.Idle.IdleParameterList.Find(key, standard);
    public static int GetInt(string key, int standard = 0) => (int)DataContainers.Instance.Idle.IdleParameterList.Find(key, standard);
}

public static class IdleEventTexts
{
    public static string GetText(string key, string standard = "") => DataContainers.Instance.Idle.IdleWordList.Find(key, standard);
    /// <summary>
    /// Keeps the same order as CommonTexts.Format, values before particles, but takes its text from
    /// the idle word list.
    /// </summary>
    public static string Format(string key, params object?[] values) =>
        KoreanParticles.ChooseForms(string.Format(CultureInfo.CurrentCulture, GetText(key), values));
}

public static class MarathonEventConstants
{
    public static float GetFloat(string key, float standard = 0) =>
        (float)DataContainers.Instance.Marathon.MarathonParameterList.Find(key, standard);
    public static int GetInt(string key, int standard = 0) =>
        (int)DataContainers.Instance.Marathon.MarathonParameterList.Find(key, standard);
}

public static class MiniGameConstants
{
    /// <summary>
    /// Hands out the rows themselves for callers that need more than one key.
    /// </summary>
    public static IReadOnlyList<IMiniGameParameterEntity> Rows() => DataContainers.Instance.MiniGame.MiniGameParameterList.OrEmpty();
    public static float GetFloat(string key, float standard = 0) =>
        (float)DataContainers.Instance.MiniGame.MiniGameParameterList.Find(key, standard);
    public static int GetInt(string key, int standard = 0) =>
        (int)DataContainers.Instance.MiniGame.MiniGameParameterList.Find(key, standard);
    /// <summary>
    /// A missing key counts as false, since GetInt then returns 0. The fraction is cut off before
    /// the comparison, so 0.5 is false too, while 1 and -1 are true.
    /// </summary>
    public static bool GetBool(string key) => GetInt(key) != 0;
}

public static class RaidEventConstants
{
    public static float GetFloat(string key, float standard = 0) =>
        (float)DataContainers.Instance.Raid.RaidParameterList.Find(key, standard);
    /// <summary>
    /// Cuts off the fraction as well, so 1.99 gives 1; read fractional settings with GetFloat.
    /// </summary>
    public static int GetInt(string key, int standard = 0) => (int)DataContainers.Instance.Raid.RaidParameterList.Find(key, standard);
}
