using Ostra.OutGame.TeamRank;
using Ostra.Stores;

namespace Ostra.OutGame.Deck;

/// <summary>The player's decks, and the team's rank, which rises with the strongest deck.</summary>
public sealed partial class DeckUIView : DeckEditView
{
    TeamRankView _teamRankView = null!;

    protected override IDeckEditStore Store => DeckStore.Instance;
    protected override bool NeedsLeader => true;
    protected override string RecommendQuestion => "deck_recommend_popup_desc";
    protected override string LeaveLabel => "deck-ui-view-exit-deck-scene-popup-button-yes";

    public override void Setup()
    {
        var decks = DeckStore.Instance;
        decks.NoRecommendation.Subscribe(_ => Tell("deck_fail_save_stage_limit_popup_desc")).AddTo(this);
        decks.DeckRankShown.Subscribe(_teamRankView.ShowCurrentDeckRank).AddTo(this);
        decks.RankPreview.Subscribe(preview => _teamRankView.ShowCacheDeckRank(preview.IsRise, preview.Rank)).AddTo(this);
        decks.RankUpResult.Subscribe(TeamRankPopup.ShowRankUp).AddTo(this);
        base.Setup();
        Guide();
    }

    protected override void Recommend() =>
        EventBus.Instance.Publish(new RecommendDeckAction(_deckSlideBoxAreaView.CurrentDeckId, DeckStore.Instance.StageLimits));
    protected override void Validate() => EventBus.Instance.Publish(new ValidateDecksAction());
    protected override Task SaveDecksAsync() => EventBus.Instance.PublishAsync(new SaveDecksAction(true), Node.Life);

    protected override void Exit()
    {
        // If the player came here for a stage, it will be played with the deck that is shown now.
        var decks = DeckStore.Instance;
        var deck = _deckSlideBoxAreaView.CurrentDeckId;
        if (decks.ReturnInfo is not null && HasCouriers(deck)) EventBus.Instance.Publish(new SelectUseDeckAction(deck));
        EventBus.Instance.Publish(new ExitDeckSceneAction());
    }

    static bool HasCouriers(int deck) => DeckAPI.GetAll().Any(slot => slot.DeckId == deck && slot.ChracterSlot > 0);
}
