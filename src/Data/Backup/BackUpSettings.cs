namespace Ostra.Data;

/// <param name="ProductName">Begins the name of every copy in the storage.</param>
/// <param name="BackUpNumMax">So many copies are kept for each player; then the oldest gives way.</param>
public sealed record BackUpSettings(
    string ProductName, string EnvironmentName = "prd", string BackUpFileName = "Master.bk.db", int IntervalHours = 24,
    int BackUpNumMax = 5)
{
    public string DatabasePath { get; } = new DatabaseLocation().FilePath;
    public string BackUpFilePath => Path.Combine(Path.GetDirectoryName(DatabasePath)!, BackUpFileName);

    public string ObjectKey(string backUpId, int slot) => $"{ProductName}/{EnvironmentName}/{backUpId}/{slot}_{DatabaseLocation.FileName}";
}
