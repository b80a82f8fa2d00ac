using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Requests the state of the festival's button on the home map.</summary>
public sealed record FesGachaButtonStateAction;
public sealed record FesGachaRateAction;
public sealed record FesGachaHistoryAction;
public sealed record FesGachaPlayConfirmAction(int GachaId, int GachaDetailId);
public sealed record FesGachaPlayAction(int GachaId, int GachaDetailId) : IAsyncAction;
