namespace Ostra.Desktop;

public sealed class FolderInUseException(string folder) : IOException($"{folder} is in use by another run");

/// <summary>Where the player's data lie, and that one run at a time has them.</summary>
public static class DataFolder
{
    public const string Variable = "FERNQUILL_DATA";
    const string Name = "Fernquill", Lock = "in-use.lock";

    /// <summary>Whoever started the program has said where the data belong.</summary>
    public static bool IsTold => Environment.GetEnvironmentVariable(Variable) is { Length: > 0 };

    /// <summary>From FERNQUILL_DATA, else the system's place for such data.</summary>
    public static string Find() => IsTold ? OwnPlaceIn(Environment.GetEnvironmentVariable(Variable)!)
        : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), Name);

    /// <summary>Among other things the game has a folder of its own, unless it lies between them since before it had.</summary>
    static string OwnPlaceIn(string folder)
    {
        string[] marks = [Lock, "Master.db", "town/backend.state"];
        return !Directory.Exists(folder) || marks.Any(mark => Path.Exists(Path.Combine(folder, mark)))
            || !Directory.EnumerateFileSystemEntries(folder).Any() ? folder : Path.Combine(folder, Name);
    }

    /// <summary>
    /// Makes this run the only one that uses the folder: two would write over each other's changes. Other users of the machine have no
    /// business in it.
    /// </summary>
    /// <returns>Holds the folder until it is disposed, or the program ends in whatever way.</returns>
    /// <exception cref="FolderInUseException">Another run has it.</exception>
    public static IDisposable Take()
    {
        var folder = Files.Data;
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
        else
        {
            const UnixFileMode own = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
            // One that the player has chosen and made may be meant for others too.
            if (Directory.Exists(folder) && !IsTold) File.SetUnixFileMode(folder, own);
            Directory.CreateDirectory(folder, own);
        }
        try
        {
            return new FileStream(Files.Path(Lock), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException held) when (Files.IsHeld(held))
        {
            throw new FolderInUseException(folder);
        }
    }
}
