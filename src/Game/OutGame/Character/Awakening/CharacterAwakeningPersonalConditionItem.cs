namespace Ostra.OutGame.Character;

/// <summary>A condition for a courier's awakening. It can be tapped while it isn't met.</summary>
public sealed class CharacterAwakeningPersonalConditionItem : Component
{
    Node _toggleOnObj = null!, _toggleOffObj = null!;
    Text _toggleOnConditionText = null!, _toggleOffConditionText = null!;
    CommonButton _button = null!;

    public IButtonInput ButtonInput => _button;

    public void SetUp(AwakeningPersonalConditionItemDTO condition, bool isInteractable)
    {
        _toggleOnObj.Active = condition.IsEnough;
        _toggleOffObj.Active = !condition.IsEnough;
        _toggleOnConditionText.Value = _toggleOffConditionText.Value = condition.Description;
        _button.SetInteractable(isInteractable && !condition.IsEnough);
    }
}
