/*
 * Reads the help texts from master data, where a help entry has a title and its pages refer to it
 * by id.
 */
namespace Ostra;

/// <summary>The pages that explain the game.</summary>
public static class HelpAPI
{
    public static IReadOnlyList<HelpEntity> GetHelpEntities() => DataContainers.Instance.Outgame.HelpList.OrEmpty();
    public static IReadOnlyList<HelpDetailEntity> GetHelpPageEntities() => DataContainers.Instance.Outgame.HelpDetailList.OrEmpty();

    public static List<HelpEntity> GetAvailableHelps() => [.. GetHelpEntities().Where(row => row.IsOpen())];
    /// <summary>
    /// Doesn't check whether the help itself is open.
    /// </summary>
    public static List<HelpDetailEntity> GetHelpPages(int helpId) => [.. GetHelpPageEntities().Where(row => row.HelpId == helpId)];
    /// <summary>
    /// Empty if the help doesn't exist or isn't open.
    /// </summary>
    public static string GetHelpTitle(int helpId) =>
        GetHelpEntities().FirstOrDefault(row => row.HelpId == helpId && row.IsOpen())?.Title ?? "";
}
