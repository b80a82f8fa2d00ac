using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>The buttons after a draw: one repeats it, the other goes back.</summary>
public sealed partial class GachaResultUIView : SimpleViewBase
{
    CommonTextButton _replayButton = null!, _closeButton = null!;
    TutorialShowView _tutorialShowView = null!;
    int _replayGachaId, _replayDetailId;
    string _gachaTopSceneName = "";

    /// <summary>Whether the buttons can be used freely. In the tutorial each of them only appears together with an arrow.</summary>
    static bool IsFree => TutorialStore.Instance.Step.CurrentValue == TutorialStep.Complete;

    public void Setup(string gachaTopSceneName)
    {
        _gachaTopSceneName = gachaTopSceneName.Length > 0 ? gachaTopSceneName : SceneNames.OutGameGachaTop;
        GachaResultStore.Instance.PlayAgainState.Take(1).Subscribe(state =>
        {
            _replayButton.Node.Active = state.CanPlayAgain && IsFree;
            _replayGachaId = state.GachaId;
            if (state.CanPlayAgain) _replayDetailId = state.GachaDetailId;
        }).AddTo(this);
        _replayButton.WhenTapped(PlayAgain, canAnswer: () => IsFree);
        _closeButton.Node.Active = IsFree;
        _closeButton.Setup(LocalizedText.Get("const-button-back"), SoundCatalogue.Se.Close);
        _closeButton.OnClick.Where(_ => IsFree).Take(1).Subscribe(_ => GoBack(_replayGachaId)).AddTo(this);
        if (GachaResultStore.Instance.IsFesGacha) FollowFesGacha();
        else FollowGacha();
        FollowTutorial();
        GachaResultStore.Instance.Launched.Subscribe(_ => RequestPasses()).AddTo(this);
    }

    void FollowGacha()
    {
        var store = GachaTopStore.Instance;
        store.PlayConfirmRequested.Subscribe(asked => GachaPopups.AskBeforePlay(asked.Confirm, asked.IsOnResultScreen)).AddTo(this);
        store.StampCardRequested.Subscribe(shown => GachaPopups.ShowStampCard(shown.Cards, shown.Phase, shown.Closed)).AddTo(this);
        store.StampSelectRequested.Subscribe(GachaPopups.ChooseStampCharacter).AddTo(this);
        store.GachaOutOfTerm.Subscribe(_ => GachaPopups.TellOutOfTerm("gacha-result-ui-view-out-term-gacha-popup", () => GoBack(0)))
            .AddTo(this);
        store.PlayFinished.Take(1).Subscribe(_ => ShowDraw()).AddTo(this);
    }

    void RequestPasses()
    {
        VipPassStore.Instance.PassState.Subscribe(passes =>
        {
            EventBus.Instance.Publish(new SetGachaResultPassStateAction(passes));
            EventBus.Instance.Publish(new RequestPlayAgainStateAction());
        }).AddTo(this);
        EventBus.Instance.Publish(new RequestVipPassStateAction());
    }

    void PlayAgain()
    {
        if (_replayGachaId == 0 || _replayDetailId == 0) return;
        if (GachaResultStore.Instance.IsFesGacha) EventBus.Instance.Publish(new FesGachaPlayConfirmAction(_replayGachaId, _replayDetailId));
        else EventBus.Instance.Publish(new OpenGachaPlayConfirmAction(_replayGachaId, _replayDetailId));
    }

    void ShowDraw() => SceneNavigator.ChangeScene(new GachaSceneContext(_gachaTopSceneName));

    void GoBack(int gachaId)
    {
        if (_gachaTopSceneName == SceneNames.OutGameFesGachaTop)
            SceneNavigator.ChangeScene(new FesGachaTopSceneContext(), _gachaTopSceneName);
        else GachaPopups.GoToTop(gachaId);
    }
}
