namespace Ostra.InGame.View;

/// <summary>
/// Creates the effects that cover the whole screen in a raid: the entrance of the
/// boss, the change of teams, and the end of the time. Events may have their own.
/// </summary>
public sealed class RaidScreenEffectGenerator : ScreenEffectGenerator
{
    static RaidInGameModel Raid => RaidInGameModel.Instance;
    static EditionBaseEntity? Edition => BoardModel.Instance.CurrentEventMaster;

    public override void Setup()
    {
        base.Setup();
        Raid.ShowTeam = ShowTeamAsync;
    }

    /// <summary>
    /// Prepares the images of the effects that bring in a team, as each covers
    /// the whole screen. After the last team, those for the end of the time.
    /// </summary>
    void PrerenderTeam(int team)
    {
        if (PartyModel.Instance.Deck?.Decks is not { } decks) return;
        if (team == decks.Count) Prerendering.Of(Create<ScreenEffectView>(TimeOver));
        if (team >= decks.Count || decks[team] is not [var leader, ..]) return;
        if (team > 0) Prerendering.Of(Create<ScreenEffectView>(ChangeOf(team)));
        if (CreateCutIn(team, leader.CharacterUniqId, 0) is { } cutIn) Prerendering.Of(cutIn);
    }

    static string TimeOver => PathOf(Edition?.RaidTimeOverPath, InGameResourcePaths.RaidTimeOver);
    static string ChangeOf(int team) => PathOf(Edition?.RaidTeamChangePath, InGameResourcePaths.TeamChange, team);

    RaidChangeTeamCutInView? CreateCutIn(int team, int leader, int power)
    {
        var cutIn = Create<RaidChangeTeamCutInView>(PathOf(Edition?.RaidTeamCutinPath, InGameResourcePaths.TeamCutin, team + 1));
        cutIn?.Setup(leader, power);
        return cutIn;
    }

    /// <param name="own">The event's own path. If it is null, empty or "0", the standard path is used.</param>
    static string PathOf(string? own, string standard, int team = 0) =>
        string.Format(own is null or "" or "0" ? standard : string.Format(InGameResourcePaths.RaidView, own), team);

    public Task PlayRaidBossAppearCutIn(RaidBossAppearance boss)
    {
        var own = boss.Picture.Length > 0 ? Edition?.RaidBossAppearMultiPath : Edition?.RaidBossAppearPath;
        if (Create<RaidBossAppearScreenEffectView>(PathOf(own, InGameResourcePaths.BossAppearRaid)) is not { } view)
            return Task.CompletedTask;
        PrerenderTeam(0);
        view.Setup(boss, canSkip: RaidStageAPI.Find(BoardModel.Instance.Setup.StageId) is { ClearCount: > 0 } or { TimeToDefeat: > 0 });
        return view.Show();
    }

    async Task ShowTeamAsync()
    {
        var party = PartyModel.Instance;
        var team = party.DeckIndex.CurrentValue;
        if (team > 0) await PlayNotice(ChangeOf(team));
        if (party.Party is [var leader, ..] && CreateCutIn(team, leader.CharacterUniqId, party.CurrentDeckPower) is { } cutIn)
            await cutIn.Show();
        if (team == 0 && party.SkillDeckBonus.IsActive) await PlaySkillDeckCutIn();
        PrerenderTeam(team + 1);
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
        var notice = Create<ScreenEffectView>(reason == GameEndReason.CantMove ? InGameResourcePaths.ShuffleFailed : TimeOver);
        if (notice is not null) await notice.Show();
        if (Create<RaidTimeOverTextScreenEffectView>(PathOf(Edition?.RaidTimeOverFailPath,
            InGameResourcePaths.RaidTimeOverFail)) is not { } view) return;
        view.Setup(result);
        await view.Show();
        notice?.Node.Destroy();
    }
}
