/*
 * Checks that a paid stage entry is neither lost nor charged for nothing when the connection or
 * the game breaks off. Entering through StageGate takes the stamina, and the next start of the
 * game gives it back if the stage never began. The tests therefore interrupt the entry at a chosen
 * moment, start the game again and compare the balance.
 */
using Ostra.InGame;
using Ostra.OutGame.Stage;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

public sealed class StagePaymentTests : GameTest
{
    [Theory]
    [InlineData(StageType.Normal, 1001, 0, false)]
    [InlineData(StageType.Normal, 1001, 0, true)]
    [InlineData(StageType.Training, 210001, 0, false)]
    [InlineData(StageType.Marathon, 101, 1, false)]
    public void A_stage_begins_even_if_the_connection_is_lost_as_soon_as_it_is_paid_for(StageType type, int stage, int happening, bool isRetry)
    {
        EnterMap();
        // Set up before entering, with the stamina as it is before the payment.
        NoConnection.BeginAt(StaminaStore.Instance.Stamina);
        var entered = StageGate.EnterAsync(new(type, stage, happening), "", isRetry: isRetry);
        WaitUntil("the ride begins", () => entered.IsCompleted && Scenes.Active.Name == SceneNames.InGame && !LoadingScreen.Instance.IsShowing);
        Assert.Equal((type, stage), (StageSession.Instance.Setup.Key.Type, StageSession.Instance.Setup.Key.StageId));
    }

    /// <summary>
    /// From 60, one entry leaves 59. Killed before the board stands, it goes back to 60; once the
    /// board stands, 59 remains. With a second try the balance falls to 58, and only that try is
    /// refunded, which gives 59.
    /// </summary>
    [Theory]
    [InlineData(false, 60)]
    [InlineData(true, 59)]
    [InlineData(false, 59, true)]
    public void Stamina_is_refunded_if_the_game_was_killed_before_the_stage_began(bool hasBegun, int left, bool isAgain = false)
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        Assert.Equal(60, StatusAPI.GetStaminaCount());
        // Not awaited, so that the test can stop between the payment and the board.
        var entered = StageGate.EnterAsync(new(StageType.Normal, 1010), "");
        WaitUntil("it is paid", () => StatusAPI.GetStaminaCount() == 59);
        if (isAgain)
        {
            WaitUntil("the board is there", () => entered.IsCompleted && BoardModel.IsInit && BoardModel.Instance.IsInputEnabled);
            EventBus.Instance.Publish(new GameOverMessage(GameEndReason.Escape));
            var frame = 0;
            WaitUntil("another try is paid", () =>
            {
                // Acts on every 90th frame only, to give popups and scenes time to react. The
                // other frames just look whether the second payment has been made.
                if (frame++ % 90 != 89) return StatusAPI.GetStaminaCount() == 58;
                if (Find<BasePopup>() is not null) GoOn();
                else if (!LoadingScreen.Instance.IsShowing && Find<CommonTextButton>("_retryButton") is { } again) Tap(again);
                return false;
            });
        }
        if (hasBegun) WaitUntil("the board is there", () => entered.IsCompleted && BoardModel.IsInit && BoardModel.Instance.IsInputEnabled);
        // Copying the folder while the game runs keeps the files as a sudden kill would leave
        // them, with no orderly end.
        var copy = Files.DataFolder + "-copy";
        Copy(Files.DataFolder, copy);
        StartFrom(copy);
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        Assert.Equal(left, StatusAPI.GetStaminaCount());
        // The game has to let go of the copied folder before it is deleted.
        Game.Dispose();
        Directory.Delete(copy, recursive: true);
    }

    [Fact]
    public void Raid_tickets_are_refunded_if_the_game_was_closed_before_the_battle_began()
    {
        const int raid = 2, level = 201;
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        RaidAPI.GetOrCreate(raid);
        // Starts from zero tickets, so that the count at the end is exactly the refund.
        RaidAPI.SetChallengeTicketCount(raid, 0);
        // Records the level as paid without entering it, which is the state that the restart
        // finds.
        LastInGameStateAPI.MarkPaid(level, StageType.Raid);
        Restart();
        Scenes.Load(SceneNames.OutGameMap);
        WaitForMap();
        Assert.Equal(RaidStageMasterAPI.GetStageByRaidStageId(level)!.PlayTicketCount, RaidAPI.Find(raid)!.ChallengeTicketCount);
    }
}
