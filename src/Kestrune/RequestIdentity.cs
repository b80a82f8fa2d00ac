namespace Kestrune;

/// <summary>A request id that the caller has chosen, so that the backend recognises the request whenever it is repeated.</summary>
/// <param name="IsRecall">Whether to only ask for the answer of an earlier request. If that wasn't carried out, the backend refuses.</param>
public sealed record RequestIdentity(string Id, bool IsRecall = false);
