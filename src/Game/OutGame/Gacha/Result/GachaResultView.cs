using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

public enum ResultAnimeState { None = 0, FirstCutAnime = 1, SecondCutAnime = 2, ListAnime = 3 }

/// <summary>
/// Reveals a draw: lanterns come down, settle, and open one after the other, until all
/// results are shown together. A tap goes on to the next step; a button skips to the end.
/// </summary>
public sealed partial class GachaResultView : SimpleViewBase
{
    const string HideAnimationKey = "Hide_60", ShowAnimationKey = "Show_120";
    const int SkipIntervalMilliseconds = 1000, QuestionOffset = 350;
    const float SecondsBeforeQuestion = 1, SecondsToReadQuestion = 1;

    [States(HideAnimationKey, ShowAnimationKey)]
    ClipPlayer _whiteOutAnime = null!;
    ResultListView _listView = null!;
    CloseUpAreaView _closeUpAreView = null!;
    CloseUpTextAreaView _closeUpTextAreView = null!;
    CommonButton _tapArea = null!;
    CommonTextButton _allSkipButton = null!;

    readonly ReactiveProperty<ResultAnimeState> _state = new();
    IReadOnlyList<GachaResultItemDto> _results = [];
    bool _skipsAll, _hasSkippedAll;
    IDisposable? _whiteOut;

    public ReadOnlyReactiveProperty<ResultAnimeState> CurrentResultAnimeState => _state;

    public override void Setup()
    {
        _closeUpAreView.Node.Active = _closeUpTextAreView.Node.Active = _tapArea.Node.Active = false;
        _tapArea.Setup("", CommonConstants.GetInt("gacha_tap_interval"));
        var store = GachaResultStore.Instance;
        store.SkipFlagShown.Take(1).Subscribe(skips =>
        {
            _skipsAll = skips;
            _allSkipButton.Node.Active = !skips && TutorialStore.Instance.Step.CurrentValue == TutorialStep.Complete;
        }).AddTo(this);
        _state.Skip(1).Subscribe(OnState).AddTo(this);
        _listView.OnRequestState.Subscribe(state => _state.Value = state).AddTo(this);
        store.ResultsShown.Take(1).Subscribe(results =>
        {
            _results = results;
            _listView.SetAnime(results);
        }).AddTo(this);
        _tapArea.WhenTapped(OnTap);
        _allSkipButton.Setup("", "", SkipIntervalMilliseconds);
        _allSkipButton.WhenTapped(() => SkipQuestion.Ask(GachaAllSkipConfirmPopup.Open(), SkipAll));
    }

    protected override void OnDestroy()
    {
        _whiteOut?.Dispose();
        _closeUpAreView.Destroy();
    }

    void OnState(ResultAnimeState state)
    {
        if (_skipsAll)
        {
            SkipAll();
            return;
        }
        switch (state)
        {
            case ResultAnimeState.FirstCutAnime:
                _listView.PlayFirstCutAnimation();
                _tapArea.Node.Active = true;
                break;
            case ResultAnimeState.SecondCutAnime:
                _listView.FirstDisposable?.Dispose();
                WhiteOut(ShowAnimationKey);
                _listView.PlaySecondCutAnimation();
                break;
            case ResultAnimeState.ListAnime:
                _listView.SecondDisposable?.Dispose();
                break;
        }
    }

    void WhiteOut(string state, Action? ended = null)
    {
        _whiteOut?.Dispose();
        _whiteOut = _whiteOutAnime.PlayAsObservable(state).Subscribe(_ => ended?.Invoke());
    }

    void SkipAll()
    {
        if (_hasSkippedAll) return;
        _hasSkippedAll = true;
        _listView.HideTapAnime();
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1);
        _listView.StopAllGachaSE();
        _allSkipButton.Node.Active = _tapArea.Node.Active = false;
        _listView.ShowList(false);
        foreach (var running in (ReadOnlySpan<IDisposable?>)[_whiteOut, _listView.FirstDisposable, _listView.SecondDisposable])
            running?.Dispose();
        _textCloseUp?.Cancel();
        _listView.ClearWhiteAnime();
        _closeUpIndex = _results.Count;
        _listView.Cut2AnimeEnd();
        Node.Run(async () =>
        {
            await Wait.Frame(Node.Life);
            _whiteOutAnime.Stop();
            _whiteOutAnime.Node.Active = false;
            _state.Value = ResultAnimeState.ListAnime;
            ShowAll();
        });
    }

    /// <summary>Shows all results at once, and the buttons to go on.</summary>
    void ShowAll()
    {
        UnfinishedDraws.EndPresentation();
        _closeUpAreView.Node.Active = _closeUpTextAreView.Node.Active = false;
        _listView.ShowList(true);
        for (var i = 0; i < _results.Count; i++)
        {
            if (_results[i].IsConverted) _listView.ShowChangeThumbnail(i);
            else _listView.ShowThumbnail(i);
        }
        _listView.PlayShowUIAnimation();
        _listView.SetDetailButton();
        if (TutorialStore.Instance.IsGachaStep) Node.Run(AskToKeepAsync);
    }

    /// <summary>Asks new players whether they want to keep the result. If not, they draw again.</summary>
    async Task AskToKeepAsync()
    {
        await Wait.RealSeconds(SecondsBeforeQuestion, Node.Life);
        var isChara = TutorialStore.Instance.Step.CurrentValue == TutorialStep.GachaChara;
        var popup = AppServices.PopupProvider.Provide<CommonPopup>();
        popup.Setup(PopupTexts.Confirm, LocalizedText.Get("gacha-result-view-tutorial-popup-content-is-" + (isChara ? "chara" : "support")),
            LocalizedText.Get("gacha-result-view-tutorial-popup-button-yes"),
            LocalizedText.Get("gacha-result-view-tutorial-popup-button-no"), useDefaultButtonSE: false, yesSe: SoundCatalogue.Se.Collect);
        popup.MoveDown(QuestionOffset);
        popup.NeedsTap = true;
        // Ignore answers at first: players who have just tapped their way through ten cards would answer before they have read the question.
        var hasBeenRead = false;
        foreach (var answer in popup.Node.All<CommonButton>())
        {
            answer.CanAnswer = () => hasBeenRead;
            answer.NeedsRest = true;
        }
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => EventBus.Instance.Publish(new ApplyTutorialGachaResultAction(_results)))
            .AddTo(popup);
        popup.CloseButtonInput.OnClickOnce.Subscribe(_ => EventBus.Instance.Publish(new PlayGachaAction(_results[0].GachaId,
            _results[0].GachaDetailId))).AddTo(popup);
        await Wait.RealSeconds(SecondsToReadQuestion, Node.Life);
        hasBeenRead = true;
    }
}
