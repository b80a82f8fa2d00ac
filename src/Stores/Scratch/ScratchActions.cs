using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Why the scratch lottery can't be played.</summary>
public enum ScratchEventState { Unknown = 0, ScratchEventStateNone = 1, ScratchLackOfCost = 2, Maintenance = 3, DoScratchTermEnded = 4 }

public sealed record RequestScratchTermInfoAction;
public sealed record OpenScratchTopAction : IAsyncAction;
public sealed record DoScratchAction : IAsyncAction;
public sealed record RequestScratchHistoryAction;
/// <summary>The player has watched a video for cards.</summary>
public sealed record ReceiveScratchAdRewardAction : IAsyncAction;
