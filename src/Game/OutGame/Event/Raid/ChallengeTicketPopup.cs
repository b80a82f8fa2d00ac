using Ostra.Stores;

namespace Ostra.OutGame.Event;

/// <summary>Shows where to get more tickets. Opens from the header, and when the player has too few for a battle.</summary>
public sealed class ChallengeTicketPopup : BasePopup
{
    CommonTextButton _closeButton = null!, _mapButton = null!, _missionButton = null!, _shopButton = null!, _cmButton = null!;
    CommonTextButton _skipCmButton = null!;
    Text _getMovieRewardTicketCountText = null!, _watchMovieRewardTicketBalloon = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    public static void Open()
    {
        if (RaidEntrance.IsJobOn())
            AppServices.PopupProvider.Provide<ChallengeTicketPopup>()
                .Setup(ShopItemMasterAPI.GetRaidTicketItem(ChallengeTicketStore.Instance.CurrentRaidId)?.ShopItemId ?? 0);
    }

    void Setup(int shopItemId)
    {
        Setup(useDefaultButtonSE: true);
        var tickets = ChallengeTicketStore.Instance;
        _getMovieRewardTicketCountText.Value = LocalizedText.Format("challenge-ticket-popup-get-movie-reward-ticket",
            RaidEventConstants.GetInt("movie_reward_ticket_count"));
        tickets.RemainingAdRewardCount.CombineLatest(VipPassStore.Instance.Passes,
            (left, passes) => (left, isFree: passes?.HasAnyActivePass == true)).Subscribe(ads =>
        {
            _watchMovieRewardTicketBalloon.Value =
                LocalizedText.Format("challenge-ticket-popup-watch-movie-reward-ticket-balloon", ads.left);
            _cmButton.Node.Active = !ads.isFree || ads.left < 1;
            _skipCmButton.Node.Active = ads.isFree && ads.left > 0;
        }).AddTo(this);
        tickets.CanWatch.Subscribe(canWatch =>
        {
            _cmButton.SetInteractable(canWatch);
            _skipCmButton.SetInteractable(canWatch);
        }).AddTo(this);
        Publish(new RefreshChallengeTicketAdCountAction());

        _cmButton.WhenTapped(Watch);
        _skipCmButton.WhenTapped(Watch);
        BindWay(_mapButton, () => new MapSceneContext());
        BindWay(_missionButton, () => new MissionSceneContext(MissionCategory.Limited, 0));
        BindWay(_shopButton, () => new ShopSceneContext(ShopCategory.Other, shopItemId, false));

        void BindWay<T>(CommonTextButton button, Func<T> context) where T : SceneContextBase => button.WhenTapped(() =>
        {
            Hide();
            SceneNavigator.ChangeScene(context());
        });
    }

    void Watch() => Node.Run(async () =>
    {
        if (await ChallengeTicketAd.WatchAsync(Node.Life)) Hide();
    });
}
