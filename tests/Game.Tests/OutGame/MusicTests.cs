using Ostra.OutGame.Hideout;
using Ostra.OutGame.Map;
using Ostra.Stores;
using Ostra.UI;
using Shared.Audio;
using static Ostra.Desktop.HeadlessGame;
using Groups = Shared.Audio.SoundCatalogue.Group.Bgm;

namespace Ostra.Tests.OutGame;

/// <summary>Every screen has to play music, and end the sounds of the screen before.</summary>
[Trait("Kind", "sweep")]
public sealed class MusicTests : GameTest
{
    static AudioMixerOperator Audio => AudioMixerOperator.Instance;
    static bool IsHeard => Audio.IsPlaying(Groups.Root) && Audio.FetchVolume(Groups.Root) == 1;

    /// <summary>Screens that continue the music of the one below or before them.</summary>
    static readonly string[] Guests =
    [
        SceneNames.OutGameTutorialMap, SceneNames.OutGameMapEffect, SceneNames.OutGameResourceDownload, SceneNames.OutGameDataMigration,
        SceneNames.OutGameUserProfile, SceneNames.OutGameCharacterDetail, SceneNames.OutGameSupportCardDetail, SceneNames.OutGameIdleStoryChart,
        SceneNames.OutGameGachaResult, SceneNames.OutGameSkillDeckGachaTop, SceneNames.OutGameSkillDeckGachaResult,
        SceneNames.OutGameLotteryTop, SceneNames.OutGameScratchLotteryTop,
    ];

    readonly List<string> _faults = [];

    public MusicTests()
    {
        SkipFirstSteps();
        SkipLessons();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Every_screen_has_music_wherever_the_player_comes_from(int third)
    {
        foreach (var screen in ScreensOf(third, SceneNames.OutGameHeader, SceneNames.OutGameFooter))
        {
            Go(screen);
            var tune = Audio.FetchPlayingAudioClipName(Groups.Root);
            // Come from the shop, too: its music fades in, that of a battle starts at once.
            Go(SceneNames.OutGameShop);
            Go(screen);
            var again = Audio.FetchPlayingAudioClipName(Groups.Root);
            if (again != tune && !Guests.Contains(screen)) _faults.Add($"{screen}: {tune} after a battle, {again} after the market");
            Go(SceneNames.InGame);
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults.Distinct()));
    }

    [Theory]
    [InlineData(SceneNames.OutGameCharacterTop, SceneNames.OutGameSkillDeck)]
    [InlineData(SceneNames.OutGameShop, SceneNames.OutGameLimitedExchange)]
    [InlineData(SceneNames.OutGameMap, SceneNames.OutGameTrainingStage)]
    public void A_tune_that_two_screens_share_goes_on_from_one_to_the_next(string screen, string next)
    {
        Go(screen);
        Connect(next);
        WaitUntil($"{next} stands", () =>
        {
            Assert.True(IsHeard);
            return Scenes.Active.Name == next && !LoadingScreen.Instance.IsShowing;
        });
    }

    /// <summary>If the event has ended meanwhile, the battle can lead to its prize box.</summary>
    [Fact]
    public void The_victory_music_stops_when_the_player_leaves_the_battle()
    {
        string[] ways =
        [
            SceneNames.OutGameMap, SceneNames.OutGameTrainingStage, SceneNames.MarathonEventMap, SceneNames.MarathonEventGachaTop,
            SceneNames.RaidEventTop, SceneNames.RaidEventGachaTop, SceneNames.IdleEventTop,
        ];
        foreach (var next in ways)
        {
            Go(SceneNames.InGame);
            Audio.Play(Groups.Root, SoundCatalogue.Bgm.PuzzleClear, isLoop: true, bindOnScene: false);
            Go(next);
            if (Audio.IsPlayingClipOnGroup(Groups.Root, SoundCatalogue.Bgm.PuzzleClear)) _faults.Add($"{next}: the victory music continues");
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    [Theory]
    [InlineData(SceneNames.OutGameMap)]
    [InlineData(SceneNames.MarathonEventMap)]
    [InlineData(SceneNames.IdleEventTop)]
    [InlineData(SceneNames.IdleEventTop, true)]
    public void The_music_resumes_after_a_story(string screen, bool isBoosting = false)
    {
        RecordStore.Instance.Change(IdleAPI.GetOrCreate(1), ride => ride.IsShowOpening = true);
        Go(screen);
        var music = Audio.FetchPlayingAudioClipName(Groups.Root);
        if (isBoosting)
        {
            EventBus.Instance.Publish(new IdleBoostTimeAdRewardAction());
            WaitUntil("boost time begins", () => IdleEventModel.Instance.CharacterState.CurrentValue.State == IdleCharacterState.BoostTime);
        }
        if (Find<FieldView>() is { } map)
        {
            WaitForMap();
            var boss = (Component)map.MapView!.Nodes.First(node => node.GetMapNode() is { NodeType: NodeKind.Boss, LockState: StageState.Lock });
            Find<MapScrollView>()!.SetForceScrollPosition(boss.Place.Position.Y);
            Loop.RunFor(.5f);
            TapAt(Camera.Main!.ToScreen(boss.Place.Position));
        }
        else
        {
            SceneNavigator.OpenSubScene(new IdleEventStoryChartSceneContext(1, 0));
            WaitUntil("the chart is there", () => Scenes.IsLoaded(SceneNames.OutGameIdleStoryChart));
            Loop.RunFor(1);
            EventBus.Instance.Publish(new IdleStoryChartRequestAction([2]));
        }
        WaitUntil("the story begins", () => Scenes.IsLoaded(SceneNames.OutGameStory));
        if (isBoosting) WaitUntil("boost time ends", () => IdleEventModel.Instance.CharacterState.CurrentValue.State != IdleCharacterState.BoostTime);
        var frame = 0;
        WaitUntil("the story is told", () =>
        {
            if (frame++ % 30 == 29) GoOn();
            return !Scenes.IsLoaded(SceneNames.OutGameStory);
        });
        Loop.RunFor(2);
        Assert.Equal(music, Audio.FetchPlayingAudioClipName(Groups.Root));
    }

    [Theory]
    [InlineData(SceneNames.Hideout)]
    [InlineData(SceneNames.OutGameMission)]
    public void The_music_is_back_after_a_visit(string screen)
    {
        Go(screen);
        var music = Audio.FetchPlayingAudioClipName(Groups.Root);
        var visit = HideoutVisit.GoAsync(new(AccountAPI.GetDisplayableUserId(), false, false, "Somebody", "", 1, 0, 0, 0, TimeUtility.Now));
        WaitUntil("the room is open", () => visit.IsCompleted && HideoutTravelSceneStarter.Instance is not null && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
        Assert.True(IsHeard);
        Loop.Run(HideoutTravelSceneStarter.Instance!.UnLoadScene());
        Loop.RunFor(1);
        Assert.Equal((music, true), (Audio.FetchPlayingAudioClipName(Groups.Root), IsHeard));
    }

    [Fact]
    public void Boost_time_has_its_music_again_when_the_player_comes_back_to_the_ride()
    {
        RecordStore.Instance.Change(IdleAPI.GetOrCreate(1), ride => ride.IsShowOpening = true);
        Go(SceneNames.IdleEventTop);
        Loop.RunFor(3);
        EventBus.Instance.Publish(new IdleBoostTimeAdRewardAction());
        WaitUntil("boost time begins", () => IdleEventModel.Instance.CharacterState.CurrentValue.State == IdleCharacterState.BoostTime);
        Go(SceneNames.OutGameShop);
        Go(SceneNames.IdleEventTop);
        Loop.RunFor(2);
        Assert.Equal(SoundCatalogue.Bgm.IdleBoostTime, Audio.FetchLastPlayAudioClipPath(Groups.Root));
        Assert.NotNull(Find<Text>("_speedUpCountInfinity"));
    }

    void Go(string screen)
    {
        var before = Scenes.Active;
        // Play the sound of a skill piece that is waiting on the board.
        if (before.Name is SceneNames.InGame or SceneNames.RaidInGame) Audio.Play(Groups.Bgs2, "Audio/BGS/bgs_skills", isLoop: true, bindOnScene: false);
        Connect(screen);
        WaitUntil($"{screen} stands", () => Scenes.Active != before && !LoadingScreen.Instance.IsShowing);
        // The title and the festival begin with an animation.
        for (var second = 0; second < 15 && !(second > 0 && IsHeard); second++) Loop.RunFor(1);
        if (!IsHeard) _faults.Add($"{before.Name} -> {screen}: {(Audio.IsPlaying(Groups.Root) ? "the music has no volume" : "no music")}");
        if (!Audio.IsPlaying(Groups.Bgs2)) return;
        _faults.Add($"{before.Name} -> {screen}: the sounds of the battle continue");
        Audio.Stop(Groups.Bgs2);
    }
}
