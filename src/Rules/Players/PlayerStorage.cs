namespace Ostra;

/// <summary>
/// Shortcuts for the classes that read and write the player's data. They change rows only through the
/// store, which keeps memory and database in sync, and use transactions for changes that belong together.
/// </summary>
static class PlayerStorage
{
    public static UserDataStore Player => DataContainers.Instance.PlayerData;
    public static RecordStore Store => RecordStore.Instance;
    public static string NowText => TimeUtility.FormatDate(TimeUtility.NowSeconds);
}
