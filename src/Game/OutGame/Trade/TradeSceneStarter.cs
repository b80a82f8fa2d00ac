using Ostra.Stores;

namespace Ostra.OutGame.Trade;

public sealed class TradeRootView : SimpleRootView;

/// <summary>The screen where tickets are traded for couriers and keepsakes of the player's choice. The market and received tickets lead here.</summary>
public sealed class TradeSceneStarter : TownSceneStarter<TradeSceneContext>
{
    TradeRootView _rootView = null!;
    TradeMainView _mainView = null!;

    protected override TradeSceneContext CreateDefaultContext() => new(0);
    protected override HeaderDisplayMode Header => HeaderDisplayMode.Coin;
    protected override string Music => MarketMusic;

    protected override void SetUp()
    {
        _mainView.WantedTrade = Context.ItemId;
        _rootView.Setup();
    }

    protected override Task OnLaunchAsync(CancellationToken token) =>
        BadgeStore.Instance.RefreshAsync(token, fetchFriendRequests: false, NotificationType.HasNewHideOutRewards);
}
