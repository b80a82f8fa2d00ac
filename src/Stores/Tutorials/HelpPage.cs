namespace Ostra.Stores;

/// <summary>One page that explains a feature.</summary>
/// <param name="Path">Of its picture or film.</param>
public sealed record HelpPage(TutorialType HelpId, TutorialContentType Content, int Order, string Title, string Message, string Path);
