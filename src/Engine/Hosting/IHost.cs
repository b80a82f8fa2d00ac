namespace Engine;

/// <summary>What the engine wants from the system around it. Without a host, as in tests, nobody answers.</summary>
public interface IHost
{
    /// <summary>Opens an address with the system's program for it; false when there is none.</summary>
    bool Open(string address);

    void CopyText(string text);

    /// <summary>Tells the player something while the game is out of sight.</summary>
    void Notify(string title, string text);
}
