namespace Ostra.Desktop;

public sealed class FolderInUseException(string folder) : IOException($"{folder} is in use by another instance of the game");

/// <summary>Finds the folder of the player's data, and locks it so that only one instance of the game uses it at a time.</summary>
public static class DataFolder
{
    public const string Variable = "FERNQUILL_DATA";
    const string Name = "Fernquill", LockFile = "in-use.lock";
    static readonly EnumerationOptions AllEntries = new() { AttributesToSkip = 0, IgnoreInaccessible = true };

    /// <summary>Whether the environment variable is set.</summary>
    public static bool IsSpecified => Environment.GetEnvironmentVariable(Variable) is { Length: > 0 };

    /// <summary>
    /// Returns the folder that FERNQUILL_DATA names, or a subfolder if that contains other files but no saved game. If the variable
    /// isn't set, returns one in the system's folder for application data. Doesn't check that it can be used: <see cref="Take"/> does.
    /// </summary>
    public static string Find() => IsSpecified ? OwnPlaceIn(Environment.GetEnvironmentVariable(Variable)!)
        : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), Name);

    /// <summary>Returns the folder itself if it is new or empty, or already contains a saved game. Otherwise, the game has a subfolder of its own.</summary>
    static string OwnPlaceIn(string folder)
    {
        string[] marks = [LockFile, "Master.db", "town/backend.state"];
        if (!Directory.Exists(folder)) return folder;
        if (marks.Any(mark => Path.Exists(Path.Combine(folder, mark)))) return folder;
        var isEmpty = !Directory.EnumerateFileSystemEntries(folder, "*", AllEntries).Any();
        return isEmpty ? folder : Path.Combine(folder, Name);
    }

    /// <summary>
    /// Locks the folder for this instance of the game, as two would overwrite each other's changes. On
    /// Linux and macOS, other users get no access to it, unless the player chose an existing folder.
    /// </summary>
    /// <returns>The lock. It is released when it is disposed, or when the process ends in any way.</returns>
    /// <exception cref="FolderInUseException">Another instance is using the folder.</exception>
    public static IDisposable Take()
    {
        var folder = Files.DataFolder;
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
        else
        {
            const UnixFileMode own = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
            // The player may have chosen an existing folder that others are meant to access.
            if (Directory.Exists(folder) && !IsSpecified)
            {
                try
                {
                    File.SetUnixFileMode(folder, own);
                }
                catch (Exception refused) when (refused is IOException or UnauthorizedAccessException)
                {
                    // The folder belongs to another user, or is on a drive without permissions. It may be writable all the same.
                }
            }
            Directory.CreateDirectory(folder, own);
        }
        try
        {
            return new FileStream(Files.Path(LockFile), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException held) when (Files.IsLocked(held))
        {
            throw new FolderInUseException(folder);
        }
    }
}
