namespace Ostra.OutGame.Gacha;

/// <summary>A currency that a draw costs: how much the player has, and how much will be left.</summary>
public sealed class GachaCostConfirm : Component
{
    Text _labelText = null!, _currentValueText = null!, _currentZeroText = null!, _afterValueText = null!, _afterZeroText = null!;
    Image _icon = null!;

    public void Setup(ItemType cost, int current, int after, string ticketIcon)
    {
        _labelText.Value = cost switch
        {
            ItemType.Coin => LocalizedText.Get("gacha-cost-confirm-coin-label"),
            ItemType.FreeCoin => LocalizedText.Get("gacha-cost-confirm-free-coin-label"),
            ItemType.GachaTicket => LocalizedText.Get("gacha-cost-confirm-gacha-ticket-label"),
            _ => "",
        };
        if (GachaCosts.LoadIcon(cost, ticketIcon) is { } icon) _icon.Sprite = icon;
        ShowValues(current, after);
    }

    /// <summary>For prize boxes and bike parts, which have currencies of their own.</summary>
    public void Setup(Sprite? icon, long current, long after)
    {
        _labelText.Value = LocalizedText.Get("gacha-cost-confirm-label");
        _icon.Sprite = icon;
        ShowValues(current, after);
    }

    void ShowValues(long current, long after)
    {
        Show(_currentValueText, _currentZeroText, current);
        Show(_afterValueText, _afterZeroText, after);

        // 0 or less is shown in a style of its own.
        static void Show(Text value, Text zero, long amount)
        {
            value.Node.Active = amount > 0;
            zero.Node.Active = amount <= 0;
            value.Value = $"{amount:N0}";
        }
    }
}
