namespace Ostra;

/// <summary>So many of one thing. <paramref name="OptionId"/> tells which one of the kind, empty where the kind needs none.</summary>
public sealed record ItemAmount(ItemType Type, int Amount, string OptionId = "")
{
    public ItemKey Key => new(Type, OptionId);
    public override string ToString() => $"Type:{Type}/Amount:{Amount}/OptionId:{OptionId}";
}
