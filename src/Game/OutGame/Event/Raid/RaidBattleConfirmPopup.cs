using Ostra.InGame;
using Ostra.OutGame.Deck;
using Ostra.OutGame.Stage;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event;

/// <summary>Asks before a raid battle. Shows the three teams that fight one after another, and how many tickets it takes.</summary>
public sealed class RaidBattleConfirmPopup : BasePopup
{
    TeamDeckCellView[] _teamDeckCellViews = [];
    Text _allDeckTotalPowerText = null!, _currentTicketCountText = null!, _afterTicketCountText = null!, _bonusValueText = null!;
    Text _skipTicketCountText = null!;
    Node _bonus = null!, _skipConditionBalloon = null!;
    CommonTextButton _recommendButton = null!, _closeButton = null!;
    CommonButton _yesButton = null!, _skipButton = null!;
    RaidStageDto _stage = null!;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <summary>The target for the tutorial's arrow.</summary>
    public Node RecommendButton => _recommendButton.Node;

    static TeamDeckStore Teams => TeamDeckStore.Instance;
    static ChallengeTicketStore Tickets => ChallengeTicketStore.Instance;

    public void Setup(RaidStageDto stage)
    {
        _stage = stage;
        Teams.Activate().AddTo(this);
        _yesButton.Setup(SoundCatalogue.Se.Collect);
        RaidEntrance.Bind(_yesButton, stage.Stage.StageId);
        _closeButton.Setup("", SoundCatalogue.Se.Close);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        _recommendButton.WhenTapped(Recommend);
        StageGate.ShowPrice(Tickets.TicketCount, this, count =>
        {
            _currentTicketCountText.Value = $"{count}";
            _afterTicketCountText.Value = $"{Math.Max(0, count - stage.Tickets)}";
        });
        BindSkip(canSkip: stage.BestRank == ScoreRank.S);
        Teams.Decks.Subscribe(ShowTeams).AddTo(this);
        foreach (var (index, team) in _teamDeckCellViews.Index())
            team.EditDeckButton.WhenTapped(() => Edit(index + 1));
        Show();
    }

    void ShowTeams(IReadOnlyList<DeckSlotDto> slots)
    {
        EventBonusCalculator.Mark(slots.Select(slot => slot.Character), (EventKind.Raid, _stage.Stage.EventId));
        foreach (var (team, view) in DeckPage.Of(slots).Zip(_teamDeckCellViews)) view.Setup(team);
        var bonus = slots.Sum(slot => slot.Character.Growth?.ExtraCount ?? 0);
        _bonus.Active = bonus > 0;
        _bonusValueText.Value = TextFormat.Percent($"+{bonus}");
        _allDeckTotalPowerText.Value = $"{slots.Sum(slot => slot.Power) + DeckStore.BikePower():N0}";
    }

    public void Recommend()
    {
        var bus = EventBus.Instance;
        bus.Publish(new RecommendTeamDeckAction());
        if (DeckEditView.TellRefusal(Teams)) return;
        bus.Publish(new ApplyDeckEditAction());
        bus.Publish(new SaveTeamDecksAction());
    }

    /// <summary>Opens a team for editing. Afterwards this popup opens again.</summary>
    void Edit(int team) => SceneNavigator.ChangeScene(
        new DeckSceneContext(team, null, new(_stage.Stage.StageId, _stage.Stage.Level, 0, false),
            RaidEventStore.Instance.Raid?.BackgroundPath ?? ""), SceneNames.OutGameTeamDeck);

    void BindSkip(bool canSkip)
    {
        var skips = StageSkipStore.Instance;
        _skipButton.SetInteractable(canSkip);
        _skipConditionBalloon.Active = !canSkip;
        skips.SkipTicketCount.Subscribe(count => _skipTicketCountText.Value = $"{count:N0}").AddTo(this);
        _skipButton.WhenTapped(() =>
        {
            var cost = CommonConstants.GetInt("skip_stage_ticket_cost", 3);
            var popup = AppServices.PopupProvider.Provide<SkipClockConfirmPopup>();
            popup.Setup(new(_stage.Stage, _stage.RankScoreS, cost, StaminaCost: 0, OwnedStamina: 0, skips.SkipTicketCount.CurrentValue,
                RaidTicketCost: _stage.Tickets, OwnedRaidTickets: Tickets.TicketCount.CurrentValue));
        });
        skips.SkipResult.Subscribe(result =>
        {
            AppServices.PopupProvider.Provide<SkipClockResultPopup>().Setup(result);
            EventBus.Instance.Publish(new RefreshRaidStagesAction());
        }).AddTo(this);
    }
}

/// <summary>One of the three teams, with its rank.</summary>
public sealed class TeamDeckCellView : Component
{
    Text _title = null!;
    Image _deckRankImage = null!;
    CharaThumbView[] _deckCharacterThumbViews = [];
    CommonTextButton _editDeckButton = null!;

    public CommonTextButton EditDeckButton => _editDeckButton;

    public void Setup(DeckPage team)
    {
        _title.Value = CommonTexts.GetText($"raid_team_name_{team.DeckId}");
        _deckRankImage.Sprite =
            ResourceLoader.LoadTeamRankThumbnail(TeamDeckStore.MakeRankDto(team.Slots.Sum(slot => slot.Power)).DeckRankType);
        foreach (var (slot, thumb) in team.Slots.Zip(_deckCharacterThumbViews))
        {
            thumb.Node.Active = slot.Character.ItemId > 0;
            if (thumb.Node.Active) thumb.SetupPlayerCharacter(slot.Character);
        }
    }
}
