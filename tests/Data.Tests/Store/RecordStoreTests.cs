namespace Ostra.Data.Store;

public sealed class RecordStoreTests : DataTest
{
    public RecordStoreTests() => Restart();

    [Fact]
    public void Every_type_of_column_survives_a_restart()
    {
        Store.Save(new PlayerAccountRecord { Id = 1, NickName = "O'Hara \0 \"; DROP TABLE player_account;-- 猫", FriendCount = -5, IsAgreeServiceTerms = true });
        Store.Save(new PlayerOptionRecord { Id = 1, BgmVolume = .25f });
        Store.Save(new PlayerPuzzleLogRecord { Id = 1, HpBig = long.MaxValue });

        Restart();

        Assert.Equal(("O'Hara \0 \"; DROP TABLE player_account;-- 猫", -5, true, ""),
            (Player.PlayerAccount!.NickName, Player.PlayerAccount.FriendCount, Player.PlayerAccount.IsAgreeServiceTerms, Player.PlayerAccount.UserId));
        Assert.Equal(.25f, Player.PlayerOption!.BgmVolume);
        Assert.Equal(long.MaxValue, Player.PlayerPuzzleLog!.HpBig);
    }
}
