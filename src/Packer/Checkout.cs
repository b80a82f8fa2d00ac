namespace Packer;

/// <summary>The copy of the project that the program was built in.</summary>
public static class Checkout
{
    /// <summary>None once the program is installed elsewhere.</summary>
    public static string? Folder { get; } = Find();

    public static string Content => Path.Combine(Folder!, "content");

    static string? Find()
    {
        var folder = AppContext.BaseDirectory;
        while (folder is not null && !File.Exists(Path.Combine(folder, "Fernquill.slnx"))) folder = Path.GetDirectoryName(folder);
        return folder;
    }
}
