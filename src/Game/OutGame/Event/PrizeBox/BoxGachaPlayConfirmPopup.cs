using Ostra.OutGame.Gacha;

namespace Ostra.OutGame.Event;

/// <summary>Asks before event points are spent on the prize box. Players who have too few are only told so.</summary>
public abstract class BoxGachaPlayConfirmPopup : BasePopup
{
    GachaCostConfirm _gachaCostConfirm = null!;
    Text _description = null!, _confirmButtonText = null!;
    CommonButton _confirmButton = null!, _closeButton = null!;
    Image _costIcon = null!;

    public override IButtonInput YesButtonInput => _confirmButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    protected abstract string Words { get; }

    /// <param name="isOver">Whether the event has ended, so that no more points can be earned.</param>
    /// <returns>Whether the player has confirmed.</returns>
    public async Task<bool> AskAsync(long owned, int cost, Sprite? icon, bool isOver)
    {
        var canPlay = owned >= cost && cost > 0;
        var refusal = isOver ? "box-gacha-play-confirm-popup-over-description" : Words + "displayable-description";
        _description.Value = canPlay ? LocalizedText.Format(Words + "playable-description", $"{cost:N0}") : LocalizedText.Get(refusal);
        _confirmButton.Node.Active = canPlay;
        _costIcon.Sprite = icon;
        _confirmButtonText.Value = $"{cost:#,0}";
        _gachaCostConfirm.Setup(icon, owned, Math.Max(owned - cost, 0));
        var isConfirmed = false;
        _confirmButton.OnClickOnce.Subscribe(_ => isConfirmed = true).AddTo(this);
        var closed = OnClose.FirstOrDefaultAsync();
        Setup(useDefaultButtonSE: true);
        await closed;
        return isConfirmed;
    }
}

public sealed class RaidEventBoxGachaPlayConfirmPopup : BoxGachaPlayConfirmPopup
{
    protected override string Words => "raid-event-box-gacha-play-confirm-popup-";
}

public sealed class MarathonEventBoxGachaPlayConfirmPopup : BoxGachaPlayConfirmPopup
{
    protected override string Words => "marathon-event-box-gacha-play-confirm-popup-";
}
