using Ostra.OutGame.Offers;
using Ostra.Stores;
using Ostra.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>After the player has opened everything and collected all gifts, no notification badge may be left, whatever event is on.</summary>
[Trait("Kind", "sweep")]
public sealed class BadgeTests : GameTest
{
    /// <summary>Days with events, with their prize boxes, with and without raffle tickets, and with the fair.</summary>
    static readonly string[] Days = ["2027-1-25", "2027-2-5", "2027-3-12", "2027-3-25", "2027-4-17", "2027-7-10", "2027-12-27"];

    [Fact]
    public void No_badge_is_left_after_everything_was_opened_and_collected()
    {
        SkipFirstSteps();
        Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
        StatusAPI.SetBirthDate("199001");
        SkipLessons();
        foreach (var day in Days)
        {
            Clock.Set($"{day} 20:00:00");
            Restart();
            Loop.Run(OstraApplicationStarter.Runner.InitializeOnceAsync());
            SkipRunOpenings();
            if (IdleEventAPI.GetOpenEvent() is { } ride) RecordStore.Instance.Change(IdleAPI.GetOrCreate(ride.IdleId), row => row.IsShowOpening = true);
            SceneNavigator.ChangeScene(new MapSceneContext());
            Loop.RunFor(1);
            WaitForMap();
            // More tickets than the player can hold. The rest waits for the next raffle.
            InventoryStore.Instance.Add([new(new(ItemType.Lottery, 60, "0"), new(RewardRoute.Compensation, 1))], false);

            Visit(new GachaTopSceneContext(0));
            foreach (var shelf in Enum.GetValues<ShopCategory>()) Visit(new ShopSceneContext(shelf, 0, false));
            Visit(new CharacterTopSceneContext());
            Visit(new HideoutSceneContext());
            AnnounceAPI.MarkNoticesRead();
            Visit(new MapSceneContext());
            WaitForMap();
            var gifts = RewardReceiveActions.ReceiveAllGiftsAsync(true, default);
            WaitUntil("they are collected", () => gifts.IsCompleted);
            // Leave out packs: their badge stays until the player has tapped them.
            Assert.Equal((day, ""), (day, string.Join(' ', SceneSearch.All<Noti>()
                .Where(mark => mark.Node.Above<ShopAppealIconButtonView>() is null).Select(mark => mark.Node.Name))));
        }
    }

    static void Visit<T>(T page) where T : SceneContextBase
    {
        var before = Scenes.Active;
        SceneNavigator.ChangeScene(page);
        WaitUntil($"{typeof(T).Name} opens", () => Scenes.Active != before && !LoadingScreen.Instance.IsShowing);
        Loop.RunFor(1);
    }
}
