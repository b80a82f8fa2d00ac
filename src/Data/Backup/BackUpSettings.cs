namespace Ostra.Data;

/// <param name="ProductName">The first part of every object key.</param>
/// <param name="BackUpNumMax">The number of copies kept for each player. Further ones overwrite the oldest.</param>
public sealed record BackUpSettings(
    string ProductName, string EnvironmentName = "prd", string BackUpFileName = "Master.bk.db", int IntervalHours = 24,
    int BackUpNumMax = 5)
{
    public string DatabasePath { get; } = new DatabaseLocation().FilePath;
    public string BackUpFilePath => Path.Combine(Path.GetDirectoryName(DatabasePath)!, BackUpFileName);

    public string ObjectKey(string backUpId, int slot) => $"{ProductName}/{EnvironmentName}/{backUpId}/{slot}_{DatabaseLocation.FileName}";
}
