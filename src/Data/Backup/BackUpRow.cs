namespace Ostra.Data;

/// <summary>When the database was last backed up, and into which slot.</summary>
public sealed class BackUpRow : IRecord
{
    public int Id { get; set; }
    /// <summary>"0" before the first backup. The format has a fixed width, so that times can be compared as strings.</summary>
    public string LastBackUpAt { get; set; } = "0";
    public int BackUpNum { get; set; }
}

public sealed class BackUpTable() : RecordTable<BackUpRow>(new("backup", true, false, false, 0, false), """
    id INTEGER PRIMARY KEY NOT NULL DEFAULT 1
    last_backup_at TEXT NOT NULL DEFAULT '0'
    backup_num INTEGER NOT NULL DEFAULT 0
    """)
{
    public override IRecord NewEntity() => new BackUpRow();
    public override int GetInt(IEntity record, int column) => column switch { 0 => record.Id, 2 => ((BackUpRow)record).BackUpNum, _ => 0 };
    public override string? GetString(IEntity record, int column) => column == 1 ? ((BackUpRow)record).LastBackUpAt : null;

    public override void SetInt(IEntity record, int column, int value)
    {
        if (column == 0) record.Id = value;
        else if (column == 2) ((BackUpRow)record).BackUpNum = value;
    }

    public override void SetString(IEntity record, int column, string? value)
    {
        if (column == 1) ((BackUpRow)record).LastBackUpAt = value!;
    }
}
