namespace Engine;

/// <summary>A component that shows text. Templates set its value directly or from a label.</summary>
public interface IShowsText
{
    string Value { get; set; }
}
