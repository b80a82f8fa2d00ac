using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The part of a deck slot that the player replaces.</summary>
public enum DeckSlotPart { Character = 0, Card01 = 1, Card02 = 2, Card03 = 3 }

// For decks and raid teams: the store of the open screen handles these.
public sealed record SelectDeckSlotAction(DeckSlotDto Slot, DeckSlotPart Part);

/// <param name="CurrentUniqId">The courier or keepsake that is there now; 0 for none.</param>
public sealed record ShowCharacterCandidatesAction(int CurrentUniqId, int DeckId);

/// <inheritdoc cref="ShowCharacterCandidatesAction"/>
public sealed record ShowSupportCardCandidatesAction(int CurrentUniqId, int DeckId);

/// <param name="UniqId">0 empties the slot.</param>
public sealed record PickDeckMemberAction(int UniqId);

/// <summary>Replaces the decks that the views show with the edited decks.</summary>
public sealed record ApplyDeckEditAction;

// The deck
public sealed record RecommendDeckAction(int DeckId, IReadOnlyList<LimitDetailEntity> Limits);
public sealed record ValidateDecksAction;
public sealed record SaveDecksAction(bool ProcessRankUp) : IAsyncAction;
public sealed record SelectUseDeckAction(int DeckId);
public sealed record ExitDeckSceneAction;

/// <summary>Forgets how lists were sorted for stages that are over.</summary>
public sealed record CleanLimitConditionalsAction;
public sealed record RefreshMaxTotalPowerAction;
public sealed record ProcessDeckRankUpAction : IAsyncAction;
public sealed record LoadUserDeckAction(string UserId) : IAsyncAction;

// The teams of a raid
public sealed record RecommendTeamDeckAction;
public sealed record ValidateTeamDecksAction;
public sealed record SaveTeamDecksAction;
public sealed record ExitTeamDeckSceneAction;
