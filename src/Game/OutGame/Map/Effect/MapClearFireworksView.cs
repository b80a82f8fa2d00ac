/*
 * Launches fireworks from a fixed pool at regular intervals, each at a random position within the
 * area of its side, until Stop is called.
 */
namespace Ostra.OutGame.Map.Effect;

/// <summary>Fireworks, in turn on the left and on the right.</summary>
public sealed class MapClearFireworksView : Component
{
    Particles[] _fireworks = [];
    Place _leftFireworksLeftBottom = null!, _leftFireworksRightTop = null!, _rightFireworksLeftBottom = null!;
    Place _rightFireworksRightTop = null!;
    float _launchInterval = .3f;
    int _nextIndex;
    bool _isLeftSide = true;
    IDisposable? _launchTimer;

    public void Play()
    {
        // Ends a running timer first, so calling Play again doesn't double the launch rate.
        _launchTimer?.Dispose();
        foreach (var firework in _fireworks) firework.Node.Active = true;
        LaunchOne();
        _launchTimer = Observable.Interval(TimeSpan.FromSeconds(_launchInterval)).Subscribe(_ => LaunchOne()).AddTo(this);
    }

    public void Stop()
    {
        _launchTimer?.Dispose();
        _launchTimer = null;
        foreach (var firework in _fireworks) firework.Node.Active = false;
    }

    void LaunchOne()
    {
        // With an empty pool, the index and the modulo below would throw.
        if (_fireworks.Length == 0) return;
        var firework = _fireworks[_nextIndex];
        var (from, to) = _isLeftSide ? (_leftFireworksLeftBottom.Position, _leftFireworksRightTop.Position)
            : (_rightFireworksLeftBottom.Position, _rightFireworksRightTop.Position);
        firework.Place.Position = new(Dice.Effects.Range(from.X, to.X), Dice.Effects.Range(from.Y, to.Y), 0);
        firework.Play();
        // Index and side advance separately: with three fireworks each one changes sides every
        // round, with four each keeps its side.
        _nextIndex = (_nextIndex + 1) % _fireworks.Length;
        _isLeftSide = !_isLeftSide;
    }
}
