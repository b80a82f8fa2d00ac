using Ostra.Stores;

namespace Ostra.OutGame.Boosts;

/// <summary>Opens the popups for training boosts, on every screen where the player can get one.</summary>
public sealed class TrainingBoostView : SimpleViewBase
{
    public override void Setup()
    {
        var store = TrainingBoostStore.Instance;
        store.OnInvoke.Subscribe(ShowInvokeTrainingBoostPopup).AddTo(this);
        store.OnAlreadyActive.Subscribe(_ => ShowAlreadyInvokeTrainingBoostPopup()).AddTo(this);
        store.OnConfirmRequest.Subscribe(ShowConfirmTrainingBoostPopup).AddTo(this);
    }

    static void ShowInvokeTrainingBoostPopup(InvokeTrainingBoostAction action) =>
        AppServices.PopupProvider.Provide<TrainingBoostInvokePopup>().Setup(action);

    static void ShowConfirmTrainingBoostPopup(RequestTrainingBoostConfirmAction action) =>
        AppServices.PopupProvider.Provide<TrainingBoostConfirmPopup>().Setup(action);

    static void ShowAlreadyInvokeTrainingBoostPopup() => Notices.TellWithClose(
        CommonTexts.GetText("already_invoke_training_boost_popup_title"), CommonTexts.GetText("already_invoke_training_boost_popup_desc"));
}
