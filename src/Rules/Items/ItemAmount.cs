namespace Ostra;

/// <summary>So many of one thing. <paramref name="OptionId"/> tells which one of the kind, empty where the kind needs none.</summary>
public sealed record ItemAmount(ItemType Type, int Amount, string OptionId = "")
{
    public ItemKey Key => new(Type, OptionId);

    /// <summary>The option as a number; 0 for none, and for bike parts that are written out.</summary>
    public int Id => NumberText.OrZero(OptionId);
    public override string ToString() => $"Type:{Type}/Amount:{Amount}/OptionId:{OptionId}";
}
