namespace Engine;

public enum HapticKind { Heavy, Medium, Rigid, Small }

/// <summary>Short vibrations, if the player uses a device that can vibrate. The host plays them.</summary>
public static class Haptics
{
    /// <summary>Whether a device that can vibrate is connected at the moment.</summary>
    public static ReactiveProperty<bool> IsAvailable { get; } = new(false);

    public static event Action<HapticKind>? Played;

    public static void Play(HapticKind kind) => Played?.Invoke(kind);
}
