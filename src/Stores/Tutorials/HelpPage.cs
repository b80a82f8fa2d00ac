namespace Ostra.Stores;

/// <summary>One page that explains a feature.</summary>
/// <param name="Path">The path of the page's picture or video.</param>
public sealed record HelpPage(TutorialType HelpId, TutorialContentType Content, int Order, string Title, string Message, string Path);
