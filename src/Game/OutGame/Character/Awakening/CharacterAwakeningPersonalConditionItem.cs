namespace Ostra.OutGame.Character;

/// <summary>One thing that a courier must have reached before it awakens. What is missing can be tapped.</summary>
public sealed class CharacterAwakeningPersonalConditionItem : Component
{
    Node _toggleOnObj = null!, _toggleOffObj = null!;
    Text _toggleOnConditionText = null!, _toggleOffConditionText = null!;
    CommonButton _button = null!;

    public IButtonInput ButtonInput => _button;

    public void SetUp(AwakeningPersonalConditionItemDTO condition, bool isInteractable)
    {
        (_toggleOnObj.Active, _toggleOffObj.Active) = (condition.IsEnough, !condition.IsEnough);
        _toggleOnConditionText.Value = _toggleOffConditionText.Value = condition.Description;
        _button.SetInteractable(isInteractable && !condition.IsEnough);
    }
}
