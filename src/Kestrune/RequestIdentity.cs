namespace Kestrune;

/// <summary>Names a request, so that the backend recognises it however often and however late it comes again.</summary>
/// <param name="IsRecall">Asks only whether it was carried out: if it wasn't, the backend refuses it.</param>
public sealed record RequestIdentity(string Id, bool IsRecall = false);
