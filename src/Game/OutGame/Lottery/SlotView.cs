using Shared.Audio;
using SharedOutGame.Lottery;

namespace Ostra.OutGame.Lottery;

/// <summary>The slot machine of the draw: a reel with the couriers and four with digits. Reels that don't count for the prize stay covered.</summary>
public sealed class SlotView : Component
{
    List<ReelView> _reelViews = [];

    public void Setup(LotteryEventInfo lotteryEvent, WinningConditionInfo condition)
    {
        var digits = ResourceLoader.LoadLotteryNumberSprites();
        foreach (var (i, reel) in _reelViews.Index())
            if (i == 0) reel.Setup(LotteryViewResources.SetImages(lotteryEvent), condition.CountsSet());
            else reel.Setup(digits, condition.CountsDigit(i - 1));
    }

    /// <summary>Spins the reels, which stop from left to right.</summary>
    public async Task RotationSlot(int set, int number, CancellationToken token)
    {
        var audio = AudioMixerOperator.Instance;
        var sound = audio.Play(SoundCatalogue.Group.Se.Root, SoundCatalogue.Se.Root + LotteryViewResources.SpinSound, isLoop: true,
            bindOnScene: true);
        try
        {
            await Task.WhenAll(_reelViews.Select((reel, i) => reel.SpinReelAsync(Places(set, number)[i], i, token)));
        }
        finally
        {
            audio.Stop(sound);
        }
    }

    public void FixedSlot(int set, int number)
    {
        foreach (var (i, reel) in _reelViews.Index()) reel.FixedReel(Places(set, number)[i]);
    }

    /// <summary>Returns the symbol for each reel. Sets are counted from 1.</summary>
    static int[] Places(int set, int number) => [set - 1, number / 1000, number / 100 % 10, number / 10 % 10, number % 10];
}

/// <summary>One reel. Its pictures run downwards and stop exactly at the one that was drawn.</summary>
public sealed class ReelView : Component
{
    List<Node> _cells = [];
    List<Image> _pictures = [];
    Node _deActivateView = null!, _activateView = null!;
    float _cellHeight = 96, _reelSpeed = 13, _reelTime = .7f, _slowDownTime = .75f, _timeBetween = .3f;
    IReadOnlyList<Sprite?> _symbols = [];
    /// <summary>How far the reel has turned, in pictures.</summary>
    float _turned;

    public void Setup(IReadOnlyList<Sprite?> symbols, bool isActive)
    {
        _symbols = symbols;
        _deActivateView.Active = !isActive;
        _activateView.Active = isActive;
        Turn(Random.Shared.Next(Math.Max(1, symbols.Count)));
    }

    /// <param name="place">The index of the reel. Each runs a little longer than the one before.</param>
    public async Task SpinReelAsync(int symbol, int place, CancellationToken token)
    {
        if (!_activateView.Active) return;
        for (var left = _reelTime + place * _timeBetween; left > 0; left -= Time.Delta)
        {
            Turn(_turned + _reelSpeed * Time.Delta);
            await Wait.Frame(token);
        }
        // While slowing down evenly, the reel covers half the distance that it would cover at full speed. Extend this up to the drawn symbol.
        var from = _turned;
        var distance = _reelSpeed * _slowDownTime / 2;
        var end = MathF.Ceiling(from + distance);
        while ((int)end % _symbols.Count != symbol) end++;
        var duration = 2 * (end - from) / _reelSpeed;
        for (var time = 0f; time < duration; time += Time.Delta)
        {
            var left = 1 - time / duration;
            Turn(end - (end - from) * left * left);
            await Wait.Frame(token);
        }
        Turn(symbol);
        LotteryViewResources.Play(LotteryViewResources.ReelStopSound);
    }

    public void FixedReel(int symbol)
    {
        if (_activateView.Active) Turn(symbol);
    }

    void Turn(float turned)
    {
        _turned = turned;
        var first = (int)turned;
        var part = turned - MathF.Floor(turned);
        for (var i = 0; i < _cells.Count; i++)
        {
            // The first cell is the lowest one, which moves out of the reel's window.
            _cells[i].Place.LocalPosition = new(0, (i - 1 - part) * _cellHeight, 0);
            _pictures[i].Sprite = _symbols.Count == 0 ? null : _symbols[(first + i - 1 + _symbols.Count) % _symbols.Count];
        }
    }
}
