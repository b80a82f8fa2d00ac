/*
 * Shows one deck place and lets the player change it. OnCreate wires the buttons once, and Setup
 * only swaps _slot and redraws, so the handlers work on the latest slot. A tap publishes two
 * actions, first the selected part and then the request for candidates; the view itself does not
 * change the deck.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Deck;

/// <summary>One place of a deck: a courier with up to three keepsakes, each to be exchanged by a tap.</summary>
public sealed class CharacterSlotView : Component
{
    /// <summary>The maximum width of a name, in narrow letters. Wide ones count twice.</summary>
    const int MaxNameWidth = 30;

    Text _charaName = null!, _power = null!;
    Node _charaSlot = null!;
    CharaThumbView _charaThumbView = null!;
    CommonButton _charaNotSetButton = null!;
    SupportThumbView[] _cardThumbs = [];
    CommonButton[] _cardNotSetButton = [];
    /// <summary>
    /// Starts as an empty slot instead of null, because the handlers from OnCreate can read it
    /// before Setup is called.
    /// </summary>
    DeckSlotDto _slot = new();

    protected override void OnCreate()
    {
        _charaThumbView.Button.WhenTapped(PickCharacter, SoundCatalogue.Se.Collect);
        _charaNotSetButton.WhenTapped(PickCharacter, SoundCatalogue.Se.Collect);
        _charaThumbView.ButtonInput.OnTapLong.Subscribe(_ => ItemDetails.ShowOwned(ItemType.Character, _slot.Character.ItemId)).AddTo(this);
        for (var i = 0; i < _cardThumbs.Length; i++)
        {
            // A copy for the lambdas. They would otherwise share the loop variable, which equals
            // the array's length once the loop is over.
            var place = i;
            _cardThumbs[i].Button.WhenTapped(() => PickCard(place), SoundCatalogue.Se.Collect);
            _cardNotSetButton[i].WhenTapped(() => PickCard(place), SoundCatalogue.Se.Collect);
            _cardThumbs[i].ButtonInput.OnTapLong.Subscribe(_ => ItemDetails.ShowOwned(ItemType.SupportCard, Cards[place].Card.ItemId))
                .AddTo(this);
        }
    }

    (ThumbnailDto Card, bool IsOpen)[] Cards =>
        [(_slot.Card1, _slot.Card1Unlocked), (_slot.Card2, _slot.Card2Unlocked), (_slot.Card3, _slot.Card3Unlocked)];

    public void Setup(DeckSlotDto slot)
    {
        _slot = slot;
        // An id below 1 means that nobody is in this place. The name, power and cards are then not
        // updated.
        if (slot.Character.ItemId < 1)
        {
            ShowNotSetCharacter();
            return;
        }
        _charaSlot.Active = true;
        _charaNotSetButton.Node.Active = false;
        _charaName.Value = TextFormat.FitToWidth(slot.CharacterName, MaxNameWidth, 2, 1);
        _power.Value = $"{slot.Power:N0}";
        _charaThumbView.SetupPlayerCharacter(slot.Character);
        foreach (var (i, (card, isOpen)) in Cards.Index())
        {
            // A locked place shows neither thumbnail nor button, an open empty one shows the
            // button, and an open filled one shows the thumbnail.
            var isSet = isOpen && card.ItemId > 0;
            _cardThumbs[i].Node.Active = isSet;
            _cardNotSetButton[i].Node.Active = isOpen && !isSet;
            if (isSet) _cardThumbs[i].Setup(card);
        }
    }

    public void ShowNotSetCharacter()
    {
        _charaSlot.Active = false;
        _charaNotSetButton.Node.Active = true;
    }

    void PickCharacter()
    {
        // The part is selected before the candidates are requested, as the later pick carries only
        // the id of the member and not its place.
        EventBus.Instance.Publish(new SelectDeckSlotAction(_slot, DeckSlotPart.Character));
        EventBus.Instance.Publish(new ShowCharacterCandidatesAction(_slot.Character.ItemId, _slot.DeckId));
    }

    void PickCard(int place)
    {
        // Relies on the card parts following one another in DeckSlotPart: place 0 is Card01, and
        // place 2 is the value two above it.
        EventBus.Instance.Publish(new SelectDeckSlotAction(_slot, DeckSlotPart.Card01 + place));
        EventBus.Instance.Publish(new ShowSupportCardCandidatesAction(Cards[place].Card.ItemId, _slot.DeckId));
    }
}
