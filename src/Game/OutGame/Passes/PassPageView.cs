using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Passes;

/// <summary>What the pages of all passes share: the banner, the steps with their rewards, collecting, the premium track, and the way back.</summary>
public abstract class PassPageView : SimpleViewBase
{
    protected Image _imageBanner = null!;
    protected Text _titleText = null!;
    protected GamePassRewardListController _rewards = null!;
    CommonButton _helpButton = null!, _receiveAllButton = null!, _premiumButton = null!, _backButton = null!;
    Text _premiumCostAmount = null!;
    Node _premiumObj = null!;

    protected PassOffer Offer { get; private set; } = new("", () => { });

    /// <summary>What the top screen opens with on the way back.</summary>
    protected abstract GamePassType ReturnsTo { get; }
    protected abstract TutorialType Help { get; }
    protected abstract Task ReceiveAllAsync();
    protected abstract void AskToBuy();

    public override void Setup()
    {
        Bind(_helpButton, () => EventBus.Instance.Publish(new ShowHelpPagesAction(Help)));
        Bind(_receiveAllButton, () => Node.Run(ReceiveAllAsync));
        Bind(_premiumButton, AskToBuy);
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => SceneNavigator.ChangeScene(new GamePassTopSceneContext(ReturnsTo, Scenes.Active.Name))).AddTo(this);
    }

    protected void Bind(CommonButton button, Action tapped)
    {
        button.OnClickDefendChattering.Subscribe(_ => tapped()).AddTo(this);
    }

    /// <summary>The rows are made when the price is known, which they tell.</summary>
    protected void Show(bool isPremium, int iapId, int price, Func<IEnumerable<PassRow>> rows)
    {
        Offer = new(ShopStore.Instance.GetPriceLabel(iapId, price), AskToBuy);
        (_premiumObj.Active, _premiumCostAmount.Value) = (!isPremium, Offer.Price);
        PassRow[] shown = [.. rows()];
        _rewards.Show(shown);
        _receiveAllButton.SetInteractable(shown.Any(row => row.Free.State == PassRewardState.Receivable || row.Premium.State == PassRewardState.Receivable));
    }
}
