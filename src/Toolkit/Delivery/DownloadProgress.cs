namespace Drovlet;

/// <summary>The number of completed steps, and of all: one for each bundle, and one each for a source's manifest and catalogue.</summary>
public readonly record struct DownloadProgress(uint Done, uint Total);
