namespace Ostra.Tests.Missions;

/// <summary>A change and the progress of the missions that count it are saved together, whatever screen is open.</summary>
public sealed class MissionProgressTests : StoresTest
{
    const int Courier = 1, Card = 1;

    static readonly Dictionary<string, (int Count, Action Do)> Changes = new()
    {
        [MissionKeys.Friend] = (3, () => AccountAPI.SetProfile("id", "name", "", "", friendCount: 3, "")),
        [MissionKeys.PlayerLevel] = (7, () => StatusAPI.SetLevel(7)),
        [MissionKeys.CharacterLevel] = (4, () => CharacterAPI.SetLevelAndExp(Courier, 5, 100)),
        [MissionKeys.CharacterLlimitBreak] = (2, () => CharacterAPI.SetLimitBreakCount(Courier, 2)),
        [MissionKeys.CharacterSkillLevel] = (1, () => CharacterAPI.SetSkillLevel(Courier, 2)),
        [MissionKeys.SupportCardLlimitBreak] = (2, () => SupportCardAPI.SetLimitBreak(Card, 2)),
    };

    /// <summary>Adds a mission that counts this, and returns a function that reads its progress, also after a restart.</summary>
    public static Func<int> Watch(string key, int value = 0)
    {
        const int Id = 99_999;
        RecordStore.Instance.Add(new PlayerMissionMainRecord
        {
            MainMissionDetailId = Id, MissionKey = PlayerMissionAPI.BuildMissionKey(key, value), ProgressMax = 1000, CreatedAt = "",
        });
        return () => Player.PlayerMissionMainList.Single(mission => mission.MainMissionDetailId == Id).Progress;
    }

    public static TheoryData<string> Keys => [.. Changes.Keys];

    [Theory]
    [MemberData(nameof(Keys))]
    public void Missions_advance_together_with_what_they_count_and_only_once(string key)
    {
        var (count, change) = Changes[key];
        var progress = Watch(key);
        // The disk is full.
        Assert.Throws<IOException>(() => RecordStore.Instance.InTransaction(() =>
        {
            change();
            throw new IOException();
        }));
        Reload();
        Assert.Equal(0, progress());
        change();
        change();
        Reload();
        Assert.Equal(count, progress());
    }
}
