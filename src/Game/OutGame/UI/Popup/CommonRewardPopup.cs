namespace Ostra.OutGame.UI.Popup;

/// <summary>An item that the player has just received. A tap anywhere closes the popup.</summary>
public sealed class CommonRewardPopup : BasePopup
{
    CommonButton _tapInput = null!;
    RewardItemThumbView _thumbnail = null!;
    Text _explanationView = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _tapInput;

    public void Setup(ThumbnailDto item, int amount)
    {
        _thumbnail.Setup(item, amount);
        var name = RewardLookup.GetName(item.ItemType, item.ItemId);
        var unit = RewardLookup.GetUnitWord(item.ItemType, item.ItemId);
        _explanationView.Value = LocalizedText.Format("common-reward-popup-explanation", name, amount, unit);
        // Taps before the end of the opening animation don't count, as the player may not have seen the item yet.
        var hasCome = false;
        OnShowAnimeEnd.Take(1).Subscribe(_ => hasCome = true).AddTo(this);
        _tapInput.CanAnswer = () => hasCome;
        Setup(useDefaultButtonSE: false);
        // For the sound only: the tap closes the popup already.
        _tapInput.OnClickOnce.Subscribe().AddTo(this);
    }
}
