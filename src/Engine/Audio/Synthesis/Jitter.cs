namespace Engine.Synthesis;

/// <summary>Chance that falls the same way every time, from -1 to 1.</summary>
sealed class Jitter(int seed)
{
    uint _state = (uint)seed * 2654435761 + 362437;

    public float Next() => (int)(_state = _state * 1664525 + 1013904223) * (1f / int.MaxValue);
}
