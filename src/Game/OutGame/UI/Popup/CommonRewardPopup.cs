namespace Ostra.OutGame.UI.Popup;

/// <summary>One thing that the player has just got. A tap anywhere goes on.</summary>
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
        var (name, unit) = (RewardLookup.GetName(item.ItemType, item.ItemId), RewardLookup.GetUnitWord(item.ItemType, item.ItemId));
        _explanationView.Value = LocalizedText.Format("common-reward-popup-explanation", name, amount, unit);
        // Whoever was still tapping when it came hasn't seen yet what they got.
        var hasCome = false;
        OnShowAnimeEnd.Take(1).Subscribe(_ => hasCome = true).AddTo(this);
        _tapInput.CanAnswer = () => hasCome;
        Setup(useDefaultButtonSE: false);
        // Only its sound is missing: the tap closes the popup already.
        _tapInput.OnClickOnce.Subscribe().AddTo(this);
    }
}
