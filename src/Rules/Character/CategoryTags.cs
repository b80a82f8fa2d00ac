namespace Ostra;

/// <summary>The tags by which a list can be filtered, without duplicates and in the given order.</summary>
public abstract class CategoryTags(params IEnumerable<string> tags)
{
    public IReadOnlyList<string> Tags { get; } = [.. tags.Distinct(StringComparer.Ordinal)];
    public virtual string? Category1 => throw new NotImplementedException();
    public virtual string? Category2 => throw new NotImplementedException();
    public virtual string? Category3 => throw new NotImplementedException();
    public virtual string? CardCategory => throw new NotImplementedException();
}

/// <summary>The tags of a courier: the name, for a pair also that of the second one, and the series of the costume.</summary>
public sealed class CharacterCategoryTags(string category1, string category2, string category3)
    : CategoryTags(category1, category2, category3)
{
    public CharacterCategoryTags(ICharacterEntity character)
        : this(character.CharacterCategory, character.CharacterCategory1, character.SkinCategory) { }

    public override string? Category1 => Tags.ElementAtOrDefault(0);
    public override string? Category2 => Tags.ElementAtOrDefault(1);
    public override string? Category3 => Tags.ElementAtOrDefault(2);
}

public sealed class SupportCardCategoryTags(string category) : CategoryTags(category)
{
    public SupportCardCategoryTags(ICardEntity card) : this(SupportCardMasterAPI.GetCardEffectCategoryName(card.CardEffectId)) { }

    public override string? CardCategory => Tags.ElementAtOrDefault(0);
}
