namespace Ostra;

/// <summary>When the player's database was last copied to the object storage, and into which slot.</summary>
public sealed class BackUpRow : IRecord
{
    public int Id { get; set; } = 1;
    /// <summary>As text that sorts like the time it means; "0" before the first copy.</summary>
    public string LastBackUpAt { get; set; } = "0";
    public int BackUpNum { get; set; }
}

/// <summary>The one table that the game's own list doesn't have.</summary>
public sealed class BackUpTable() : RecordTable<BackUpRow>(new("backup", IsSingle: true, false, false, 0, false), """
    id INTEGER PRIMARY KEY NOT NULL DEFAULT 1
    last_backup_at TEXT NOT NULL DEFAULT '0'
    backup_num INTEGER NOT NULL DEFAULT 0
    """)
{
    public override int GetInt(IEntity record, int column) => (record, column) switch
    {
        (BackUpRow row, 0) => row.Id,
        (BackUpRow row, 2) => row.BackUpNum,
        _ => 0,
    };

    public override string? GetString(IEntity record, int column) => column == 1 ? ((BackUpRow)record).LastBackUpAt : null;

    public override void SetInt(IEntity record, int column, int value)
    {
        if (column == 0) ((BackUpRow)record).Id = value;
        if (column == 2) ((BackUpRow)record).BackUpNum = value;
    }

    public override void SetString(IEntity record, int column, string? value)
    {
        if (column == 1) ((BackUpRow)record).LastBackUpAt = value ?? "0";
    }
}
