namespace Ostra;

/// <summary>
/// Where the services of the player's data read and write. They change rows through the store alone, which keeps memory and
/// database alike; what belongs together they change together.
/// </summary>
static class PlayerStorage
{
    public static UserDataStore Player => DataContainers.Instance.PlayerData;
    public static RecordStore Store => RecordStore.Instance;
    public static string NowText => TimeUtility.FormatDate(TimeUtility.NowSeconds);
}
