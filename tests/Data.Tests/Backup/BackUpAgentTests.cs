using Shared.Utility;

namespace Ostra.Data.Backup;

public sealed class BackUpAgentTests : DataTest
{
    sealed class Storage : IBackUpUploader
    {
        public Dictionary<string, byte[]> Objects { get; } = [];
        public TaskCompletionSource? Wait { get; set; }
        public bool IsDown { get; set; }

        public async Task UploadAsync(string sourceFilePath, string objectKey, CancellationToken cancellation)
        {
            if (Wait is not null) await Wait.Task.WaitAsync(cancellation);
            if (IsDown) throw new HttpRequestException("503");
            Objects[objectKey] = await File.ReadAllBytesAsync(sourceFilePath, cancellation);
        }
    }

    readonly Storage _storage = new();
    readonly BackUpAgent _agent;
    DateTime _now = new(2026, 9, 30, 12, 0, 0);

    public BackUpAgentTests()
    {
        Restart();
        _agent = new(new("Fernquill"), _storage);
    }

    [Fact]
    public async Task Backups_rotate_through_five_slots_and_can_be_restored()
    {
        for (var day = 0; day < 6; day++, _now = _now.AddDays(1))
        {
            Store.Save(new PlayerAccountRecord { Id = 1, NickName = "day " + day });
            Assert.Equal((BackUpResult.Success, day % 5 + 1), await _agent.BackUp("me", _now));
            Assert.Equal(BackUpResult.CannotBackUp, (await _agent.BackUp("me", _now.AddHours(23))).Result);
        }
        Assert.Equal(5, _storage.Objects.Count);

        Store.Close();
        File.WriteAllBytes(Files.Path("Master.db"), _storage.Objects["Fernquill/prd/me/1_Master.db"]);
        Restart();
        Assert.Equal("day 5", Player.PlayerAccount!.NickName);
    }

    [Fact]
    public async Task A_failed_backup_can_be_repeated_at_once()
    {
        _storage.IsDown = true;
        Assert.Equal((BackUpResult.FileUploadError, 0), await _agent.BackUp("me", _now));
        _storage.IsDown = false;
        Assert.Equal((BackUpResult.Success, 1), await _agent.BackUp("me", _now));
    }

    /// <summary>New data is in the write-ahead log first. It stays there if the disk is full, or while another program reads the database.</summary>
    [Fact]
    public async Task An_incomplete_database_never_replaces_the_last_backup()
    {
        await _agent.BackUp("me", _now);
        var copy = File.ReadAllBytes(Files.Path("Master.bk.db"));
        using (var reader = new DatabaseLocation().Open())
        {
            reader.Execute("BEGIN; SELECT * FROM player_account;");
            Store.Save(new PlayerAccountRecord { Id = 1 });
            Assert.Equal((BackUpResult.FileOperationError, 0), await _agent.BackUp("me", _now.AddDays(1)));
        }
        Assert.Equal(copy, File.ReadAllBytes(Files.Path("Master.bk.db")));
        Assert.Equal((BackUpResult.Success, 2), await _agent.BackUp("me", _now.AddDays(1)));
    }

    [Fact]
    public async Task Only_one_backup_runs_at_a_time_and_the_game_can_save_meanwhile()
    {
        _storage.Wait = new();
        var first = _agent.BackUp("me", _now);
        Assert.Equal(BackUpResult.CannotBackUp, (await _agent.BackUp("me", _now)).Result);
        Store.Save(new PlayerAccountRecord { Id = 1 });
        _storage.Wait.SetResult();
        Assert.Equal(BackUpResult.Success, (await first).Result);
    }

    [Fact]
    public async Task Data_deleted_while_its_copy_is_under_way_stays_deleted()
    {
        _storage.Wait = new();
        var backup = _agent.BackUp("me", _now);
        Store.Release();
        File.Delete(Files.Path("Master.db"));
        _storage.Wait.SetResult();
        Assert.Equal(BackUpResult.Success, (await backup).Result);
        Assert.False(File.Exists(Files.Path("Master.db")));
    }

    [Fact]
    public async Task The_database_log_for_support_has_one_line_for_each_version()
    {
        var log = new DatabaseStatusLog();
        log.WriteStatus();
        log.WriteStatus();
        var version = AppVersionCheck.Current;
        AppVersionCheck.Current = version + ".1";
        try
        {
            log.WriteStatus();
        }
        finally
        {
            AppVersionCheck.Current = version;
        }
        await log.UploadAsync(_storage, "support", "x", CancellationToken.None);
        var text = System.Text.Encoding.UTF8.GetString(_storage.Objects["support/db-status/DBStatus_x.log"]);
        var lines = text.Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries);
        Assert.Equal(2, lines.Length);
        Assert.StartsWith($"version->{version},db_create_at->", lines[0]);
        Assert.Contains("Master.db-create_at->", lines[1]);
    }

    [Fact]
    public void Obfuscated_credentials_can_be_read_back()
    {
        byte[] secret = [1, 2, 3, 4];
        var hidden = CredentialsObfuscator.DoObfuscate(secret, 4, [1, 1, 2, -1, 99], 0x0f, 0xf0);
        Assert.Equal([0xf1, 0xf2, 0xfc, 0xf4], hidden);
        Assert.Equal(secret, CredentialsObfuscator.DoObfuscate(hidden, 4, [1, 1, 2, -1, 99], 0x0f, 0xf0));
        Assert.Empty(CredentialsObfuscator.DoObfuscate(secret, 5, [], 0, 0));
    }
}
