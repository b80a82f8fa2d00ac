/*
 * Connects the battle's messages to the team that is fighting. The constructor registers a handler
 * for each message; Initialize then takes the teams from the stage setup, publishes the first one
 * through _party and reports that the model is ready. Later messages either reach characters, by a
 * loop over Party or by Find, or are turned into streams and properties that can be observed.
 * _deckIndex and _party belong together: both change in Initialize and ChangeDeck, and UpdatePower
 * reads the index to rate the team that is running.
 */
using Shared.Extension;

namespace Ostra.InGame;

/// <summary>The team that fights the stage. It hands each message on to the characters that it concerns.</summary>
public sealed class PartyModel : InGameModel<PartyModel>
{
    /// <summary>The lesson about skills: its first play starts with gauges that are almost full.</summary>
    const int GaugePrefillStageId = 1003;

    /// <summary>
    /// Subjects keep no value, so whoever subscribes late misses earlier cues; the reactive
    /// properties below hand their current value to new subscribers.
    /// </summary>
    readonly Subject<CharacterShakeSize> _partyShaken = new();
    readonly Subject<Unit> _skillDeckCutInCued = new();
    readonly Subject<SkillDetailTextParameter> _skillDetailShown = new();
    readonly ReactiveProperty<int> _deckIndex = new();
    /// <summary>
    /// Starts as an empty list, not null, so that loops over Party and calls to Find work before
    /// Initialize has run.
    /// </summary>
    readonly ReactiveProperty<IReadOnlyList<PartyCharacterModel>> _party = new([]);
    readonly ReactiveProperty<bool> _isSkillRangeVisible = new();
    readonly ReactiveProperty<SkillShotState> _shotState = new();

    /// <summary>
    /// Until the initialize message arrives, Deck is null and Party is empty: handlers that look up
    /// characters find none, and ChangeDeck and UpdatePower return at once.
    /// </summary>
    public PartyModel()
    {
        BindToActiveScene();
        var bus = EventBus.Instance;
        bus.Register<PieceDestroyedMessage>(ChargeGauges);
        bus.Register<InGameInitializeMessage>(Initialize);
        bus.Register<TurnEndMessage>(EndTurn);
        bus.Register<SkillDeckCutInCueMessage>(_ => _skillDeckCutInCued.OnNext(Unit.Default));
        bus.Register<AddCharacterBuffsMessage>(AddBuffs);
        bus.Register<AddCharacterEffectsMessage>(ApplyEffects);
        bus.Register<RemoveCharacterBuffsMessage>(RemoveBuffs);
        bus.Register<HighlightCharactersMessage>(Highlight);
        bus.Register<ClearHighlightsMessage>(ClearHighlights);
        bus.Register<SkillRangeVisibleMessage>(message => _isSkillRangeVisible.Value = message.IsVisible);
        bus.Register<CharacterShakeMessage>(Shake);
        bus.Register<ChangeDeckMessage>(ChangeDeck);
        bus.Register<SkillShotStateMessage>(message => _shotState.Value = message.State);
        bus.Register<TeamChangedMessage>(UpdatePower);
        bus.Register<ShowSkillDetailMessage>(message => _skillDetailShown.OnNext(message.Detail));
        // Supported, although nothing publishes this message.
        bus.Register<SetCharacterSkillStateMessage>(SetSkillStates);
    }

    public InGameModelKind Kind => InGameModelKind.Skill;
    public PartyDeck? Deck { get; private set; }
    public SkillDeckBonus SkillDeckBonus { get; private set; } = SkillDeckBonus.None;
    public ReadOnlyReactiveProperty<int> DeckIndex => _deckIndex;
    /// <summary>Power of the running team in a raid; 0 before the first team has come in, and in all other stages.</summary>
    public int CurrentDeckPower { get; private set; }
    /// <summary>
    /// Set together with CurrentDeckPower in UpdatePower; 0 as well when the master data has no
    /// rank for that power.
    /// </summary>
    public int CurrentTeamRank { get; private set; }

    /// <summary>The characters that fight now.</summary>
    public IReadOnlyList<PartyCharacterModel> Party => _party.Value;
    /// <summary>Emits <see cref="Party"/> when the battle begins, and when another team takes over.</summary>
    public ReadOnlyReactiveProperty<IReadOnlyList<PartyCharacterModel>> PartyChanged => _party;
    public ReadOnlyReactiveProperty<bool> IsSkillRangeVisible => _isSkillRangeVisible;
    public ReadOnlyReactiveProperty<SkillShotState> ShotState => _shotState;
    /// <summary>The whole team shakes as one, instead of single characters.</summary>
    public Observable<CharacterShakeSize> PartyShaken => _partyShaken;
    public Observable<Unit> SkillDeckCutInCued => _skillDeckCutInCued;
    public Observable<SkillDetailTextParameter> SkillDetailShown => _skillDetailShown;

    /// <summary>
    /// Compares the character's own Index, which counts from 1, not its position in the list.
    /// Returns null for an index that the running team doesn't have; the handlers below then skip
    /// that entry.
    /// </summary>
    public PartyCharacterModel? Find(int index)
    {
        foreach (var character in Party)
            if (character.Index == index) return character;
        return null;
    }

    /// <summary>
    /// Shuffles a copy, so the order of the party stays as it is. A count above the party's size
    /// gives the whole party, and 0 or less gives an empty list.
    /// </summary>
    public List<PartyCharacterModel> PickRandomCharacters(int count) => [.. Party.ToList().Shuffle().Take(count)];

    /// <param name="count">Negative for all of them, in party order and without a draw.</param>
    public List<PartyCharacterModel> PickCharactersOfColors(int count, IReadOnlyList<PieceColor> colors)
    {
        var characters = Party.Where(character => colors.Contains(character.Color)).ToList();
        // If fewer characters match than are asked for, all matches are returned, in drawn order.
        // With 0 the list is empty; only a negative count means everyone.
        return count < 0 ? characters : [.. characters.Shuffle().Take(count)];
    }

    void Initialize(InGameInitializeMessage message)
    {
        var setup = message.Setup;
        Deck = setup.Party;
        SkillDeckBonus = setup.SkillDeckBonus;
        // Index 0 has to agree with ActiveDeck, which is the first team of the deck.
        _deckIndex.Value = 0;
        var party = Deck?.ActiveDeck ?? [];
        // Charges the gauges before the party is published, so that subscribers to PartyChanged
        // already see them filled. 0.99 stays below 1, so no skill is ready yet: with a charge
        // count of 10 and no bonuses, the next piece of the character's colour brings the gauge to
        // 1.09.
        if (setup.StageId == GaugePrefillStageId && TutorialStages.IsFirstPlay(setup.StageId))
            foreach (var character in party) character.ChargeGauge(0.99f, force: true, default);
        _party.Value = party;
        _isSkillRangeVisible.Value = false;
        // Comes last, so that receivers of the message find the deck, the bonus and the party in
        // place.
        EventBus.Instance.Publish(new ModelReadyMessage(Kind));
    }

    /// <summary>
    /// Offers the piece to the whole team; ChargeFromPiece sorts out colour, full gauges and
    /// stopped ones. Pieces that were force-deleted charge nothing, nor does any piece once the
    /// stage is decided.
    /// </summary>
    void ChargeGauges(PieceDestroyedMessage message)
    {
        if (message.Piece.IsForceDeleted || BoardModel.Instance.IsStageDecided) return;
        foreach (var character in Party) character.ChargeFromPiece(message.Piece, message.ScreenPosition);
    }

    /// <summary>
    /// Without a move in progress the message is ignored, so buffs and skill turn counters don't
    /// tick down for it.
    /// </summary>
    void EndTurn(TurnEndMessage message)
    {
        if (!BoardModel.Instance.IsMoveInProgress) return;
        foreach (var character in Party) character.EndTurn();
    }

    void AddBuffs(AddCharacterBuffsMessage message)
    {
        foreach (var (index, buff) in message.Buffs) Find(index)?.AddBuff(buff);
    }

    /// <summary>
    /// Effects are applied in the order of the message. The order matters if one character gets
    /// several, since a decrease stops at 0 and an increase is refused when the gauge is full.
    /// </summary>
    void ApplyEffects(AddCharacterEffectsMessage message)
    {
        foreach (var (index, effect) in message.Effects) Find(index)?.ApplyGaugeEffect(effect);
    }

    void RemoveBuffs(RemoveCharacterBuffsMessage message)
    {
        foreach (var (index, buff) in message.Buffs) Find(index)?.RemoveBuff(buff);
    }

    void Highlight(HighlightCharactersMessage message)
    {
        foreach (var index in message.CharacterIndices) Find(index)?.SetSelected(message.IsOn);
    }

    void ClearHighlights(ClearHighlightsMessage message)
    {
        foreach (var character in Party) character.SetSelected(false);
    }

    void SetSkillStates(SetCharacterSkillStateMessage message)
    {
        foreach (var index in message.CharacterIndices) Find(index)?.SetSkillState(message.State);
    }

    void Shake(CharacterShakeMessage message)
    {
        // Filters the party instead of looking up the indices, so repeated or unknown indices
        // don't distort the comparison of counts below. In a team of five, indices 1 to 5 shake
        // the party as one, while 1 and 2 shake two characters singly.
        var shaken = Party.Where(character => message.CharacterIndices.Contains(character.Index)).ToList();
        if (shaken.Count == Party.Count) _partyShaken.OnNext(message.Size);
        else foreach (var character in shaken) character.Shake(message.Size);
    }

    /// <summary>Switches to another team. An index beyond either end continues from the other.</summary>
    void ChangeDeck(ChangeDeckMessage message)
    {
        if (Deck is not { Decks: { Count: > 0 and var count } decks }) return;
        // The remainder of a negative number is negative in C#, hence the added count. With 3
        // teams, 3 gives 0, and -1 gives (-1 + 3) % 3 = 2. The index is set before the party, so
        // that subscribers to PartyChanged read the new one.
        _deckIndex.Value = (message.DeckIndex % count + count) % count;
        _party.Value = decks[_deckIndex.Value];
    }

    void UpdatePower(TeamChangedMessage message)
    {
        if (Deck is not { Decks.Count: > 0 }) return;
        // Rates the team at the current index, so ChangeDeck must have run before this message for
        // the new team to be counted.
        CurrentDeckPower = CalculatePower(Deck.Decks[_deckIndex.Value]);
        CurrentTeamRank = DeckRankMasterAPI.GetDeckRankEntityOfPower(CurrentDeckPower)?.DeckRankType ?? 0;
    }

    /// <summary>Returns the power that the deck screens show: that of the couriers and of their cards.</summary>
    public static int CalculatePower(IEnumerable<PartyCharacterModel> characters) =>
        characters.Sum(character => character.DeckPower);
}
