namespace Ostra.InGame;

/// <summary>A value that views can observe. Its stream is only created on first use, because most pieces of simulated battles are never observed.</summary>
struct Watched<T>(T value)
{
    T _value = value;
    ReactiveProperty<T>? _stream;

    public T Value
    {
        readonly get => _value;
        set
        {
            _value = value;
            if (_stream is not null) _stream.Value = value;
        }
    }

    /// <summary>Notifies observers even if the value is the same as before.</summary>
    public void Announce(T value)
    {
        _value = value;
        _stream?.OnNext(value);
    }

    public ReadOnlyReactiveProperty<T> Stream => _stream ??= new(_value);
}
