namespace Ostra.InGame;

/// <summary>
/// A value that views may watch. The stream is made when somebody first asks for it: most pieces of a simulated battle
/// are never looked at.
/// </summary>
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

    /// <summary>Tells the value even when it is the same as before.</summary>
    public void Announce(T value)
    {
        _value = value;
        _stream?.OnNext(value);
    }

    public ReadOnlyReactiveProperty<T> Stream => _stream ??= new(_value);
}
