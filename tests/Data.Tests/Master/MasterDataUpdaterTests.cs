using System.IO.Compression;
using System.Text;

namespace Ostra.Data.Master;

public sealed class MasterDataUpdaterTests : DataTest
{
    readonly ArchiveServer _server = new();

    public MasterDataUpdaterTests()
    {
        MasterDataUpdater.Client = new(_server);
        MasterDataUpdater.RetryPause = TimeSpan.Zero;
        Restart();
    }

    static DataContainers Data => DataContainers.Instance;
    static Task Update() => MasterDataUpdater.UpdateAsync(CancellationToken.None);

    static byte[] Archive(string json)
    {
        var text = Encoding.UTF8.GetBytes(json);
        MasterArchiveTransform.Apply(text);
        var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create))
        using (var file = zip.CreateEntry("x").Open()) file.Write(text);
        return archive.ToArray();
    }

    static byte[] Version(int version) => Archive($$$"""
        {"gameMaster":{"version_info":[["id","game_version"],["INTEGER","INTEGER"],[1,{{{version}}}]],
        "resource_info":[[],[]],"incident_params":[[],[]]}}
        """);

    [Fact]
    public async Task All_master_data_is_downloaded_once_and_a_restart_only_asks_for_its_version()
    {
        Store.Save(new PlayerVersionRecord { Id = 1 });
        await Update();

        foreach (var path in Directory.GetFiles(Path.Combine(Packer.Checkout.Content, "master/outgame"), "*.tsv"))
        {
            var list = Path.GetFileNameWithoutExtension(path).Replace("_", "") + "List";
            var property = Data.Outgame.GetType().GetProperties().Single(p => p.Name.Equals(list, StringComparison.OrdinalIgnoreCase));
            Assert.Equal(File.ReadLines(path).Count() - 1, ((System.Collections.ICollection)property.GetValue(Data.Outgame)!).Count);
        }
        var courier = Data.Outgame.CharacterList![0];
        Assert.Equal((1, "Tamsin Reed"), (courier.UniqId, courier.SkinName));
        Assert.All(Data.Ingame.GetStageList(1)!, stage => Assert.Equal(1, stage.DivisionIndex));
        Assert.NotNull(Data.Map.MapList31);   // the second download of the same container
        Assert.Equal(Data.Version.VersionInfoList![0].GameVersion, Player.PlayerVersion!.GameVersion);

        Restart();
        _server.Asked.Clear();
        await Update();

        Assert.Equal(["version"], _server.Asked);
        Assert.Equal("Tamsin Reed", Data.Outgame.CharacterList![0].SkinName);
    }

    [Theory]
    [InlineData("not there")]
    [InlineData("cut off")]
    [InlineData("no zip")]
    [InlineData("no root")]
    [InlineData("broken json")]
    [InlineData("a table less")]
    [InlineData("a gigabyte of nothing")]
    public async Task An_update_that_fails_halfway_changes_nothing_and_is_tried_again(string fault)
    {
        _server.Others["version"] = Version(1);
        await Update();
        var before = Data.Bank.BankBaseList;
        _server.Others["version"] = Version(2);
        _server.Others["lottery"] = fault switch
        {
            "cut off" => Archive("""{"gameMaster":{}}""")[..^30],
            "no zip" => [1, 2, 3],
            "no root" => Archive("{}"),
            "a table less" => Archive("""{"gameMaster":{}}"""),
            "a gigabyte of nothing" => Archive(new string(' ', ArchiveUnpacker.MaxFileBytes + 1)),
            _ => Archive("""{"gameMaster":{"lottery_event":[["id"]"""),
        };
        if (fault == "not there") _server.Down.Add("lottery");

        await Assert.ThrowsAnyAsync<Exception>(Update);

        Assert.Same(before, Data.Bank.BankBaseList);
        Assert.Equal(1, Data.Version.VersionInfoList![0].GameVersion);
        Assert.True(await MasterDataUpdater.HasNewMasterVersionAsync(CancellationToken.None));

        Restart();
        _server.Others.Remove("lottery");
        _server.Down.Clear();
        await Update();
        Assert.Equal(2, Data.Version.VersionInfoList![0].GameVersion);
        Assert.False(await MasterDataUpdater.HasNewMasterVersionAsync(CancellationToken.None));
    }

    /// <summary>The version number is a timestamp, and the clock that it came from may have been wrong.</summary>
    [Fact]
    public async Task The_latest_master_data_counts_even_if_its_version_number_is_lower()
    {
        foreach (var number in new[] { 9_000_000, 2 })
        {
            _server.Others["version"] = Version(number);
            await Update();
            Assert.Equal(number, Data.Version.VersionInfoList![0].GameVersion);
            Assert.False(await MasterDataUpdater.HasNewMasterVersionAsync(CancellationToken.None));
        }
    }

    [Fact]
    public async Task A_missing_table_is_null_and_the_others_are_loaded()
    {
        _server.Others["bank"] = Archive("""
            {"gameMaster":{"bank_base":[["id"],["INTEGER"]],
            "bank_parameter":[["id","keyword","number"],["INTEGER","TEXT","REAL"],[1,"a",2.5]],
            "unknown":[["id"],["TEXT"],[{"x":[1]}]]}}
            """);
        await Update();
        Assert.Null(Data.Bank.BankWordList);
        Assert.Equal("", BankTexts.GetText("a"));
        Assert.Empty(Data.Bank.BankBaseList!);
        Assert.Equal(2.5f, BankConstants.GetFloat("a"));
    }

    /// <summary>A power cut may leave a file as long as it was, with nothing but zeros in it.</summary>
    [Theory]
    [InlineData("bank.zip")]
    [InlineData("current")]
    public async Task A_damaged_copy_is_downloaded_again(string damaged)
    {
        await Update();
        foreach (var file in Directory.GetFiles(Files.Path("master"), damaged, SearchOption.AllDirectories))
            File.WriteAllBytes(file, new byte[new FileInfo(file).Length]);
        Restart();
        await Update();
        Assert.NotEmpty(Data.Bank.BankBaseList!);
        Assert.Contains("bank", _server.Asked.Skip(33));
    }

    [Fact]
    public void A_changed_byte_in_an_archive_never_changes_its_content_unnoticed()
    {
        var archive = Version(1);
        var content = ArchiveUnpacker.Unpack(archive);
        for (var i = 0; i < archive.Length; i++)
        {
            archive[i] ^= 1;
            try
            {
                Assert.Equal(content, ArchiveUnpacker.Unpack(archive));
            }
            catch (Exception noticed) when (noticed is InvalidDataException or EndOfStreamException or InvalidOperationException) { }
            archive[i] ^= 1;
        }
    }

    [Fact]
    public async Task Changing_the_language_downloads_its_master_data_once()
    {
        await Update();
        try
        {
            TextTables.Language = Language.French;
            await Update();
            Assert.Equal("Tout schuss", Data.Outgame.CharacterList![0].SkillName);
            Assert.Equal(33 + 33, _server.Asked.Count);
            await Update();
            TextTables.Language = Language.English;
            await Update();
            Assert.Equal(["version", "version"], _server.Asked.Skip(66));
        }
        finally
        {
            TextTables.Language = Language.English;
        }
    }

    [Fact]
    public void Scrambling_keeps_the_length_of_every_character()
    {
        var text = Encoding.UTF8.GetBytes("{\"a\":\"plain text that is longer than a vector of the machine é ✉ 猫 🏍 \u007f\u0080\u07ff\u0800\uffff\"}");
        var turned = text.ToArray();
        MasterArchiveTransform.Apply(turned);
        var units = Encoding.UTF8.GetString(turned).Select(unit => (char)(unit ^ 90)).ToArray();
        Assert.Equal(Encoding.UTF8.GetString(text), new string(units));
        MasterArchiveTransform.Apply(turned);
        Assert.Equal(text, turned);
    }
}
