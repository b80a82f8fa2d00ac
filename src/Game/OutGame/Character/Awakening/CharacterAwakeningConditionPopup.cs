using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>What a courier must have reached before it awakens, and the ways there.</summary>
public sealed class CharacterAwakeningConditionPopup : ClosePopup
{
    CharacterAwakeningPersonalConditionItem[] _items = [];

    public void Setup(int uniqId, IReadOnlyList<AwakeningPersonalConditionItemDTO> conditions)
    {
        _closeButton.Setup(SoundCatalogue.Se.Close);
        foreach (var (i, item) in _items.Index())
        {
            item.Node.Active = i < conditions.Count;
            if (i >= conditions.Count) continue;
            var condition = conditions[i];
            item.SetUp(condition, isInteractable: true);
            item.ButtonInput.OnClickDefendChattering.GroupDefendChattering(ChatteringGroups.CharacterAwakening).Subscribe(_ => AwakeningWays.Open(uniqId, condition, HideImmediately)).AddTo(this);
        }
        Setup(useDefaultButtonSE: false);
    }
}
