namespace Ostra.Stores;

/// <summary>The store of a screen or popup in which decks are edited.</summary>
public interface IDeckEditStore
{
    /// <summary>All slots of all decks.</summary>
    ReadOnlyReactiveProperty<IReadOnlyList<DeckSlotDto>> Decks { get; }
    ReadOnlyReactiveProperty<DeckValidationResult> ValidationResult { get; }
    Signal<DeckCandidates> CharacterCandidates { get; }
    Signal<DeckCandidates> SupportCardCandidates { get; }
    Signal<IReadOnlyList<DeckSlotDto>> EditApplied { get; }
    Signal<IReadOnlyList<DeckSlotDto>> DecksSaved { get; }

    /// <summary>Nothing was saved because all decks are empty.</summary>
    Signal<Unit> SaveRefused { get; }

    /// <summary>The deck to show first.</summary>
    Signal<int> SelectedDeckId { get; }

    /// <summary>The deck that was shown when the player left.</summary>
    int LastShownDeckId { get; set; }

    /// <summary>Makes this store handle the shared actions until the result is disposed. Called by the screen or popup that opens.</summary>
    IDisposable Activate();
}
