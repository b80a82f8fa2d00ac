namespace Ostra.InGame.View;

/// <summary>What takes the whole screen in a Big Job: the boss, the teams as they take over, and the end of the time. An event may bring its own.</summary>
public sealed class RaidScreenEffectGenerator : ScreenEffectGenerator
{
    static RaidInGameModel Raid => RaidInGameModel.Instance;
    static EditionBaseEntity? Edition => BoardModel.Instance.CurrentEventMaster;

    public override void Setup()
    {
        base.Setup();
        Raid.ShowTeam = ShowTeamAsync;
    }

    /// <param name="own">"0" means that the event has none.</param>
    static string PathOf(string? own, string standard, int team = 0) =>
        string.Format(own is null or "" or "0" ? standard : string.Format(InGameResourcePaths.RaidView, own), team);

    public Task PlayRaidBossAppearCutIn(RaidBossAppearance boss)
    {
        var own = boss.Picture.Length > 0 ? Edition?.RaidBossAppearMultiPath : Edition?.RaidBossAppearPath;
        if (Create<RaidBossAppearScreenEffectView>(PathOf(own, InGameResourcePaths.BossAppearRaid)) is not { } view) return Task.CompletedTask;
        view.Setup(boss, canSkip: RaidStageAPI.Find(BoardModel.Instance.Setup.StageId) is { ClearCount: > 0 } or { TimeToDefeat: > 0 });
        return view.Show();
    }

    async Task ShowTeamAsync()
    {
        var party = PartyModel.Instance;
        var team = party.DeckIndex.CurrentValue;
        if (team > 0) await PlayNotice(PathOf(Edition?.RaidTeamChangePath, InGameResourcePaths.TeamChange, team));
        if (party.Party is [var leader, ..] && Create<RaidChangeTeamCutInView>(PathOf(Edition?.RaidTeamCutinPath, InGameResourcePaths.TeamCutin, team + 1)) is { } cutIn)
        {
            cutIn.Setup(leader.CharacterUniqId, party.CurrentDeckPower);
            await cutIn.Show();
        }
        if (team == 0 && party.SkillDeckBonus.IsActive) await PlaySkillDeckCutIn();
    }

    protected override async Task PlayGameOverEffect(GameEndReason reason)
    {
        if (Raid.Result is not { } result)
        {
            if (Create<RaidEscapeTextScreenEffectView>(InGameResourcePaths.RaidFail) is not { } escape) return;
            escape.Setup();
            await escape.Show();
            return;
        }
        await PlayNotice(reason == GameEndReason.CantMove ? InGameResourcePaths.ShuffleFailed : PathOf(Edition?.RaidTimeOverPath, InGameResourcePaths.RaidTimeOver));
        if (Create<RaidTimeOverTextScreenEffectView>(PathOf(Edition?.RaidTimeOverFailPath, InGameResourcePaths.RaidTimeOverFail)) is not { } view) return;
        view.Setup(result);
        await view.Show();
    }
}
