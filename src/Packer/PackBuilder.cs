namespace Packer;

/// <summary>
/// Builds one pack from the content. It runs again when one of its files changes,
/// so it must not read anything else, unless that is part of <see cref="Version"/>.
/// The system's fonts are an exception: updating them doesn't rebuild the pack.
/// </summary>
public abstract class PackBuilder
{
    public abstract string Name { get; }

    public abstract bool Uses(ContentFile file);

    public virtual string Version => "";

    /// <summary>
    /// Returns the pack's assets by their paths. Errors are added to <paramref name="faults"/> as "file(line): what", and the asset is left out.
    /// </summary>
    public abstract Dictionary<string, byte[]> Build(ContentFile[] files, ICollection<string> faults);
}
