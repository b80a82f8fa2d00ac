using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>Asks before an upgrade, and shows its steps and its price.</summary>
public abstract class UpgradeConfirmPopup : ChoicePopup
{
    Node _arrowObject = null!, _afterObject = null!;
    Text _beforeText = null!, _afterText = null!, _needCurrencyValueText = null!, _currentCurrencyValueText = null!;
    UseItemThumbView[] _thumbnails = [];

    /// <param name="before">The current step; null if there is none yet.</param>
    /// <param name="after">The step after the upgrade; null if it stays the same.</param>
    /// <param name="price">The items to use, which can include coins.</param>
    protected void Open(string? before, string? after, IReadOnlyList<UseItemDto> price, int coins, int ownedCoins)
    {
        _yesButton.Setup(SoundCatalogue.Se.Collect);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _beforeText.Value = before ?? "";
        _afterText.Value = after ?? "";
        _beforeText.Node.Active = before is not null;
        _afterObject.Active = after is not null;
        _arrowObject.Active = before is not null && after is not null;
        _needCurrencyValueText.Value = $"{coins:N0}";
        _currentCurrencyValueText.Value = $"{ownedCoins:N0}";
        UseItemDto[] items = [.. price.Where(use => use.ItemDto.Type != ItemType.OstraCoin)];
        _thumbnails.Fill(items, (thumbnail, item) => thumbnail.Setup(item));
        Setup(useDefaultButtonSE: true);
    }

    protected void Open(string? before, string? after, IReadOnlyList<UseItemDto> price) =>
        Open(before, after, price, price.Where(use => use.ItemDto.Type == ItemType.OstraCoin).Sum(use => use.UseCount), StatusAPI.GetOstraCoin());
}
