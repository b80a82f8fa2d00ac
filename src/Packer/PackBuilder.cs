namespace Packer;

/// <summary>
/// Makes one pack out of the content. It is built again when one of its files changes, so it reads nothing else
/// (whatever it does read must be part of <see cref="Version"/>).
/// </summary>
public abstract class PackBuilder
{
    public abstract string Name { get; }

    public abstract bool Uses(ContentFile file);

    public virtual string Version => "";

    /// <summary>
    /// Adds the pack's assets by their paths. Faults go to <paramref name="faults"/> as "file(line): what" and leave out one asset.
    /// </summary>
    public abstract Dictionary<string, byte[]> Build(ContentFile[] files, ICollection<string> faults);
}
