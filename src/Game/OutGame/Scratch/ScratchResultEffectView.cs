/*
 * Plays the reveal of a scratch card whose result is already known. Setup must come first: it
 * picks the closing clip, deals pictures that fit the result and wires the taps. PlayAsync then
 * opens the windows one after another, marks the winning ones and starts the clip. The state of
 * _skip tells a tap which stage is running, and Finish ends it all by emitting OnClose once. Each
 * ScratchWindowView keeps the layers of its own window.
 */
namespace Ostra.OutGame.Scratch;

/// <summary>
/// Animates the scratching of a card, window by window. Three equal pictures win. A tap skips the running animation, and the next one goes on.
/// </summary>
public sealed class ScratchResultEffectView : Component
{
    const int WinningCount = 3;

    List<ScratchWindowView> _windows = [];
    /// <summary>The pictures under the windows. The first is the winning one.</summary>
    List<Image> _symbols = [];
    Node _coin = null!;
    CommonButton _tapArea = null!, _allSkipButton = null!;
    Image _prizeGradeImage = null!;
    ScratchPrizeThumb _prizeThumbnail = null!;
    Text _prizeName = null!;
    [States("Lose", "A_D", "E_H")]
    ClipPlayer _simpleAnimation = null!;
    float _windowTime = .25f;
    readonly Subject<Unit> _closed = new();
    /// <summary>
    /// Cancelled by a tap or when all windows are open, so a cancelled source means that the window
    /// stage is over.
    /// </summary>
    CancellationTokenSource? _skip;
    string _state = "";

    public Observable<Unit> OnClose => _closed;

    public void Setup(ScratchResultDto result, ScratchPrizeDto? prize)
    {
        // Relies on the order of PrizeGrade, where A to D must come before E. None is matched
        // first, so that the comparison can't claim it.
        _state = result.PrizeGrade switch { PrizeGrade.None => "Lose", <= PrizeGrade.D => "A_D", _ => "E_H" };
        _prizeGradeImage.Sprite = ResourceLoader.LoadScratchLotteryGrade(result.PrizeGrade == PrizeGrade.None
            ? "lose" : $"{result.PrizeGrade}".ToLowerInvariant());
        _prizeThumbnail.Node.Active = prize is not null;
        _prizeName.Node.Active = prize is not null;
        if (prize is not null)
        {
            _prizeThumbnail.Setup(prize);
            _prizeName.Value = prize.Name;
        }
        var cards = ShufflePictures(prize is not null);
        // A lost card also holds the first picture twice, so the picture alone doesn't make a
        // window a winning one.
        foreach (var (i, window) in _windows.Index())
            window.Cover(_symbols[cards[i]].Sprite, isWinning: prize is not null && cards[i] == 0);
        _tapArea.Setup("", CommonConstants.GetInt("gacha_tap_interval"));
        // Taps go through three stages: the first opens all remaining windows, one during the
        // closing clip jumps to its end, and one after that closes the card.
        _tapArea.WhenTapped(() =>
        {
            if (_skip is { IsCancellationRequested: false }) _skip.Cancel();
            else if (_simpleAnimation[_state] is { Progress: < 1 } prize) prize.Progress = 1;
            else Finish();
        });
        _allSkipButton.OnClickOnce.Subscribe(_ => Finish()).AddTo(this);
    }

    /// <summary>Returns the picture under each window, in random order. Without a prize, none appears three times.</summary>
    int[] ShufflePictures(bool isWon)
    {
        List<int> cards = [.. Enumerable.Repeat(0, isWon ? WinningCount : WinningCount - 1)];
        // The other pictures are dealt in turn, starting again at 1. With 9 windows and 5 pictures
        // a win is 0, 0, 0, 1, 2, 3, 4, 1, 2 and a loss 0, 0, 1, 2, 3, 4, 1, 2, 3. There must be
        // enough pictures to fill the rest in two rounds, or one of them would appear three times.
        for (var symbol = 1; cards.Count < _windows.Count; symbol = symbol % (_symbols.Count - 1) + 1) cards.Add(symbol);
        int[] dealt = [.. cards];
        Random.Shared.Shuffle(dealt);
        return dealt;
    }

    public async Task PlayAsync()
    {
        // Linked to the node's life, so the waits end on a tap and also when the node goes. Only
        // the tap is caught below; in the other case the method ends without touching the views
        // again.
        _skip = CancellationTokenSource.CreateLinkedTokenSource(Node.Life);
        try
        {
            foreach (var window in _windows)
            {
                _coin.Place.Position = window.Place.Position;
                window.ShowScratched();
                await Wait.Seconds(_windowTime, _skip.Token);
                window.Open();
            }
        }
        catch (OperationCanceledException) when (!Node.Life.IsCancellationRequested)
        {
            // The player has skipped the animation.
        }
        // Cancels also when nothing was skipped, so that the next tap acts on the clip instead of
        // on the windows.
        _skip.Cancel();
        foreach (var window in _windows) window.Open();
        _coin.Active = false;
        // Comes after all windows are open, so that the rays don't give the result away early.
        foreach (var window in _windows) window.Shine();
        _simpleAnimation.Play(_state);
    }

    void Finish()
    {
        // Both ways to close lead here, so both buttons are hidden before the end is announced.
        _allSkipButton.Node.Active = false;
        _tapArea.Node.Active = false;
        _closed.OnNext(Unit.Default);
        _closed.OnCompleted();
    }
}

/// <summary>One window of a card: covered, half free, open.</summary>
public sealed class ScratchWindowView : Component
{
    Image _picture = null!;
    Node _coat = null!, _wornCoat = null!, _rays = null!;
    DissolveScript _cover = null!;
    Particles? _crumbs;
    bool _isWinning, _isOpen;

    public void Cover(Sprite? picture, bool isWinning)
    {
        _picture.Sprite = picture;
        _isWinning = isWinning;
        // It would shine through the coat while the card fades in.
        _picture.Node.Active = false;
        _coat.Active = true;
        _wornCoat.Active = false;
        _rays.Active = false;
    }

    public void ShowScratched()
    {
        _coat.Active = false;
        _wornCoat.Active = true;
        _picture.Node.Active = true;
        if (_crumbs is not null) _crumbs.Node.Active = true;
    }

    /// <summary>
    /// May be called again on an open window, as PlayAsync does for all of them at the end: _isOpen
    /// keeps the dissolve from starting twice.
    /// </summary>
    public void Open()
    {
        if (!_isOpen) _cover.LaunchDissolve();
        _picture.Node.Active = _isOpen = true;
    }

    public void Shine() => _rays.Active = _isWinning;
}
