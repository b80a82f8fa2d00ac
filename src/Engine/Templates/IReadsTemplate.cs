namespace Engine;

/// <summary>
/// For a component that reads more out of a template than its members say, such as a button that finds the pictures of
/// its other states by the name of the first. Attributes that are no members have to be named by <see cref="AlsoReadsAttribute"/>.
/// </summary>
public interface IReadsTemplate
{
    /// <summary>All members are set and all fields bound, no hook has run yet.</summary>
    void ReadTemplate(IReadOnlyDictionary<string, string> attributes);
}

/// <summary>Attributes that a component takes though it has no members of these names.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AlsoReadsAttribute(params string[] names) : Attribute
{
    public IReadOnlyList<string> Names { get; } = names;
}

/// <summary>What shows words: a template fills it with a value or finds its label.</summary>
public interface IShowsText
{
    string Value { get; set; }
}
