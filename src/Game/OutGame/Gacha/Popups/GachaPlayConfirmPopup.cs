using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>Asks before a draw, unless it is free. If the player lacks tickets, it leads to places where they can be found.</summary>
public sealed class GachaPlayConfirmPopup : PlayConfirmPopup
{
    Node _ticketAcquisitionArea = null!, _stepLabel = null!, _discountStepLabel = null!;
    Text _stepLabelText = null!, _discountStepLabelText = null!;
    Image _stepupBanner = null!;
    CommonButton _shopButton = null!, _specialStageButton = null!;

    public void Setup(GachaPlayConfirmDto confirm, bool isOnResultScreen)
    {
        _shopButton.Node.Active = _specialStageButton.Node.Active = _ticketAcquisitionArea.Active = false;
        Setup(GachaPayment.Of(confirm));
        ShowStep(confirm, isOnResultScreen);
    }

    void ShowStep(GachaPlayConfirmDto confirm, bool isOnResultScreen)
    {
        _stepupBanner.Node.Active = _stepLabel.Active = _discountStepLabel.Active = false;
        if (confirm.Detail is not GachaStepupDetailEntity step) return;
        (IsDiscount ? _discountStepLabel : _stepLabel).Active = true;
        (IsDiscount ? _discountStepLabelText : _stepLabelText).Value = step.StepupLabel;
        _stepupBanner.Node.Active = isOnResultScreen && (confirm.PlayerStepUp?.GachaCount ?? 0) < confirm.StepDetails.Count;
        if (_stepupBanner.Node.Active) _stepupBanner.Sprite = GachaStepPictures.Load(confirm.Gacha, step);
    }

    protected override void ShowLack(GachaPayment payment)
    {
        base.ShowLack(payment);
        if (payment.State != GachaPlayState.LackGachaTicket) return;
        _ticketAcquisitionArea.Active = _shopButton.Node.Active = _specialStageButton.Node.Active = true;
        BindLink(_shopButton, () => new ShopSceneContext(ShopCategory.Pack, 0, false));
        BindLink(_specialStageButton, () => new TrainingStageSceneContext(false));
    }

    void BindLink<TContext>(CommonButton button, Func<TContext> context) where TContext : SceneContextBase =>
        button.OnClickOnce.Subscribe(_ =>
        {
            Hide();
            SceneNavigator.ChangeScene(context());
        }).AddTo(this);
}
