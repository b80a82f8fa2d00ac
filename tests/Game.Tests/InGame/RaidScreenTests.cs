using Ostra.Desktop;
using Ostra.InGame.Simulation;
using Ostra.InGame.UI;
using Ostra.InGame.View;
using Shared.Audio;
using Shared.UI;

namespace Ostra.InGame;

/// <summary>Battles of the Big Job with their views: the timer waits for the animations, so that without views it would stand still.</summary>
public sealed class RaidScreenTests
{
    const int StageId = 204;

    /// <summary>Shortens the battle to half a minute, with two attacks of the boss.</summary>
    static void ShortenBattle()
    {
        var raid = DataContainers.Instance.Raid;
        var stage = raid.RaidStageList!.Find(row => row.RaidStageId == StageId)!;
        stage.PhaseTime1 = 10;
        stage.PhaseTime2 = 10;
        stage.LimitTime = 30;
        stage.RaidTimePatternId = 99;
        raid.RaidTimePatternList!.AddRange(
        [
            new() { RaidTimePatternId = 99, StartTime = 2, EndTime = 2, Type = 1 },
            new() { RaidTimePatternId = 99, StartTime = 12, EndTime = 12, Type = 2 },
        ]);
    }

    static void PlayOn(BattleScreen screen, Func<bool> isOver)
    {
        var player = new CarefulPlayer(1);
        for (var seconds = 0f; !isOver(); seconds += .2f)
        {
            Assert.True(seconds < 180, $"the timer has stopped at {RaidInGameModel.Instance.Elapsed}, {BoardModel.Instance.Phase}");
            Loop.RunFor(.2f);
            if (screen.CanPlay && !screen.Board.IsBoardLocked) screen.Play(player.Choose(screen.Board));
        }
    }

    [Fact]
    public void Empty_places_of_the_debug_team_are_filled_with_unused_couriers()
    {
        using var screen = new BattleScreen(StageId, isRaid: true);
        var places = Assert.Single(HeadlessGame.Find<RaidInGameDebugView>()!.GetDebugDeck());
        Assert.Equal([1, 2, 3, 4, 5], places.Select(place => place.CharacterSlot));
        Assert.All(places, place => Assert.True(CharacterAPI.IsOwned(place.CharacterSlot)));
    }

    [Fact]
    public void A_raid_shows_three_teams_two_boss_attacks_and_at_the_end_the_damage_and_points()
    {
        using var screen = new BattleScreen(StageId, isRaid: true, prepare: ShortenBattle);
        var teams = new HashSet<int>();
        var icons = new List<string>();
        var strikes = 0;
        PartyModel.Instance.DeckIndex.Subscribe(team => teams.Add(team));
        BattleScreen.Heard<RaidBossAttackEndMessage>(_ => strikes++);
        PlayOn(screen, () =>
        {
            icons.AddRange(HeadlessGame.Find<RaidUIView>()!.Node.All<Image>().Where(icon => icon.Node.Name == "_teamIconImages").Select(icon => icon.Sprite!.Path));
            return screen.IsLost;
        });
        Assert.Equal((3, 2), (teams.Count, strikes));
        Assert.Equal(["events/team-1", "events/team-2", "events/team-3"], icons.Distinct());
        // The log tells at which second each move was made.
        Assert.InRange(PuzzleLogAPI.GetDetails().Max(row => PuzzleLogAPI.ParseMove(row.Parameters).Number), 10, 30);

        BattleScreen.Publish(new SkillDeckActivateMessage([PartyModel.Instance.Party[0].Index]));
        HeadlessGame.WaitUntil("the result is there", () => HeadlessGame.Find<RaidTimeOverTextScreenEffectView>() is not null);
        Assert.False(AudioMixerOperator.Instance.IsPlaying("BGM_BGS2"), "the sound of a skill continues under the result");
        string Shown(string field) => HeadlessGame.Find<RaidTimeOverTextScreenEffectView>()!.Node.All<Text>().First(text => text.Node.Name == field).Value;
        var result = RaidInGameModel.Instance.Result!;
        Assert.Equal(($"{result.Damage:N0}", $"+{result.PointsGained:N0}"), (Shown("_damageText"), Shown("_totalGetEventPointText")));
    }

    [Fact]
    public void The_next_team_waits_while_a_raid_is_paused()
    {
        using var screen = new BattleScreen(StageId, isRaid: true, prepare: ShortenBattle);
        HeadlessGame.WaitUntil("the second team is near", () => RaidInGameModel.Instance.Elapsed > 9.7f && screen.CanPlay);
        screen.Play(new CarefulPlayer(1).Choose(screen.Board));
        // The second team waits for the last move of the first.
        HeadlessGame.WaitUntil("the time of the first team is over", () => RaidInGameModel.Instance.Elapsed > 10);
        var pause = PopupProvider.Instance.Provide<InGameOptionPopup>();
        pause.Setup(canRetire: true);
        Loop.RunFor(10);
        Assert.Equal((BoardPhase.SuggestPiece, 0), (screen.Board.Phase, PartyModel.Instance.DeckIndex.CurrentValue));
        pause.Hide();
        HeadlessGame.WaitUntil("the second team is there", () => PartyModel.Instance.DeckIndex.CurrentValue == 1);
    }

    [Fact]
    public void A_full_skill_gauge_stops_shining_when_the_next_team_comes()
    {
        using var screen = new BattleScreen(StageId, isRaid: true, prepare: ShortenBattle);
        var courier = PartyModel.Instance.Party[0];
        var place = HeadlessGame.Find<CharacterAreaView>()!.MyCharaViews.First(view => view.Index == courier.Index);
        bool IsShining() => place.Node.All<CanvasGroup>().Any(part => part.Node.Name == "ready-frame" && part.Alpha > 0);
        // Block the skill, so that the gauge is still full when the next team comes.
        courier.SetSkillUsable(false);
        courier.ChargeGauge(1, force: true, default);
        HeadlessGame.WaitUntil("the gauge is full", IsShining);
        HeadlessGame.WaitUntil("the next team is there", () => PartyModel.Instance.DeckIndex.CurrentValue == 1 && !screen.Board.IsBoardLocked);
        Assert.False(IsShining());
    }

    [Fact]
    public void The_result_appears_when_the_boss_is_beaten()
    {
        using var screen = new BattleScreen(StageId, isRaid: true, prepare: () => RaidStageAPI.Find(StageId)!.CurrentEnemyHpBig = 100);
        PlayOn(screen, () => screen.IsCleared);
        HeadlessGame.WaitUntil("the result is there", () => HeadlessGame.Find<RaidResultView>() is not null);
        var result = RaidInGameModel.Instance.Result!;
        var total = HeadlessGame.Find<RaidResultView>()!.Node.All<Text>().First(text => text.Node.Name == "_totalScoreText");
        HeadlessGame.WaitUntil("the total has arrived", () => total.Value == $"{result.Score:N0}");
    }
}
