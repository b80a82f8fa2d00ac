using Ostra.Stores;

namespace Ostra.OutGame.Deck;

/// <summary>The teams that fight a raid one after the other. Nobody can be in two of them.</summary>
public sealed class TeamDeckUIView : DeckEditView
{
    Image _background = null!;

    protected override IDeckEditStore Store => TeamDeckStore.Instance;
    protected override bool NeedsLeader => false;
    protected override string RecommendQuestion => "team_deck_recommend_popup_desc";
    protected override string LeaveLabel => "team-deck-ui-view-exit-deck-scene-popup-button-yes";

    public override void Setup()
    {
        TeamDeckStore.Instance.BackgroundPath.Where(name => name.Length > 0)
            .Subscribe(name => _background.Sprite = ResourceLoader.LoadOutGameBackground(name)).AddTo(this);
        base.Setup();
    }

    protected override void Recommend() => EventBus.Instance.Publish(new RecommendTeamDeckAction());
    protected override void Validate() => EventBus.Instance.Publish(new ValidateTeamDecksAction());
    protected override void Exit() => EventBus.Instance.Publish(new ExitTeamDeckSceneAction());

    protected override Task SaveDecksAsync()
    {
        EventBus.Instance.Publish(new SaveTeamDecksAction());
        return Task.CompletedTask;
    }
}
