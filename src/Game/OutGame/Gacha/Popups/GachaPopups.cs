using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>The popups that the gacha screen and the result screen have in common.</summary>
static class GachaPopups
{
    public static void AskBeforePlay(GachaPlayConfirmDto confirm, bool isOnResultScreen)
    {
        if (confirm.Detail.CostItemVal == 0)
        {
            Open<GachaFreePlayConfirmPopup>().Setup(confirm);
            return;
        }
        var popup = Open<GachaPlayConfirmPopup>();
        popup.Setup(confirm, isOnResultScreen);
        Answer(popup, confirm.Detail.GachaId, confirm.CanPlay, new PlayGachaAction(confirm.Detail.GachaId, confirm.Detail.GachaDetailId));
    }

    public static void AskBeforePlay(FesGachaPlayConfirmDto confirm)
    {
        var canPlay = GachaPayment.Of(confirm).CanPlay;
        var play = new FesGachaPlayAction(confirm.GachaId, confirm.GachaDetailId);
        if (confirm.CostAmount != 0)
        {
            var popup = Open<FesGachaPlayConfirmPopup>();
            popup.Setup(confirm);
            Answer(popup, confirm.GachaId, canPlay, play);
            return;
        }
        var free = Open<FesGachaFreePlayConfirmPopup>();
        free.Setup(confirm);
        free.PlayButton.OnClickDefendChattering.Where(_ => canPlay).Subscribe(_ =>
        {
            EventBus.Instance.Publish(play);
            free.Hide();
        }).AddTo(free);
    }

    static void Answer<TPlay>(PlayConfirmPopup popup, int gachaId, bool canPlay, TPlay play)
    {
        popup.PlayButton.OnClickDefendChattering.Where(_ => canPlay).Subscribe(_ =>
        {
            EventBus.Instance.Publish(play);
            popup.Hide();
        }).AddTo(popup);
        popup.PurchaseDiaButtonInput.OnClickOnce.Subscribe(_ =>
        {
            // If the gacha has ended meanwhile, request the draw instead of offering gems: this tells the player that it is over.
            if (GachaAPI.FindGacha(gachaId, onlyOpen: true) is null) EventBus.Instance.Publish(play);
            else EventBus.Instance.Publish(new OpenCurrencyPurchaseAction());
            popup.Hide();
        }).AddTo(popup);
    }

    /// <param name="confirm">Called when the player has seen the gauge, so that the draw can go on.</param>
    public static void ShowRewardGauge(FesGachaGaugeProgressDto progress, Action confirm) =>
        Open<FesGachaRewardGaugePopup>().Setup(progress, confirm);

    /// <param name="closed">Called when the player leaves the card, so that a draw can go on; null if there is no draw.</param>
    public static void ShowStampCard(IReadOnlyList<GachaStampCardDto> cards, int phase, Action? closed)
    {
        var popup = Open<GachaStampPopup>();
        popup.Setup(cards, phase);
        if (closed is null)
            popup.OnShowAnimeEnd.Take(1).Subscribe(_ => TutorialStore.Instance.ShowTutorialIfNew(TutorialType.Stamp)).AddTo(popup);
        popup.CloseButtonInput.OnClickOnce.Merge(popup.TapAreaInput.OnClickOnce).Take(1).Subscribe(_ =>
        {
            // After a new stamp the draw's video follows at once: keep the card open until then.
            if (!cards.Any(card => card.IsStampedNow)) popup.Hide();
            closed?.Invoke();
        }).AddTo(popup);
    }

    public static void ChooseStampCharacter(GachaSelectGroupDto group)
    {
        var list = Open<GachaStampSelectFixCharacterSelectListPopup>();
        list.Setup(group);
        list.CloseButtonInput.OnClickOnce.Subscribe(_ => list.Hide()).AddTo(list);
        list.OnSelectDefendChattering.Subscribe(row =>
        {
            var confirm = Open<GachaStampSelectFixCharacterConfirmPopup>();
            confirm.Setup(row.Data.Character);
            confirm.CloseButtonInput.OnClickOnce.Subscribe(_ => confirm.Hide()).AddTo(confirm);
            confirm.YesButtonInput.WhenTapped(() =>
            {
                EventBus.Instance.Publish(new SelectGachaStampCharacterAction(group.GachaDetailId, row.Data.SelectCharacterId));
                confirm.Hide();
                list.Hide();
            });
        }).AddTo(list);
    }

    /// <summary>Tells the player that the gacha has ended while they were looking at it.</summary>
    /// <param name="texts">The prefix of the text keys.</param>
    public static void TellOutOfTerm(string texts, Action closed)
    {
        var popup = Notices.Tell(LocalizedText.Get(texts + "-title"), LocalizedText.Get(texts + "-content"), LocalizedText.Get(texts + "-button-yes"));
        popup.OnClose.Subscribe(_ => closed()).AddTo(popup);
    }

    /// <param name="gachaId">The gacha to begin with; 0 for the first one.</param>
    public static void GoToTop(int gachaId) => SceneNavigator.ChangeScene(new GachaTopSceneContext(gachaId));

    static T Open<T>() where T : BasePopup => AppServices.PopupProvider.Provide<T>();
}
