using Ostra.Stores;

namespace Ostra.OutGame.Boosts;

/// <summary>The boost works, and the way to the training grounds is short.</summary>
public sealed class TrainingBoostInvokePopup : ChoicePopup
{
    public void Setup(InvokeTrainingBoostAction action)
    {
        _yesButton.OnClickOnce.Subscribe(_ => SceneNavigator.ChangeScene(new TrainingStageSceneContext(ShowsBoost: true))).AddTo(this);
        // The list from which it came looks different now.
        _closeButton.OnClickOnce.Subscribe(_ =>
        {
            if (action.GiftId >= 0) EventBus.Instance.Publish(new GiftBoxTabAction(GiftBoxTab.Unreceived));
            else EventBus.Instance.Publish(new SwitchShopCategoryAction(ShopCategory.Pack, ShopCategory.Pack));
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}
