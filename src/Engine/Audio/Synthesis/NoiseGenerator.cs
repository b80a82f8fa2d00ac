namespace Engine.Synthesis;

/// <summary>Random numbers from -1 to 1 that are the same in every run.</summary>
sealed class NoiseGenerator(int seed)
{
    uint _state = (uint)seed * 2654435761 + 362437;

    public float Next()
    {
        _state = _state * 1664525 + 1013904223;
        return (int)_state * (1f / int.MaxValue);
    }
}
