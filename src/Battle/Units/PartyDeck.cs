namespace Ostra.InGame;

/// <summary>The teams that the player has brought; all stages but raids have one.</summary>
public sealed class PartyDeck
{
    public PartyDeck(IReadOnlyList<IReadOnlyList<PartyCharacterModel>> decks)
    {
        Decks = decks;
        ActiveDeck = decks.Count > 0 ? decks[0] : [];
    }

    public PartyDeck(IReadOnlyList<PartyCharacterModel> deck) : this([deck]) { }

    public IReadOnlyList<IReadOnlyList<PartyCharacterModel>> Decks { get; }

    /// <summary>The team that starts. <see cref="PartyModel"/> keeps track of later changes.</summary>
    public IReadOnlyList<PartyCharacterModel> ActiveDeck { get; }

    public float EventPointRate => Decks.Sum(deck => deck.Sum(who => who.EventPointRate));
}
