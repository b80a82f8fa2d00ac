namespace Ostra.InGame.UI;

/// <summary>A skill and what it does, hidden if there is none. Only couriers' skills have levels and pieces that charge them.</summary>
public sealed class SkillDetailCellView : Component
{
    Text _name = null!, _description = null!, _level = null!, _pieceAmount = null!;
    Node _pieceAmountObject = null!;

    public void Setup(SkillInfoDto skill)
    {
        Setup(skill.Name, skill.Description);
        _level.Value = TextFormat.Level(skill.Level, skill.MaxLevel);
        _pieceAmount.Value = $"{skill.ChargeCount}";
        _pieceAmountObject.Active = true;
    }

    public void Setup(string name, string description)
    {
        Node.Active = name.Length > 0;
        _name.Value = name;
        _description.Value = description;
        _level.Value = "";
        _pieceAmountObject.Active = false;
    }
}
