namespace Engine;

/// <summary>What the engine wants from the system around it. Without a host, as in tests, nobody answers.</summary>
public interface IHost
{
    /// <summary>Opens an address with the system's program for it; false when there is none.</summary>
    bool Open(string address);

    void CopyText(string text);

    /// <summary>False where the clipboard takes no pictures.</summary>
    bool CopyPicture(byte[] png) => false;

    /// <summary>The player's own folder for them; empty when the system has none.</summary>
    string PictureFolder => "";

    /// <summary>Tells the player something while the game is out of sight.</summary>
    void Notify(string title, string text);
}
