namespace Engine;

/// <summary>What the engine needs from the operating system. Tests run without a host; these requests then do nothing.</summary>
public interface IHost
{
    /// <summary>Opens a web or mail address, a file or a folder with the system's program for it; false when there is none.</summary>
    /// <param name="address">The full path if it is a file or a folder.</param>
    bool Open(string address);

    void CopyText(string text);

    /// <summary>Copies a picture to the clipboard. Returns false if the clipboard takes no pictures.</summary>
    bool CopyPicture(byte[] png) => false;

    /// <summary>The player's own folder for pictures; empty if the system has none.</summary>
    string PictureFolder => "";

    /// <summary>Tells the player something while the game is out of sight.</summary>
    void Notify(string title, string text);
}
