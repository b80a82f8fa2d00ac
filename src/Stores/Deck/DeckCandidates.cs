namespace Ostra.Stores;

/// <summary>Who or what could take the chosen place.</summary>
/// <param name="Limits">What the stage asks of the team.</param>
public sealed record DeckCandidates(IReadOnlyList<CharacterInventoryItemDto> Items, IReadOnlyList<LimitDetailEntity> Limits,
    int SlotNumber);
