using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>This part: the buttons of all features that are currently open.</summary>
partial class UIMapView
{
    MapLotteryButtonView _mapLotteryButtonView = null!;
    MapScratchButtonView _mapScratchButtonView = null!;
    FesGachaButtonView _fesGachaButtonView = null!;
    MapExchangeButtonView _mapExchangeButtonView = null!;
    MapCollectingView _mapCollectingView = null!;
    MapGoldPassView _goldPassView = null!;
    MapGamePassView _mapGamePassView = null!;
    MapEventPassView _mapEventPassView = null!;
    OfficialPageButtonView _officialSiteButton = null!, _officialStoreButton = null!;
    Node _specialPageButtonArea = null!;

    void BindFeatures()
    {
        _mapLotteryButtonView.Setup();
        _mapScratchButtonView.Setup();
        _fesGachaButtonView.Setup();
        _goldPassView.Setup();
        GamePassStore.Instance.ReloadPassStatus();
        _mapGamePassView.Setup();
        _mapGamePassView.OnTapButton.Subscribe(_ =>
        {
            if (GamePassMasterAPI.GetOpenGamePasses().TrueForAll(pass => pass.IsMaintenance))
                Notices.Tell(CommonTexts.GetText("player_pass_info_title"), CommonTexts.GetText("player_pass_maintenance_desc"));
            else SceneNavigator.ChangeScene(new GamePassTopSceneContext(GamePassType.None));
        }).AddTo(this);
        _mapEventPassView.Setup();
        SpecialPageStore.Instance.TimerUpdated.Subscribe(page =>
        {
            if (page is not null) AddSpecialPage(page);
        }).AddTo(this);
        _specialPageButtonArea.Active = SpecialPageStore.Instance.CurrentPage is not null;

        _mapCollectingView.Follow();

        MapStore.Instance.SpecialIconReady.Subscribe(exchange =>
        {
            _mapExchangeButtonView.Node.Active = exchange.ExchangeId != 0;
            if (exchange.ExchangeId != 0) _mapExchangeButtonView.Setup(exchange.ExchangeId, exchange.Icon);
        }).AddTo(this);
        EventBus.Instance.Publish(new ShowSpecialIconAction());
        MapStore.Instance.OfficialUrlRequested.Subscribe(_officialSiteButton.Setup).AddTo(this);
        MapStore.Instance.PendingNotificationReady.Subscribe(shop =>
        {
            var hasUrl = shop.Url is not ("" or AppConstants.UnsetText);
            _officialStoreButton.Setup(hasUrl ? shop.Url : CommonTexts.GetText("other_purchase_url"));
        }).AddTo(this);
    }

    /// <summary>Before a page opens, its button counts down to it.</summary>
    void AddSpecialPage(SpecialPageTimerDto page)
    {
        var template = ResourceLoader.LoadSpecialPageButtonTemplate(page.ButtonPath);
        if (template?.Create<SpecialPageTransitionButtonSetting>(_specialPageButtonArea) is not { } button) return;
        button.Button.WhenTapped(() => SceneNavigator.ChangeScene(new SpecialPageSceneContext()));
        button.CountdownTextParentObj.Active = page.IsCountdown;
        button.NewNotiObj.Active = !page.IsCountdown && !page.IsSeen;
        button.NotiObj.Active = false;
        if (page.IsCountdown)
        {
            var (count, unit) = CountdownOf(page);
            if (count >= 0)
            {
                button.CountdownNumText.Value = $"{count}";
                button.CountdownDayTimeText.Value = LocalizedText.Get("special-page-transition-button-countdown-" + unit);
            }
            return;
        }
        ExchangeStore.Instance.HasExchangeableItem.Subscribe(isEnough => button.NotiObj.Active = isEnough && page.IsSeen).AddTo(button);
        EventBus.Instance.Publish(new CheckExchangeableAction(page.ExchangeId, page.CollectingCount));
    }

    /// <summary>Returns the remaining time in its largest unit that isn't 0.</summary>
    public static (int Count, string Unit) CountdownOf(SpecialPageTimerDto page) => page switch
    {
        { Days: > 0 } => (page.Days, "days"),
        { Hours: > 0 } => (page.Hours, "hours"),
        { Minutes: > 0 } => (page.Minutes, "minutes"),
        _ => (page.Seconds, "seconds"),
    };
}
