/*
 * Requests a download on any version difference, even to a lower one.
 */
using Drovlet;

namespace Ostra.Data;

public sealed class MasterBundleVersionCheck : IVersionCheck
{
    public bool NeedsDownload() => ResourceVersions.Local() != ResourceVersions.Expected();
}
