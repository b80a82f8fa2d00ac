namespace Shared.UI;

/// <summary>One tab of a strip, with a label for each state.</summary>
[Needs(typeof(Toggle))]
public class CommonToggle : Component
{
    Toggle _tab = null!;
    Text _onLabel = null!, _offLabel = null!;

    public Toggle Tab => _tab;
    public int Index { get; private set; }

    public void Setup(ToggleGroup group, string onLabel, string offLabel, int index)
    {
        _tab.Group = group;
        _onLabel.Value = onLabel;
        _offLabel.Value = offLabel;
        Index = index;
    }

    public void SetLabel(string label) => _onLabel.Value = _offLabel.Value = label;
    public void SetLabelDecoration(Material material, Color color) => (_onLabel.Material, _onLabel.Color) = (material, color);
    public void SetInteractable(bool interactable) => _tab.Interactable = interactable;
    public void SetEnabled(bool enabled) => _tab.Enabled = enabled;
    public void SetOn(bool on) => _tab.On = on;
}
