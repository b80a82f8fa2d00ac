namespace Ostra.OutGame.Offers;

/// <summary>An item of an offer, with its amount, and a label if it is a bonus.</summary>
public sealed class ShopAppealItemThumbView : ItemThumbView
{
    Text _valueText = null!;
    Node _bonusObj = null!, _skillVoiceObj = null!, _hideoutVoiceObj = null!;

    public void Setup(ShopAppealItemDto item)
    {
        var id = item.OptionId.ToInt();
        var hasRarity = item.ItemType is ItemType.AnotherCostume or ItemType.CharacterLimitBreakPersonal;
        var frame = hasRarity ? ThumbFrames.Of(item.ItemType, RewardLookup.GetRarity(item.ItemType, id)) : ThumbFrames.Of(item.ItemType);
        Setup(item.ItemType, id, frame);
        _bonusObj.Active = item.ItemType == ItemType.OstraCoin;
        // A voice pack contains both a skill voice and a hideout voice.
        _skillVoiceObj.Active = item.ItemType is ItemType.SkillVoice or ItemType.VoicePack;
        _hideoutVoiceObj.Active = item.ItemType is ItemType.HideoutVoice or ItemType.VoicePack;
        _valueText.Node.Active = item.Amount > 1;
        _valueText.Value = $"x{item.Amount:N0}";
    }
}
