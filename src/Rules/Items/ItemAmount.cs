namespace Ostra;

/// <summary>An amount of an item. <paramref name="OptionId"/> says which item of the type it is, and is empty if the type has only one.</summary>
public sealed record ItemAmount(ItemType Type, int Amount, string OptionId = "")
{
    public ItemKey Key => new(Type, OptionId);

    /// <summary>The option as a number. 0 if there is none, or if it holds the properties of a bike part as text.</summary>
    public int Id => NumberText.OrZero(OptionId);
    public override string ToString() => $"Type:{Type}/Amount:{Amount}/OptionId:{OptionId}";
}
