/*
 * Supplies the skill-voice answers to CharacterCustomItem: title, state, preview, choice and how
 * to get it. They read _item, which has to be set before the base class asks. Preview plays the
 * voice directly, while a choice goes out as an action on the EventBus.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

public sealed class CharacterCustomSkillVoiceItem : CharacterCustomItem<SkillVoiceChoiceDto>
{
    protected override string Title => _item!.Name;
    protected override bool IsSet => _item!.IsSelected;
    protected override bool IsUnlocked => _item!.IsActive;

    protected override void Preview() => AudioMixerOperator.Instance.PlayOneShot(
        SoundCatalogue.Group.Voice.Voice1,
        ResourceLoader.GetSkillVoicePath(_item!.CharacterUniqId, _item.SkillVoiceId, _item.VoiceKind), false);

    protected override void Choose() => EventBus.Instance.Publish(new SetSkillVoiceAction(_item!.VoiceKind, _item.SkillVoiceId));

    protected override void TellHowToGet()
    {
        // A Default voice is looked up by its main skill voice id, any other kind by its courier.
        if (_item!.VoiceKind != SettingVoiceType.Default) ShowHowToGetPopup(_item.CharacterUniqId);
        else EventBus.Instance.Publish(new ShowHowToGetAction(ItemType.SkillVoice, _item.MainSkillVoiceId));
    }
}
