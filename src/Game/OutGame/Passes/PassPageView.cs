using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Passes;

/// <summary>
/// What the pages of event and game passes share: the banner, the steps with their rewards, collecting, the premium track, and the way back.
/// </summary>
public abstract class PassPageView : SimpleViewBase
{
    protected Image _imageBanner = null!;
    protected Text _titleText = null!;
    protected GamePassRewardListController _rewards = null!;
    CommonButton _helpButton = null!, _receiveAllButton = null!, _receiveAllAloneButton = null!, _premiumButton = null!;
    CommonButton _backButton = null!;
    Text _premiumCostAmount = null!;
    Node _premiumObj = null!, _premiumGemObj = null!;
    Noti _receivableNoti = null!, _receivableAloneNoti = null!;

    protected PassOffer Offer { get; private set; } = new("", () => { });

    /// <summary>The type of passes that the player sees when they go back.</summary>
    protected virtual GamePassType ReturnsTo => GamePassType.None;
    protected virtual TutorialType Help => TutorialType.None;
    protected abstract Task ReceiveAllAsync();
    protected abstract void AskToBuy();

    public override void Setup()
    {
        _helpButton.WhenTapped(ShowHelp);
        _receiveAllButton.WhenTapped(ReceiveAll);
        _receiveAllAloneButton.WhenTapped(ReceiveAll);
        _premiumButton.WhenTapped(AskToBuy);
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => Leave()).AddTo(this);
    }

    /// <summary>Collects all rewards. This can take a while, as the gems of each step are credited separately.</summary>
    void ReceiveAll() => Node.Run(() => DelayedLoadingScreen.CoverAsync(ReceiveAllAsync()));

    protected virtual void ShowHelp() => EventBus.Instance.Publish(new ShowHelpPagesAction(Help));
    protected virtual void Leave() => SceneNavigator.GoBack(new GamePassTopSceneContext(ReturnsTo));

    protected void Show(bool isPremium, int iapId, int price, Func<IEnumerable<PassRow>> rows) =>
        Show(isPremium, new PassOffer(ShopStore.Instance.GetPriceLabel(iapId, price), AskToBuy), rows);

    /// <summary>The rows are created after `Offer` is set, as they contain it.</summary>
    protected void Show(bool isPremium, PassOffer offer, Func<IEnumerable<PassRow>> rows)
    {
        Offer = offer;
        _premiumObj.Active = !isPremium;
        _premiumCostAmount.Value = offer.Price;
        _premiumGemObj.Active = offer.TakesGems;
        PassRow[] shown = [.. rows()];
        _rewards.SetUp(shown);
        var waiting = shown.Count(row => row.Free.State == PassRewardState.Receivable)
            + shown.Count(row => row.Premium.State == PassRewardState.Receivable);
        _receiveAllButton.Node.Active = !isPremium;
        _receiveAllAloneButton.Node.Active = isPremium;
        foreach (var button in (ReadOnlySpan<CommonButton>)[_receiveAllButton, _receiveAllAloneButton]) button.SetInteractable(waiting > 0);
        foreach (var noti in (ReadOnlySpan<Noti>)[_receivableNoti, _receivableAloneNoti]) noti.SetNoti(waiting);
    }
}
