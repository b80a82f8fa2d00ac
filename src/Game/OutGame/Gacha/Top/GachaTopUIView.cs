using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>Opens the popups of the gacha screen. It also requests the player's passes, which decide what can be drawn for free.</summary>
public sealed class GachaTopUIView : SimpleViewBase
{
    const string ShowAnimationKey = "Show";
    CommonButton _historyButton = null!;
    CanvasGroup _canvasGroup = null!;
    [States(ShowAnimationKey)]
    ClipPlayer _animation = null!;
    Node _blockPanel = null!;

    public override void Setup()
    {
        _canvasGroup.Alpha = 0;
        var store = GachaTopStore.Instance;
        store.Loaded.Take(1).DelayFrame(1).Subscribe(_ => _animation.Play(ShowAnimationKey)).AddTo(this);
        store.Launched.Subscribe(_ => RequestPasses()).AddTo(this);
        BindPopups(store);
        store.GachaDetailChanged.Where(gacha => gacha is { CanSelectStampCharacter: true, SelectedRewardItemId: 0 })
            .Subscribe(_ => Node.Run(AskForStampCharacterAsync)).AddTo(this);
        _historyButton.WhenTapped(() => EventBus.Instance.Publish(new ShowGachaHistoryAction()));
    }

    void BindPopups(GachaTopStore store)
    {
        var popups = AppServices.PopupProvider;
        store.HistoryRequested.Subscribe(draws =>
            popups.Provide<GachaHistoryPopup>().Setup(draws, CommonConstants.GetInt("gacha_history_show_max_count"))).AddTo(this);
        store.RatesRequested.Subscribe(shown =>
            popups.Provide<GachaDetailPopup>().Setup(shown.Pickups, shown.Rates, shown.FixRates)).AddTo(this);
        store.PlayConfirmRequested.Subscribe(asked => GachaPopups.AskBeforePlay(asked.Confirm, asked.IsOnResultScreen)).AddTo(this);
        store.StampCardRequested.Subscribe(shown => GachaPopups.ShowStampCard(shown.Cards, shown.Phase, shown.Closed)).AddTo(this);
        store.StampSelectRequested.Subscribe(GachaPopups.ChooseStampCharacter).AddTo(this);
        store.GachaOutOfTerm.Subscribe(_ => GachaPopups.TellOutOfTerm(
            "gacha-detaile-info-area-out-term-popup", () => GachaPopups.GoToTop(0))).AddTo(this);
    }

    void RequestPasses()
    {
        VipPassStore.Instance.PassState.Subscribe(passes =>
        {
            EventBus.Instance.Publish(new SetGachaPassStateAction(passes));
            EventBus.Instance.Publish(new RefreshGachaTopAction());
        }).AddTo(this);
        EventBus.Instance.Publish(new RequestVipPassStateAction());
    }

    /// <summary>
    /// Lets the player choose a courier for their stamp card, if they still have to. Waits until the screen is at rest and all offers are closed.
    /// </summary>
    async Task AskForStampCharacterAsync()
    {
        if (_blockPanel.Active) return;
        _blockPanel.Active = true;
        try
        {
            await Wait.Seconds(CommonConstants.GetFloat("gacha_stamp_select_fix_character_select_list_popup_first_wait_time"), Node.Life);
            do
            {
                await FreeScreen.WaitAsync(Node.Life);
                // The next offer opens a moment after the previous one has closed.
                await Wait.Frames(2, Node.Life);
            }
            while (PopupProvider.Instance.HasPopup);
            EventBus.Instance.Publish(new ShowGachaStampSelectAction());
        }
        finally
        {
            if (_blockPanel.IsAlive()) _blockPanel.Active = false;
        }
    }
}
