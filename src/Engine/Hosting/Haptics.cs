namespace Engine;

public enum HapticKind { Heavy, Medium, Rigid, Small }

/// <summary>Taps that a hand can feel. Desktops have nothing to shake; the calls stay, for a host that has.</summary>
public static class Haptics
{
    public static event Action<HapticKind>? Felt;

    public static void Play(HapticKind kind) => Felt?.Invoke(kind);
}
