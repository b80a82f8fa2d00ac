namespace Ostra;

/// <summary>
/// Shortcuts for the classes that read and write the player's data. They use transactions for changes that belong together. Rows are changed
/// through the store, which keeps memory and database in sync, or in memory first and saved afterwards, such as received mission rewards.
/// </summary>
static class PlayerStorage
{
    public static UserDataStore Player => DataContainers.Instance.PlayerData;
    public static RecordStore Store => RecordStore.Instance;
    public static string NowText => TimeUtility.FormatDate(TimeUtility.NowSeconds);
}
