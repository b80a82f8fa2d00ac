/*
 * Fills two lists, skill voices and outfits, from one CustomizeChoiceList. Setup draws them, then
 * subscribes to CharacterDetailStore: a changed choice list refills the rows, and the preview of
 * an outfit hides the popup so that the picture behind it can be seen.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Character;

/// <summary>Outfits and skill voices of a courier, to try and to choose.</summary>
public sealed class CharacterCustomPopup : ClosePopup
{
    CharacterCustomSkillVoiceItem[] _characterCustomSkillVoiceItems = [];
    CharacterCustomAnotherCostumeItem[] _characterCustomAnotherCostumeItems = [];
    Node _rarityCautionText = null!;

    public void Setup(CustomizeChoiceList choices)
    {
        Show(choices);
        // Worked out from the choices given at opening. Show does not touch it, so a later refill
        // keeps this result.
        _rarityCautionText.Active = choices.Costumes.Any(choice => choice.CostumeKind != SettingCostumeType.Default)
            || choices.SkillVoices.Any(choice => choice.VoiceKind != SettingVoiceType.Default);
        CharacterDetailStore.Instance.OnPreviewCostume.Subscribe(_ => Hide()).AddTo(this);
        CharacterDetailStore.Instance.OnCustomizeChanged.Subscribe(Show).AddTo(this);
        _closeButton.SetSeEnabled(false);
        Setup(useDefaultButtonSE: true);
    }

    void Show(CustomizeChoiceList choices)
    {
        _characterCustomSkillVoiceItems.Fill(choices.SkillVoices, (row, voice) => row.SetData(voice));
        _characterCustomAnotherCostumeItems.Fill(choices.Costumes, (row, costume) => row.SetData(costume));
    }
}
