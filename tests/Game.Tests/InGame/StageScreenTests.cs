using System.Net.Http;
using Ostra.Desktop;
using Ostra.InGame.Play;
using Ostra.InGame.View;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;

namespace Ostra.InGame;

/// <summary>What surrounds the board: how a stage begins, teaches, is lost or won, and what the player gets.</summary>
public sealed class StageScreenTests
{
    static void Tap<T>(string name) where T : Component => HeadlessGame.Tap<T>(name);

    [Fact]
    public void A_won_stage_ends_in_its_result_which_gives_experience_once()
    {
        using var screen = new BattleScreen();
        foreach (var target in EnemyManager.Instance.Enemies.CurrentValue.SelectMany(enemy => enemy.Targets)) target.AddCount(1 - target.Remaining.CurrentValue);
        var player = new RandomPlayer(1);
        while (!screen.IsOver)
        {
            screen.Play(player.Choose(screen.Board));
            screen.Settle();
        }
        Assert.True(screen.IsCleared);
        HeadlessGame.WaitUntil("the result is there", () => HeadlessGame.Find<ResultView>() is not null);
        Loop.RunFor(8);
        var gained = StatusAPI.GetStatus()!.Exp;
        Assert.True(gained > 0);
        HeadlessGame.Tap(HeadlessGame.Find<ResultView>()!);
        Loop.RunFor(2);
        Assert.Equal(gained, StatusAPI.GetStatus()!.Exp);
        Assert.DoesNotContain(Log.Recent(), line => line.Kind == LogKind.Error);
    }

    [Fact]
    public void More_moves_come_once_they_are_paid_and_never_twice()
    {
        using var screen = new BattleScreen();
        var line = new Line(BackendConnection.Handler);
        BackendConnection.Handler = line;
        GameApi.Instance.Setup(BackendConnection.Settings() with { MaxRetryCount = 0 }, new ApiErrorHandler(), null);
        var gems = RewardEntryFactory.Create(new(ItemType.FreeCoin, 120), new(RewardRoute.LoginBonus, 1), 0, RewardKeyFactory.ForLoginBonus(1, 1, new(ItemType.FreeCoin, 120)));
        Loop.Run(GiveAsync());
        async Task GiveAsync()
        {
            await GameApi.Instance.RegisterOrLoginServer();
            await EventBus.Instance.PublishAsync(new AcquireServerCurrencyAction([gems]));
        }

        BattleScreen.Publish(new AddMovesMessage(1 - screen.Board.RemainingMoves.Value));
        screen.Play(new RandomPlayer(1).Choose(screen.Board));
        screen.Settle();
        Assert.Equal(0, screen.Board.RemainingMoves.Value);

        line.IsDown = true;
        Tap<CommonTextButton>("_retryByCoinButton");
        Loop.RunFor(2);
        Assert.Equal((0, 120), (screen.Board.RemainingMoves.Value, CurrencyWalletStore.Instance.TotalCoin.CurrentValue));

        line.IsDown = false;
        HeadlessGame.Tap((CommonButton)HeadlessGame.Find<CommonPopup>()!.YesButtonInput);
        Loop.RunFor(1);
        var button = HeadlessGame.Find<CommonTextButton>("_retryByCoinButton")!;
        HeadlessGame.Tap(button);
        HeadlessGame.Tap(button);
        HeadlessGame.WaitUntil("the moves are there", () => screen.Board.RemainingMoves.Value > 0);
        Loop.RunFor(2);
        Assert.Equal((5, 70), (screen.Board.RemainingMoves.Value, CurrencyWalletStore.Instance.TotalCoin.CurrentValue));
        Assert.True(screen.CanPlay);
    }

    [Fact]
    public void The_first_stage_shows_the_first_move_and_takes_no_other_tap_meanwhile()
    {
        using var screen = new BattleScreen(1001);
        Assert.True(BattleScreen.IsTaught);
        var moves = screen.Board.RemainingMoves.Value;
        screen.Drag(new(2, 2), SwipeDirection.Right);
        Assert.Equal(moves, screen.Board.RemainingMoves.Value);
        for (var tap = 0; BattleScreen.IsTaught; tap++)
        {
            Assert.True(tap < 10);
            HeadlessGame.TapAt(new(320, 700));
            Loop.RunFor(.3f);
        }
        screen.Settle();
        screen.Drag(new(2, 2), SwipeDirection.Right);
        Assert.Equal(moves - 1, screen.Board.RemainingMoves.Value);
        screen.Settle();
        Assert.True(BattleScreen.IsTaught);
    }

    sealed class Line(HttpMessageHandler backend) : DelegatingHandler(backend)
    {
        public bool IsDown { get; set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token) =>
            IsDown ? throw new HttpRequestException("down") : base.SendAsync(request, token);
    }
}
