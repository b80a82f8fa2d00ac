using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The teams that fight a raid one after the other. No courier or card can be in two of them.</summary>
public sealed class TeamDeckStore : DeckEditStore<TeamDeckStore>, IRefreshedStore
{
    public Signal<string> BackgroundPath { get; } = new();
    public IReadOnlyList<SharedDeckCharacter> OtherUserDeck { get; set; } = [];
    protected override bool IsOneTeam => true;
    public override (EventKind Kind, int Id) Event => (EventKind.Raid, RaidMasterAPI.GetCurrentRaidBase()?.RaidId ?? 0);

    void IRefreshedStore.Initialize() => Open(visit: null);

    /// <inheritdoc cref="DeckStore.Initialize"/>
    public void Initialize(DeckSceneContext visit)
    {
        BackgroundPath.Publish(visit.BackgroundPath);
        Open(visit);
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<RecommendTeamDeckAction>(OnRecommend);
        bus.Register<ValidateTeamDecksAction>(_ => ValidateAndReport(Decks.CurrentValue));
        bus.Register<SaveTeamDecksAction>(OnSave);
        bus.Register<ExitTeamDeckSceneAction>(_ => Exit());
    }

    protected override IEnumerable<DeckSlotDto> ReadSlots() => RaidDeckAPI.GetAll().Select(row =>
        DeckSlots.Make(row.DeckId, row.DeckSlotNumber, row.CharacterSlot, row.CardSlot1, row.CardSlot2, row.CardSlot3));

    protected override DeckValidationResult Validate(IReadOnlyList<DeckSlotDto> slots) => DeckValidation.OfTeam(slots);

    public static DeckRankDto MakeRankDto(int power) => DeckStore.MakeRankDto(power, LocalizedText.Get("team-deck-store-deck-rank-label"));
    public bool EveryDeckHasCharacter() =>
        Decks.CurrentValue.GroupBy(slot => slot.DeckId).All(deck => deck.Any(slot => slot.Character.ItemId > 0));

    void OnRecommend(RecommendTeamDeckAction action)
    {
        var places = RaidEventConstants.GetInt("raid_deck_max_slot");
        var order = Enumerable.Range(0, EditBuffer.Count);
        // With too few couriers for all slots, each team gets its leader first.
        if (CharacterAPI.Count() < places)
            order = order.OrderBy(place => EditBuffer[place].SlotNumber).ThenBy(place => EditBuffer[place].DeckId);
        DeckSlots.Fill(EditBuffer, order.ToList(), [.. DeckSlots.OwnedCharacters().ByPower().Take(places)], DeckSlots.OwnedCardsByPower());
        ValidateAndReport(EditBuffer);
    }

    void OnSave(SaveTeamDecksAction action)
    {
        if (!Decks.CurrentValue.Any(slot => slot.Character.ItemId > 0))
        {
            SaveRefused.Publish();
            return;
        }
        RaidDeckAPI.SaveSlots(Decks.CurrentValue);
        DecksSaved.Publish(Decks.CurrentValue);
    }
}
