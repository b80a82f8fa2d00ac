namespace Ostra.Stores;

/// <summary>The couriers or keepsakes that the player can choose from for a slot.</summary>
/// <param name="Limits">The stage's restrictions on the team.</param>
public sealed record DeckCandidates(IReadOnlyList<CharacterInventoryItemDto> Items, IReadOnlyList<LimitDetailEntity> Limits,
    int SlotNumber);
