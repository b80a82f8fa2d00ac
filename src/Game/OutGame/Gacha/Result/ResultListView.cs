/*
 * Plays the results of a draw as two cuts of falling lanterns and then shows them as a list.
 * SetAnime has to come first: it stores the results and picks the clips and places that the other
 * methods use. The view doesn't move from phase to phase by itself. It publishes the phase it
 * wants through OnRequestState, and the subscriber is expected to call the matching method, so the
 * first cut's end asks for the second, and the second's end asks for the list. Clips call back
 * into it by index for landing sounds and for revealing single items.
 */
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>All that was drawn at once: first as lanterns that come down, then each in its place.</summary>
public sealed class ResultListView : SimpleViewBase
{
    const string WhiteOutAnimationKey = "Hide_60", TapShowAnimationKey = "Show", TapLoopAnimationKey = "Loop";
    const float SecondsBeforeList = 1.5f;

    /// <summary>
    /// The clip names that belong together for one size of draw. One result uses Single, so its
    /// first cut is Cut_01_01; two or more use Ten, so theirs is Cut_01_10.
    /// </summary>
    sealed record Cut(string First, string Second, string End);
    static readonly Cut Single = new("Cut_01_01", "Cut_02_01", "Skip_01"), Ten = new("Cut_01_10", "Cut_02_10", "Skip_10");

    [States("Cut_01_01", "Cut_02_01", "Skip_01", "Cut_01_10", "Cut_02_10", "Skip_10")]
    ClipPlayer _animation = null!;
    [States(WhiteOutAnimationKey)]
    ClipPlayer _whiteOutAnime = null!;
    [States(TapShowAnimationKey, TapLoopAnimationKey)]
    ClipPlayer _tapAnimation = null!;
    Node _uiAnime = null!;
    ResultFallItemView[] _fallItem1 = [], _fallItem10 = [];
    ResultItemView[] _item1 = [], _item10 = [];
    CanvasGroup _canvas = null!;

    readonly Subject<ResultAnimeState> _onRequestState = new();
    IReadOnlyList<GachaResultItemDto> _results = [];
    ResultItemView[] _items = [];
    Cut _cut = Ten;
    /// <summary>
    /// Keeps the lanterns from changing twice, as both the end of the second cut and a skip call
    /// AllRarityUp.
    /// </summary>
    bool _hasRarityRisen;
    IDisposable? _whiteOut;

    public Observable<ResultAnimeState> OnRequestState => _onRequestState;
    /// <summary>
    /// The running subscriptions of the two cuts. Disposing one stops its follow-up, including the
    /// request for the next phase.
    /// </summary>
    public IDisposable? FirstDisposable { get; private set; }
    public IDisposable? SecondDisposable { get; private set; }

    public override void Setup() { }

    /// <summary>Prepares the animation. A single item has one of its own; otherwise there are ten places, which needn't all be used.</summary>
    public void SetAnime(IReadOnlyList<GachaResultItemDto> results)
    {
        _results = results;
        // With no results nothing is requested, so the sequence doesn't start.
        if (results.Count == 0) return;
        var isSingle = results.Count == 1;
        _cut = isSingle ? Single : Ten;
        _items = isSingle ? _item1 : _item10;
        var falling = isSingle ? _fallItem1 : _fallItem10;
        Centre([.. falling.Select(item => item.Node)]);
        Centre([.. _items.Select(item => item.Node)]);
        for (var i = 0; i < _items.Length; i++)
        {
            // Lantern and item at the same index stand for the same result, so both arrays need
            // the same order, and the lanterns must be at least as many as the items. Places past
            // the last result are switched off and not set up.
            _items[i].Node.Active = falling[i].Node.Active = i < results.Count;
            if (i >= results.Count) continue;
            falling[i].Setup(results[i]);
            _items[i].Setup(results[i]);
        }
        // Comes last, because a subscriber may start the first cut at once and the places must be
        // ready by then.
        _onRequestState.OnNext(ResultAnimeState.FirstCutAnime);
    }

    /// <summary>Centres the items if there are fewer than ten.</summary>
    void Centre(List<Node> places)
    {
        // Places with the same Y form a row, in the order of the array. The rows are collected
        // before anything moves, since moving changes the Y they are grouped by.
        var rows = places.GroupBy(place => place.Box!.Anchored.Y).Select(row => (row.Key, Places: row.ToList())).ToList();
        var used = rows.FindAll(row => places.IndexOf(row.Places[0]) < _results.Count);
        foreach (var (y, row) in used)
        {
            // With two rows of five and 7 results, the second row lacks 5 + 5 - 7 = 3, so it moves
            // by 1.5 gaps. With 3 results the first row lacks 2 and moves by one gap, and also
            // half the way towards the unused second row. Shifts are added to the present
            // position.
            var missing = Math.Max(0, row.Count + places.IndexOf(row[0]) - _results.Count);
            // The second place is read only if one is missing, so a row with a single used place,
            // as for a single draw, works too.
            var gap = missing == 0 ? 0 : row[1].Box!.Anchored.X - row[0].Box!.Anchored.X;
            foreach (var place in row) place.Box!.Anchored = new(place.Box.Anchored.X + missing * gap / 2, y + (rows[^1].Key - used[^1].Key) / 2);
        }
    }

    public void PlayFirstCutAnimation() =>
        FirstDisposable = _animation.PlayAsObservable(_cut.First).Subscribe(_ => _onRequestState.OnNext(ResultAnimeState.SecondCutAnime)).AddTo(this);

    /// <summary>
    /// The list is requested 1.5 seconds after the cut has ended, which leaves the lanterns in view
    /// for a moment.
    /// </summary>
    public void PlaySecondCutAnimation() =>
        SecondDisposable = _animation.PlayAsObservable(_cut.Second).Delay(TimeSpan.FromSeconds(SecondsBeforeList), Time.Real).Subscribe(_ =>
        {
            _onRequestState.OnNext(ResultAnimeState.ListAnime);
            AllRarityUp();
            ShowTapAnime();
        }).AddTo(this);

    public void ShowSkipCut2Anime()
    {
        // Jumps to the last frame, so that the lanterns lie where the full cut would have left
        // them. Unlike the normal end, this doesn't request the list.
        if (_animation[_cut.Second] is { } cut) cut.Time = cut.Length;
        AllRarityUp();
        ShowTapAnime();
    }

    public void Cut2AnimeEnd() => _animation.Play(_cut.End);

    public void AllRarityUp()
    {
        if (_hasRarityRisen) return;
        _hasRarityRisen = true;
        foreach (var item in Shown) item.RarityUpStart();
    }

    /// <summary>
    /// Just the places that hold a result. The others were never set up and have no item to work
    /// with.
    /// </summary>
    IEnumerable<ResultItemView> Shown => _items.Take(_results.Count);

    public void ShowTapAnime()
    {
        _tapAnimation.Node.Active = true;
        _tapAnimation.PlayAsObservable(TapShowAnimationKey).Subscribe(_ => _tapAnimation.Play(TapLoopAnimationKey)).AddTo(this);
    }

    public void HideTapAnime()
    {
        _tapAnimation.Stop();
        _tapAnimation.Node.Active = false;
    }

    /// <summary>Plays the white-out. Called by the clip shortly before the end of the draw's first animation.</summary>
    public void ShowWhiteOutAnime60()
    {
        _whiteOutAnime.Node.Active = true;
        _whiteOut?.Dispose();
        _whiteOut = _whiteOutAnime.PlayAsObservable(WhiteOutAnimationKey).Subscribe().AddTo(this);
    }

    public void ClearWhiteAnime()
    {
        _whiteOut?.Dispose();
        _whiteOutAnime.Node.Active = false;
    }

    /// <summary>Called by the clip when a lantern has come down. The sound depends on the rarity that the lantern shows.</summary>
    public void LandingSE(int index)
    {
        // An index without a result is silent. A lantern with GroupId 2 that will rise to rarity 3
        // sounds like star02, so the sound doesn't give the change away.
        if (_results.ElementAtOrDefault(index) is { } item)
            Ostra.UI.AnimationSoundEffectEvent.PlayOnFreeChannel($"{SoundCatalogue.Se.Root}se_gacha_firelanding_star0{item.ShownRarity()}");
    }

    public void StopAllGachaSE()
    {
        foreach (var group in (string[])[.. Ostra.UI.AnimationSoundEffectEvent.Channels, SoundCatalogue.Group.Voice.Voice1,
            SoundCatalogue.Group.Voice.Voice2])
            AudioMixerOperator.Instance.Stop(group);
    }

    public void ShowList(bool visible) => _canvas.Alpha = visible ? 1 : 0;
    public void ShowThumbnail(int index) => Reveal(index, "Thumb");
    public void ShowChangeThumbnail(int index) => Reveal(index, "Change");

    void Reveal(int index, string state)
    {
        if (_items.ElementAtOrDefault(index) is not { } item) return;
        // Uses the item's true rarity, not the one its lantern showed at first.
        item.SetRarityEffect();
        item.PlayAnime(state);
        item.ShowIconAnime();
    }

    public void PlayShowUIAnimation() => _uiAnime.Active = true;

    public void SetDetailButton()
    {
        foreach (var item in Shown) item.SetDetailButton();
    }
}
