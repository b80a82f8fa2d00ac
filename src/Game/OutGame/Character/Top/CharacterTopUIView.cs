using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>The first page: teams, couriers, keepsakes, groups and the tuning of bikes.</summary>
public sealed class CharacterTopUIView : SimpleViewBase
{
    const int SkillDeckId = 1;
    const float ArrowDistance = 50;

    CommonButton _deckButton = null!, _charaGrowButton = null!, _cardGrowButton = null!, _groupLevelButton = null!;
    CommonButton _skillDeckButton = null!;
    Node _skillDeckLock = null!;
    CharacterTopAnimationView _animeView = null!;
    TutorialShowView _tutorialShowView = null!;

    /// <summary>Whether bikes can be tuned, but the player hasn't seen the tutorial for it.</summary>
    internal static bool IsSkillDeckNew =>
        SkillDeckPartMasterAPI.IsSkillDeckReleased(SkillDeckId) && !TutorialAPI.IsCompleted(TutorialType.SkillDeckTutorial);

    public override void Setup()
    {
        foreach (var button in (ReadOnlySpan<CommonButton>)[_deckButton, _charaGrowButton, _cardGrowButton, _groupLevelButton,
            _skillDeckButton])
            button.Setup(SoundCatalogue.Se.Collect);
        _deckButton.OnClickOnce.Subscribe(_ => GoToDeck()).AddTo(this);
        _charaGrowButton.WhenTapped(() => Node.Run(_animeView.ShowCharaGrowUI));
        _cardGrowButton.WhenTapped(() => Node.Run(_animeView.ShowCardGrowUI));
        _groupLevelButton.WhenTapped(() =>
        {
            Node.Run(_animeView.ShowGroupLevelUI);
            EventBus.Instance.Publish(new RequestGroupLevelAction());
        });
        SetupSkillDeck();
        CharacterTopStore.Instance.OnPageChanged.Where(page => page == CharacterTopPage.CharacterTop)
            .Subscribe(_ => Node.Run(_animeView.ShowCharaTopUI)).AddTo(this);
        TutorialStore.Instance.Loaded.Take(1).Subscribe(_ => Guide()).AddTo(this);
    }

    void SetupSkillDeck()
    {
        var deck = SkillDeckPartMasterAPI.GetSkillDeck(SkillDeckId);
        _skillDeckButton.Node.Active = deck is not null && SkillDeckPartMasterAPI.IsDue(deck);
        _skillDeckLock.Active = !SkillDeckPartMasterAPI.IsSkillDeckReleased(SkillDeckId);
        _skillDeckButton.WhenTapped(() =>
        {
            if (_skillDeckLock.Active)
                Notices.Tell(PopupTexts.Confirm,
                    LocalizedText.Format("character-top-ui-view-skill-deck-locked", ((DeckRankType)deck!.NeedDeckRank).DisplayName()));
            else GoToSkillDeck();
        });
    }

    /// <summary>Points an arrow at the team button during the first tutorial, and later once at the tuning of bikes.</summary>
    void Guide()
    {
        // The team button is right below the header: the arrow only fits under it.
        if (TutorialStore.Instance.IsDeckStep) Point(_deckButton, GoToDeck, ArrowDirection.Up, 0);
        else if (IsSkillDeckNew) Node.Run(GuideToSkillDeckAsync);
    }

    /// <summary>Waits for the button to appear: after an upgrade, the player returns to another page first.</summary>
    async Task GuideToSkillDeckAsync()
    {
        await Wait.Until(() => _skillDeckButton.Node.IsActive, Node.Life);
        Point(_skillDeckButton, GoToSkillDeck, ArrowDirection.Down, ArrowDistance);
    }

    void Point(CommonButton target, Action tapped, ArrowDirection direction, float distance) =>
        _tutorialShowView.ShowTutorialArrowPopupDelay(target.Node, tapped, direction, distance);

    static void GoToDeck() =>
        SceneNavigator.ChangeScene(new DeckSceneContext(StatusAPI.GetUseDeckId(), null, null, ""));

    static void GoToSkillDeck() => SceneNavigator.ChangeScene(new SkillDeckSceneContext());
}
