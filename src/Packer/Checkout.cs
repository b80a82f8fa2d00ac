namespace Packer;

/// <summary>The copy of the project that the program was built in.</summary>
public static class Checkout
{
    /// <summary>Null if the program runs outside of the project.</summary>
    public static string? Folder { get; } = Find();

    public static string Content => Path.Combine(Folder!, "content");

    static string? Find()
    {
        var folder = AppContext.BaseDirectory;
        while (folder is not null && !File.Exists(Path.Combine(folder, "Fernquill.slnx"))) folder = Path.GetDirectoryName(folder);
        return folder;
    }
}
