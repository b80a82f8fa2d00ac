namespace Ostra.Stores;

/// <summary>What a screen on which decks are put together sees of its store.</summary>
public interface IDeckEditStore
{
    /// <summary>Every place of every deck.</summary>
    ReadOnlyReactiveProperty<IReadOnlyList<DeckSlotDto>> Decks { get; }
    ReadOnlyReactiveProperty<DeckValidationResult> ValidationResult { get; }
    Signal<DeckCandidates> CharacterCandidates { get; }
    Signal<DeckCandidates> SupportCardCandidates { get; }
    Signal<IReadOnlyList<DeckSlotDto>> EditApplied { get; }
    Signal<IReadOnlyList<DeckSlotDto>> DecksSaved { get; }

    /// <summary>There is nobody in any deck.</summary>
    Signal<Unit> SaveRefused { get; }

    /// <summary>The deck to show first.</summary>
    Signal<int> SelectedDeckId { get; }

    /// <summary>The one that the player looked at when they left.</summary>
    int LastShownDeckId { get; set; }

    /// <summary>The screen that opens says which decks are meant as long as it stands.</summary>
    IDisposable TakeTurn();
}
