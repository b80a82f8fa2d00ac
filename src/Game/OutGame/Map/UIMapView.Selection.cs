using Ostra.OutGame.Character;
using Ostra.OutGame.Event;
using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>
/// This part: the way to other countries and districts. The player chooses a country, then one of its maps. An arrow leads to a country that has just opened.
/// </summary>
partial class UIMapView
{
    const int BikeMessageId = 5, EventMessageId = 6, CountryMessageId = 7;

    /// <summary>A country that has opened and wasn't visited yet.</summary>
    CountryType _guideCountry;
    SelectMapAreaPopup? _countries;
    SelectMapPopup? _areas;
    SelectMapStagePopup? _maps;

    void BindSelection()
    {
        var map = MapStore.Instance;
        map.CountryUnlockable.Subscribe(country => _guideCountry = country).AddTo(this);
        map.CountrySelectReady.Subscribe(ShowSelectMapAreaPopup).AddTo(this);
        map.AreaSelectReady.Subscribe(data => Node.Run(() => ShowSelectMapPopup(data))).AddTo(this);
        map.AbroadAreaSelectReady.Subscribe(ShowSelectMapStagePopup).AddTo(this);
        map.MapSelectReady.Subscribe(data => _areas?.UpdateAllProgress(data)).AddTo(this);
        map.AbroadMapSelectReady.Subscribe(data => _maps?.UpdateAllProgress(data)).AddTo(this);
        map.AppealsDone.Subscribe(_ => Node.Run(ShowGuideArrow)).AddTo(this);
    }

    void ShowSelectMapAreaPopup(CountrySelectData data)
    {
        _countries = Open<SelectMapAreaPopup>();
        _countries.Setup(data);
        // The Second Lap is in the same streets as the first, so the player needs no arrow.
        if (_guideCountry is CountryType.NonContry or CountryType.Re) return;
        if (_countries.FindCell(_guideCountry) is not { } cell) return;
        _tutorialShowView.ShowTutorialArrowPopupDelay(cell.Node, () => Node.Run(async () =>
        {
            _countries.Hide();
            await PlayCountryOpening(_guideCountry);
            EventBus.Instance.Publish(new ShowAreaSelectAction(_guideCountry));
        }));
    }

    async Task ShowSelectMapPopup(AreaSelectData data)
    {
        if (_countries.IsAlive()) _countries!.HideImmediately();
        _areas = Open<SelectMapPopup>();
        _areas.Setup(data);
        if (!data.CountryOpened)
        {
            await PlayCountryOpening(data.Country);
            // If an arrow leads to this country, the country is only marked as opened when the player follows the arrow to a map.
            // Until then, the arrow comes back.
            if (_guideCountry != data.Country) EventBus.Instance.Publish(new MarkCountryOpenedAction(data.Country));
        }
        if (_guideCountry != data.Country || _areas.GetFirstUnlockedButton() is not ({ } button, { } map)) return;
        PointAt(button.Node, _areas, map.FrontierStageId, ArrowDirection.Down);
    }

    void ShowSelectMapStagePopup(AbroadAreaSelect data)
    {
        if (_countries.IsAlive()) _countries!.HideImmediately();
        _maps = Open<SelectMapStagePopup>();
        _maps.Setup(data.CurrentAreaId, data.Areas);
        // The area's name is right above its first district, so the arrow comes from below.
        if (_guideCountry == data.Country && _maps.GetFirstCell() is ({ } cell, { } map))
            PointAt(cell.Node, _maps, map.BossStageId, ArrowDirection.Up);
    }

    /// <summary>Points an arrow at the map with which a new country begins.</summary>
    void PointAt(Node target, BasePopup popup, int stageId, ArrowDirection direction) =>
        _tutorialShowView.ShowTutorialArrowPopupDelay(target, () =>
        {
            popup.Hide();
            EventBus.Instance.Publish(new MarkCountryOpenedAction(_guideCountry));
            SelectMapButton.GoTo(stageId);
        }, direction);

    Task PlayCountryOpening(CountryType country) =>
        StoryPlayer.PlayOverSceneAsync(MapStoryStore.OpeningOf(country).Path, StoryPosition.Middle, Node.Life);

    /// <summary>Leads the player to the one thing that they should look at next, and explains why.</summary>
    async Task ShowGuideArrow()
    {
        // The player may have opened a popup meanwhile.
        await FreeScreen.WaitAsync(Node.Life);
        // Players who come from the team editor are about to start a stage.
        if (MapStore.Instance.FromScene == SceneNames.OutGameDeck) return;
        if (_eventBannerAreaView.Guide is { } guide)
        {
            // A new event begins every other week. Players who already know one need only the arrow.
            if (EventBanners.IsAnyKnown) PointAtEvent();
            else Explain(EventMessageId, PointAtEvent);

            void PointAtEvent() => _tutorialShowView.ShowTutorialArrowPopup(guide.Banner, () => EventHomes.Enter(guide.Home), ArrowDirection.Down, 5);
        }
        else if (_guideCountry is not (CountryType.NonContry or CountryType.Re))
            Explain(CountryMessageId, () => _tutorialShowView.ShowTutorialArrowPopup(_mapSelectButton.Node,
                () => EventBus.Instance.Publish(new ShowCountrySelectAction()), ArrowDirection.Up, 0));
        else if (CharacterTopUIView.IsSkillDeckNew && FooterStore.Instance.TutorialTargetButton is { } crew)
            Explain(BikeMessageId, () => _tutorialShowView.ShowTutorialArrowPopupDelay(crew,
                () => SceneNavigator.ChangeScene(new CharacterTopSceneContext())));
        else if (!CollectingStore.Instance.TutorialShown)
        {
            EventBus.Instance.Publish(new ShowTutorialAction(TutorialType.CollectingTutorial));
            EventBus.Instance.Publish(new CollectingTutorialShownAction());
        }

        void Explain(int words, Action point) => _tutorialShowView.ShowTutorialMessagePopup(words, onCloseAfter: point);
    }

    static T Open<T>() where T : BasePopup => AppServices.PopupProvider.Provide<T>();
}
