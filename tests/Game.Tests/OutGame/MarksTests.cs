using Ostra.OutGame.Offers;
using Ostra.Stores;
using Ostra.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Whoever has looked at everything and taken what there was is called to nothing more, whatever is on in town.</summary>
[Trait("Kind", "sweep")]
public sealed class MarksTests : GameTest
{
    /// <summary>Events and their prize boxes, raffles that hand out tickets and that don't, the fair.</summary>
    static readonly string[] Days = ["2027-1-25", "2027-2-5", "2027-3-12", "2027-3-25", "2027-4-17", "2027-7-10", "2027-12-27"];

    [Fact]
    public void Nobody_is_called_in_vain()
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
            // More than one can hold: the rest waits for the next raffle.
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
            // Packs are on offer until the player has tapped them.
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
