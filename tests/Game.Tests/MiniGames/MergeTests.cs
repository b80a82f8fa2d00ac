using System.Numerics;
using Ostra.Merge.InGame;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.MiniGames;

public sealed class MergeTests : GameTest
{
    const int Game2 = 2;

    static MergeGameModel Model => MergeGameModel.Instance;

    static void Enter()
    {
        SkipFirstSteps();
        SceneNavigator.ChangeScene(new MiniMergeInGameSceneContext(Game2));
        WaitForStart();
    }

    static void WaitForStart()
    {
        WaitUntil("the crate is there", () => Scenes.IsLoaded(SceneNames.MiniMergeInGame) && Find<MiniMergeInGameUIView>() is not null);
        WaitUntil("the start signal has gone", () => Find<BasePopup>() is null && Pieces.Length > 0);
    }

    static void DropAt(float x)
    {
        TapAt(new Vector2(x, 700));
        Loop.RunFor(.6f);
    }

    static MiniMergePieceView[] Pieces => [.. Scenes.Active.Roots.SelectMany(root => root.All<MiniMergePieceView>())];

    [Fact]
    public void A_game_goes_on_until_the_crate_is_full_and_is_saved_before_its_result_is_shown()
    {
        Enter();
        for (var i = 0; i < 400 && Model.IsPlaying; i++) DropAt(i % 2 == 0 ? 90 : 560);
        Assert.Equal(MergeGameState.Result, Model.State.CurrentValue);
        var score = Model.Score.CurrentValue;
        var record = MiniGameAPI.Find(Game2, MiniGameType.Merge)!;
        Assert.True(score > 0);
        Assert.Equal((score, 1, 1), (record.BestScore, record.DailyPlayCount, record.TotalPlayCount));
        Assert.Contains(MiniGameMissionAPI.GetActiveMainMissions(), mission => mission.Progress == score);
        Assert.All(Pieces, piece => Assert.InRange(piece.Place.Position.X, -2.68f, 2.68f));

        WaitUntil("the result is told", () => Find<MergeGameResultPopup>() is not null);
        // A player who hasn't noticed yet that the crate is full goes on tapping.
        for (var i = 0; i < 2; i++)
        {
            TapAt(Find<CommonButton>("_retryButton")!.Box.MiddleOnScreen);
            Loop.RunFor(.5f);
        }
        Assert.NotNull(Find<MergeGameResultPopup>());
        Tap<CommonButton>("_retryButton");
        WaitUntil("an empty crate is there", () => Pieces.Length == 1);
        WaitForStart();
        Assert.Equal(0, Model.Score.CurrentValue);
    }

    /// <summary>The window can be minimised with a key, or the touch cancelled by a palm, without the finger being lifted.</summary>
    [Fact]
    public void No_piece_is_dropped_when_the_game_is_paused_during_a_touch()
    {
        Enter();
        Input.PressAt(0, new(200, 700));
        Loop.RunFor(.1f);
        App.Pause();
        App.Resume();
        Loop.RunFor(1.5f);
        Assert.Single(Pieces);
        WaitUntil("the game goes on", () => !LoadingScreen.Instance.IsShowing);
        DropAt(200);
        Loop.RunFor(1);
        Assert.Equal(2, Pieces.Length);
    }

    [Fact]
    public void Nothing_moves_while_the_game_is_paused()
    {
        Enter();
        TapAt(new Vector2(300, 700));
        var falling = Pieces[0];
        Loop.RunFor(.2f);
        Tap<CommonButton>("_pauseButton");
        var before = falling.Place.Position;
        Loop.RunFor(2);
        Assert.Equal(before, falling.Place.Position);
        Tap<CommonButton>("_closeButton");
        Loop.RunFor(1);
        Assert.True(falling.Place.Position.Y < before.Y);
    }

    [Theory]
    [InlineData("1 2", 3, 6, 1)]               // both of a pair report, which counts once
    [InlineData("1 2, 2 3, 3 4", 3, 12, 2)]    // 2 is gone when it touches 3, which is free for 4
    [InlineData("1 2", 11, 66, 1)]
    public void Touching_pairs_merge_once(string touches, int size, int score, int merges)
    {
        Enter();
        var made = new List<MergePieceDto>();
        using var _ = Model.PieceMerged.Subscribe(made.Add);
        foreach (var id in touches.Split(',', StringSplitOptions.TrimEntries).SelectMany(pair => pair.Split(' ')))
            EventBus.Instance.Publish(new MergeReportMessage(1000 + int.Parse(id), size + 1, default));
        Assert.Equal((score, merges), (Model.Score.CurrentValue, made.Count));
        Assert.All(made, piece => Assert.Equal(size == 11, piece.IsOverMax));
    }
}
