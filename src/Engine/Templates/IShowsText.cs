namespace Engine;

/// <summary>What shows words: a template fills it with a value or finds its label.</summary>
public interface IShowsText
{
    string Value { get; set; }
}
