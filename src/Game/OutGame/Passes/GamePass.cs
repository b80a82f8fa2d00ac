/*
 * Shows one page of a training pass at a time, with buttons to move to the pages before and after
 * it. Taps become actions on the event bus, and the store answers through its streams: a new
 * current page runs `Refresh`, while errors, received rewards, purchase questions and notices open
 * popups. `Refresh` passes price and rows to the base class, which also sets the `Offer` that
 * later popups and reward cells use. The courier list and the handling of errors are separate
 * types below, and the error handling also serves the top page of the passes.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Passes;

public sealed class GamePassRootView : SimpleRootView;

/// <summary>The training pass of a courier. It counts the levels of all versions of the courier together.</summary>
public sealed class GamePassUIView : PassPageView
{
    const string InfoTitle = "chara_training_pass_info_title", ErrorTitle = "chara_training_pass_error_title";

    Text _charaCountText = null!, _totalLevelText = null!;
    CommonButton _charaListButton = null!, _nextButton = null!, _prevButton = null!;
    /// <summary>
    /// The detail shown by the last refresh, kept to tell a change of page from an update of the
    /// same page.
    /// </summary>
    int _shownDetail;

    protected override GamePassType ReturnsTo => GamePassType.CharaTrainingPass;
    protected override TutorialType Help => TutorialType.CharaTrainingPass;
    protected override Task ReceiveAllAsync() => EventBus.Instance.PublishAsync(new ReceiveAllGamePassRewardsAction(), Node.Life);
    protected override void AskToBuy() => EventBus.Instance.Publish(new RequestGamePassPurchaseAction());

    public override void Setup()
    {
        base.Setup();
        var store = GamePassStore.Instance;
        _nextButton.WhenTapped(() => EventBus.Instance.Publish(new ChangeGamePassPageAction(1)));
        _prevButton.WhenTapped(() => EventBus.Instance.Publish(new ChangeGamePassPageAction(-1)));
        _charaListButton.WhenTapped(() =>
        {
            // The list can be requested only while the current page holds a training pass. With no
            // page, or another kind of view, the tap does nothing.
            if (store.CurrentPage.CurrentValue?.View is CharaTrainingPassViewDto training)
                EventBus.Instance.Publish(new ShowCharaTrainingPassCharaListAction(training.TargetCharacters));
        });
        store.CurrentPage.WhereNotNull().Subscribe(Refresh).AddTo(this);
        store.FailureOccurred.Subscribe(failure => GamePassErrors.Show(failure.Kind, failure.SceneName)).AddTo(this);
        store.RewardsReceived.Subscribe(items => PassPopups.TellReceived(items, "player_pass_received_desc",
            () => EventBus.Instance.Publish(new GamePassReceivedPopupClosedAction()))).AddTo(this);
        store.ReceiveFailed.Subscribe(_ => Notices.Tell(CommonTexts.GetText(ErrorTitle),
            CommonTexts.GetText("receive_chara_training_pass_reward_fail_popup_desc"))).AddTo(this);
        // `Offer.Price` is read when the question arrives, so the popup shows the price that the
        // latest refresh has set.
        store.BuyConfirmRequested.Subscribe(pass => PassPopups.AskToBuy(ItemType.PremiumCharaTrainingPass, Offer.Price, pass.PassName,
            () => EventBus.Instance.PublishAsync(new BuyGamePassAction(), Node.Life))).AddTo(this);
        store.NoticeRequested.Subscribe(Tell).AddTo(this);
        // The answer to the tap on the list button. The title comes from the page that is current
        // when the couriers arrive.
        store.TargetCharactersLoaded.Subscribe(couriers =>
            AppServices.PopupProvider.Provide<GamePassCharaListPopup>().Setup(TitleOf(store.CurrentPage.CurrentValue), couriers)).AddTo(this);
    }

    static string TitleOf(GamePassPage? page) =>
        LocalizedText.Format("game-pass-chara-list-button-text", (page?.View as CharaTrainingPassViewDto)?.PassName);

    /// <summary>
    /// Turns the kind of notice into a text key, a title and, for two kinds, an offer to buy.
    /// `NextPassOffer`, for example, gives
    /// "chara_training_pass_normal_rewards_not_all_received_next_desc" together with the offer.
    /// `NextPassNotice` uses the same text without it.
    /// </summary>
    void Tell(GamePassNotice notice)
    {
        var (text, offer) = notice.Kind switch
        {
            GamePassNoticeKind.AllRewardsReceived => ("rewards_all_received", null),
            GamePassNoticeKind.NormalRewardsCompletedOffer => ("normal_rewards_all_received", Offer),
            GamePassNoticeKind.LastNormalRewardsReceived => ("normal_rewards_last_all_received", null),
            GamePassNoticeKind.PassCompleted => ("completed", null),
            GamePassNoticeKind.NextPassOffer => ("normal_rewards_not_all_received_next", Offer),
            GamePassNoticeKind.NextPassNotice => ("normal_rewards_not_all_received_next", null),
            _ => ("normal_rewards_not_all_received", null),
        };
        var isAboutNext = notice.Kind is GamePassNoticeKind.NextPassOffer or GamePassNoticeKind.NextPassNotice;
        var title = notice.Kind == GamePassNoticeKind.AllRewardsReceived ? "chara_training_pass_all_received_title" : InfoTitle;
        // The arguments must fit the placeholders of the text. Those about the next pass get only
        // its name, all others get the current name first and the next one second.
        PassPopups.Tell(title, $"chara_training_pass_{text}_desc", offer,
            isAboutNext ? [notice.NextName] : [notice.Name, notice.NextName]);
    }

    /// <summary>
    /// Runs for each page that isn't null, both after a change of page and after an update of the
    /// same one.
    /// </summary>
    void Refresh(GamePassPage page)
    {
        var view = page.View;
        var store = GamePassStore.Instance;
        _imageBanner.Sprite = ResourceLoader.LoadSpriteByPath("OutGame/Banner/GamePass/CharaPass/" + view.HeaderBannerPath);
        _titleText.Value = store.CurrentDetailMaster?.Name ?? "";
        _totalLevelText.Value = $"{view.CurrentLevel}";
        if (view is CharaTrainingPassViewDto training)
            _charaCountText.Value = $"{training.TargetCharacters.Count}/{training.TargetCharacterMasters.Count}";
        // The rows are created inside `Show`, after it has set the new offer, since each slot
        // keeps a reference to that offer.
        Show(view.IsPremium, view.IapId, view.PremiumPrice, () => page.Rows.Select(row =>
            new PassRow($"{row.Level}", row.IsReached, row.IsPassed, row.IsMaxLevel, Slot(row.FreeReward), Slot(row.PremiumReward))));
        _prevButton.Node.Active = store.HasEarlierPages;
        _nextButton.Node.Active = store.HasNextPage;
        // Jumps only if the detail has changed and the store says that it is the current one. An
        // update after a claim keeps the same `DetailId`, so the list stays where the player left
        // it.
        if (_shownDetail != view.DetailId && store.ShowsCurrentDetail) _rewards.JumpToCurrent();
        _shownDetail = view.DetailId;
    }

    PassSlot Slot(GamePassRewardDto reward) =>
        new(reward.Thumbnail, reward.Amount, reward.State,
            () => EventBus.Instance.PublishAsync(new ReceiveGamePassRewardAction(reward.GamePassRewardId), Node.Life), Offer);
}

/// <summary>Lists the couriers whose levels count for a training pass.</summary>
public sealed class GamePassCharaListPopup : ClosePopup
{
    Text _titleText = null!, _nothingText = null!;
    InventoryListController _controller = null!;

    public void Setup(string title, IReadOnlyList<CharacterInventoryItemDto> couriers)
    {
        _titleText.Value = title;
        _nothingText.Value = CommonTexts.GetText("not_have_target_character");
        _nothingText.Node.Active = couriers.Count == 0;
        // Most passes have only a few couriers, so the list is as high as it has to be.
        var list = _controller.Node.Box!;
        // The height follows the number of couriers, but stays between one entry and the height
        // that the box has so far. An empty list thus still takes the space of one entry.
        // `Math.Clamp` throws if the minimum exceeds the maximum, so the box must be at least one
        // entry high.
        list.Height = Math.Clamp(InventoryListController.HeightOf(couriers.Count), InventoryListController.HeightOf(1), list.Height);
        _controller.Setup(ItemType.Character, couriers);
        _controller.OnSelectDefendChattering.Subscribe(cell => ItemDetails.ShowOwned(ItemType.Character, cell.Data.Thumbnail.ItemId))
            .AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>Leads to another scene if a pass can't be shown. In most cases, tells the player why.</summary>
static class GamePassErrors
{
    /// <summary>
    /// `NonTargetData` leads on without a word. Every other kind opens a popup first, with its own
    /// text for maintenance and a general one for the rest.
    /// </summary>
    public static void Show(GamePassErrorKind kind, string sceneName)
    {
        if (kind == GamePassErrorKind.NonTargetData)
        {
            Go(sceneName);
            return;
        }
        var (title, message) = kind == GamePassErrorKind.Maintenance
            ? ("game-pass-failure-reason-popup-title", "game-pass-failure-reason-popup-description-for-maintenance")
            : ("game-pass-error-popup-unknown-error-title", "game-pass-error-popup-unknown-error-description");
        var popup = Notices.TellWithClose(LocalizedText.Get(title), LocalizedText.Get(message));
        // The change of scene waits for the close button, so that the player can read the message.
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => Go(sceneName)).AddTo(popup);
    }

    /// <summary>
    /// Only two scene names have an effect, any other leaves the player where they are. The top
    /// page isn't opened again if it is already the active scene, which matters because that page
    /// reports its own errors through here.
    /// </summary>
    static void Go(string sceneName)
    {
        if (sceneName == SceneNames.OutGameMap) PassPopups.GoToMap();
        else if (sceneName == SceneNames.OutGameGamePassTop && Scenes.Active.Name != sceneName)
            SceneNavigator.ChangeScene(new GamePassTopSceneContext(GamePassType.None), sceneName);
    }
}
