using Ostra.Stores;

namespace Ostra.OutGame.Boosts;

/// <summary>Tells the player that the boost is active, and leads to the training grounds.</summary>
public sealed class TrainingBoostInvokePopup : ChoicePopup
{
    public void Setup(InvokeTrainingBoostAction action)
    {
        _yesButton.OnClickOnce.Subscribe(_ => SceneNavigator.ChangeScene(new TrainingStageSceneContext(ShowsBoost: true))).AddTo(this);
        // Refresh the list from which the boost was used or bought.
        _closeButton.OnClickOnce.Subscribe(_ =>
        {
            if (action.GiftId >= 0) EventBus.Instance.Publish(new GiftBoxTabAction(GiftBoxTab.Unreceived));
            else EventBus.Instance.Publish(new SwitchShopCategoryAction(ShopCategory.Pack, ShopCategory.Pack));
        }).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}
