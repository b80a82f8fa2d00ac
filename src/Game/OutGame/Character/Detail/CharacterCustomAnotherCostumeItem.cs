using Ostra.Stores;

namespace Ostra.OutGame.Character;

public sealed class CharacterCustomAnotherCostumeItem : CharacterCustomItem<CostumeChoiceDto>
{
    protected override string Title => _item!.Name;
    protected override bool IsSet => _item!.IsSelected;
    protected override bool IsUnlocked => _item!.IsActive;

    protected override void Preview() =>
        EventBus.Instance.Publish(new PreviewCostumeAction(_item!.CostumeKind, _item.AnotherCostumeSkinId));
    protected override void Choose() => EventBus.Instance.Publish(new SetCostumeAction(_item!.CostumeKind, _item.AnotherCostumeSkinId));

    protected override void TellHowToGet()
    {
        if (_item!.CostumeKind != SettingCostumeType.Default) ShowHowToGetPopup(_item.CharacterUniqId);
        else EventBus.Instance.Publish(new ShowHowToGetAction(ItemType.AnotherCostume, _item.AnotherCostumeUniqId));
    }
}
