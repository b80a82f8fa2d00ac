using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>Lists the conditions for a courier's awakening, with links to the screens where they can be met.</summary>
public sealed class CharacterAwakeningConditionPopup : ClosePopup
{
    CharacterAwakeningPersonalConditionItem[] _items = [];

    public void Setup(int uniqId, IReadOnlyList<AwakeningPersonalConditionItemDTO> conditions)
    {
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _items.Fill(conditions, (row, condition) =>
        {
            row.SetUp(condition, isInteractable: true);
            row.ButtonInput.OnClickDefendChattering.GroupDefendChattering(ChatteringGroups.CharacterAwakening)
                .Subscribe(_ => AwakeningConditionScreens.Open(uniqId, condition, HideImmediately)).AddTo(this);
        });
        Setup(useDefaultButtonSE: true);
    }
}
