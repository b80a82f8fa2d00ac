using Ostra.Stores;
using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>Offers five more moves for gems or an ad when the player has none left. Shows which rewards are at stake.</summary>
public sealed class ContinueScreenEffectView : ScreenEffectView
{
    const int RecoveryCount = 5;

    CommonTextButton _retryByCoinButton = null!, _retryByAdButton = null!, _skipRetryByAdButton = null!, _guidelineButton = null!,
        _giveUpButton = null!, _showBoardButton = null!;
    CommonButton _hideBoardButton = null!, _showAnimationSkipButton = null!;
    CanvasGroup _wrapperCanvasGroup = null!;
    Text _coinText = null!, _freeCoinText = null!;
    ResultRewardListView _rewardListView = null!;
    /// <summary>The rewards that a clear would bring, with their heading.</summary>
    Node _stakes = null!;
    InGameTapEffectView? _tapEffect;
    bool _isShown, _isDecided;

    static CurrencyWalletStore Wallet => CurrencyWalletStore.Instance;

    public void Setup(InGameTapEffectView tapEffect)
    {
        _tapEffect = tapEffect;
        var cost = (int)InGameParameter.Get("retry_coin_cost", 0);
        _retryByCoinButton.Setup(LocalizedText.Format("continue-screen-effect-view-retry-by-coin-button-content", cost),
            SoundCatalogue.Se.Billing);
        _retryByCoinButton.WhenTapped(() => Node.Run(() => ContinueByCoinAsync(cost)));

        // A pass can begin or end meanwhile.
        VipPassStore.Instance.Passes.Subscribe(passes =>
        {
            var isFree = passes?.EnableSkipCm == true;
            _skipRetryByAdButton.Node.Active = isFree;
            _retryByAdButton.Node.Active = !isFree;
        }).AddTo(this);
        _retryByAdButton.Setup("", SoundCatalogue.Se.Collect);
        _retryByAdButton.WhenTapped(() => Node.Run(async () =>
        {
            // No ad while the player is already paying with gems.
            if (!_isDecided && await RewardedVideoAd.TryShowAsync(Node.Life)) await ContinueAsync();
        }));
        _skipRetryByAdButton.Setup("", SoundCatalogue.Se.Collect);
        _skipRetryByAdButton.WhenTapped(() => Node.Run(ContinueAsync));

        _guidelineButton.SetSeEnabled(false);
        _guidelineButton.OnClick.Subscribe(_ => InfoPages.Open(CommonTexts.GetText("precautions_url"))).AddTo(this);
        _giveUpButton.OnClick.Subscribe(_ => Node.Run(GiveUpAsync)).AddTo(this);
        _showBoardButton.OnClick.Subscribe(_ => _animation.Play("Hide_Preview", () => _wrapperCanvasGroup.Blocks = false)).AddTo(this);
        _hideBoardButton.OnClick.Subscribe(_ => _animation.Play("Show_Preview", () => _wrapperCanvasGroup.Blocks = true)).AddTo(this);
        _showAnimationSkipButton.OnClickOnce.Where(_ => !_isShown).Subscribe(_ => FinishOpening()).AddTo(this);
        Wallet.Coin.Subscribe(coins => _coinText.Value = $"{coins:N0}").AddTo(this);
        Wallet.FreeCoin.Subscribe(coins => _freeCoinText.Value = $"{coins:N0}").AddTo(this);
        var stakes = StageSession.Instance.RewardsAtStake(ScoreModel.Instance.Rank);
        _rewardListView.Setup(stakes);
        _stakes.Active = stakes.Count > 0;
    }

    protected override void OnDestroy() => _tapEffect?.SetActiveTapEffect(false);

    public override async Task Show()
    {
        _wrapperCanvasGroup.Blocks = false;
        _tapEffect?.SetActiveTapEffect(true);
        BattleSound.Play("SE", SoundCatalogue.Se.Continue);
        await base.Show();
        if (!_isShown) FinishOpening();
    }

    void FinishOpening()
    {
        _isShown = true;
        _animation.Play("Default");
        _rewardListView.Skip();
        EnableButtonsLater(_wrapperCanvasGroup);
    }

    async Task ContinueByCoinAsync(int cost)
    {
        if (_isDecided) return;
        var price = new SpendCurrencyAction([new(ItemType.AllCoin, cost)], (int)InGameParameter.Get("retry_coin_validation_id", 0),
            new(SpendRoute.InGameContinue));
        if (!PurchaseTransaction.CanBuy(price))
        {
            Notices.TellWithClose(LocalizedText.Get("continue-screen-effect-view-not-enough-coin-popup-title"),
                LocalizedText.Get("continue-screen-effect-view-not-enough-coin-popup-content"));
            return;
        }
        _isDecided = true;
        try
        {
            // The moves are only added after the payment. If the battle has been left by then, the next offer costs nothing.
            await PurchaseTransaction.BuyAsync(price, Node.Life.ThrowIfCancellationRequested, []);
        }
        finally
        {
            _isDecided = false;
        }
        await ContinueAsync();
    }

    async Task ContinueAsync()
    {
        if (_isDecided) return;
        _isDecided = true;
        Publish(new AddMovesMessage(RecoveryCount));
        await _animation.PlayClosing("Hide_01", Node.Life);
        Publish(new InputEnabledMessage(true));
        Publish(new SuggestMoveMessage(true, InGameParameter.Get("suggest_start_delay", 0)));
        Node.Destroy();
    }

    async Task GiveUpAsync()
    {
        if (_isDecided) return;
        _isDecided = true;
        await _animation.PlayClosing("Hide_02", Node.Life);
        Publish(new GameOverMessage(GameEndReason.MoveCount));
        // Keep the board dark until the next screen has darkened it, too.
        await _animation.PlayClosing("Fade", Node.Life);
        Node.Destroy();
    }
}
