/*
 * Reports a download that failed for good, and recognises a full disk by the error code of either
 * platform.
 */
namespace Drovlet;

public sealed class DownloadException(string message, Exception? cause = null) : Exception(message, cause)
{
    /// <summary>
    /// The Windows code exceeds int.MaxValue, so the constant needs unchecked to become the
    /// negative HResult.
    /// </summary>
    const int NoSpaceUnix = 28, NoSpaceWindows = unchecked((int)0x80070070);

    internal static bool IsDiskFull(Exception failure) => failure is IOException { HResult: NoSpaceUnix or NoSpaceWindows };

    /// <summary>Screens recognise this failure by its first words.</summary>
    internal static DownloadException DiskFull(string path, Exception? cause = null) => new($"Disk full. Path : {path}", cause);
}
