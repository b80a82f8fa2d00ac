namespace Engine;

public enum HapticKind { Heavy, Medium, Rigid, Small }

/// <summary>Taps that a hand can feel, while the player holds something that can shake: the host knows, and lets it.</summary>
public static class Haptics
{
    /// <summary>Something that can shake is there now. It comes and goes with its cable.</summary>
    public static ReactiveProperty<bool> IsAvailable { get; } = new(false);

    public static event Action<HapticKind>? Felt;

    public static void Play(HapticKind kind) => Felt?.Invoke(kind);
}
