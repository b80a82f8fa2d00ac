using Shared.Utility;

namespace Ostra.Stores;

/// <param name="Index">The index in the list of gachas.</param>
public sealed record SelectGachaAction(int Index);
/// <summary>Asks before a draw that costs something or is limited in number.</summary>
public sealed record OpenGachaPlayConfirmAction(int GachaId, int GachaDetailId);
public sealed record PlayGachaAction(int GachaId, int GachaDetailId) : IAsyncAction;
public sealed record ShowGachaRatesAction;
public sealed record ShowGachaHistoryAction;
/// <summary>Shows the pack that goes with the gacha.</summary>
public sealed record ShowGachaAppealPackAction;
public sealed record SetGachaPassStateAction(VipPassStatusDto State);
public sealed record RefreshGachaTopAction;

// Stamp cards

public sealed record ShowGachaStampCardAction;
/// <summary>Shows the couriers from which the player can choose one as a reward of the stamp card.</summary>
public sealed record ShowGachaStampSelectAction;
public sealed record SelectGachaStampCharacterAction(int GachaDetailId, int CharacterId);
/// <summary>The animation of the new stamp has ended.</summary>
public sealed record GachaStampRewardTappedAction;

// The screen with the results

public sealed record SetGachaResultPassStateAction(VipPassStatusDto State);
public sealed record RequestPlayAgainStateAction;
