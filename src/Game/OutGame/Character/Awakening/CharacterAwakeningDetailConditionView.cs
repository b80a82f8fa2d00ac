namespace Ostra.OutGame.Character;

/// <summary>What an awakening takes: things that the courier must have reached, and the price.</summary>
public sealed class CharacterAwakeningDetailConditionView : Component
{
    CharacterAwakeningPersonalConditionItem[] _items = [];
    Text _ownedAwakeningStarText = null!, _needAwakeningStarText = null!, _ownedCoinText = null!, _needCoinText = null!;
    Color _quantityEnoughColor, _quantityLackColor;

    public void Setup(AwakeningUpgradeItemDTO item)
    {
        _items.Fill(item.PersonalConditionDTOs, (row, condition) =>
        {
            row.SetUp(condition, isInteractable: true);
            row.ButtonInput.OnClickDefendChattering.GroupDefendChattering(ChatteringGroups.CharacterAwakening)
                .Subscribe(_ => AwakeningConditionScreens.Open(item.UniqId, condition)).AddTo(this);
        });
        foreach (var price in item.RequiredItemDTOs)
        {
            if (price.ItemDto.Type == ItemType.OstraCoin) ShowPrice(price, _needCoinText, _ownedCoinText);
            else if (price.ItemDto.Type == ItemType.CharacterAwakeningStar)
                ShowPrice(price, _needAwakeningStarText, _ownedAwakeningStarText);
        }
    }

    void ShowPrice(RequiredItemDTO price, Text need, Text owned)
    {
        need.Value = $"{price.RequiredCount:N0}";
        owned.Value = $"{price.ItemDto.Amount:N0}";
        owned.Color = price.IsEnough ? _quantityEnoughColor : _quantityLackColor;
    }
}
