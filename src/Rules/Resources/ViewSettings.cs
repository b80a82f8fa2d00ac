using System.Numerics;
using System.Text.Json;

namespace Ostra;

/// <summary>Read from a file of its own: places and sizes that were tuned by hand.</summary>
public interface IViewSetting;

/// <summary>One file for each courier that needs one. A screen without one uses its own places.</summary>
public abstract class BaseViewSetting : IViewSetting
{
    static readonly JsonSerializerOptions Options = new() { IncludeFields = true };

    public string CharacterResourceId { get; set; } = "ch_000_000";

    /// <summary>Nobody has tuned anything.</summary>
    public virtual bool IsDefault() => false;

    protected static bool AreSame(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-10f;

    /// <summary>Lets all settings be loaded as assets. Once, at the start.</summary>
    public static void RegisterReader() => Assets.AddReader(
        type => type.IsAssignableTo(typeof(IViewSetting)),
        (type, path, data) =>
        {
            try
            {
                return JsonSerializer.Deserialize(data, type, Options);
            }
            catch (JsonException error)
            {
                throw new InvalidDataException(error.Message, error);
            }
        });
}

/// <summary>How far the shadow of a courier's picture stands from it.</summary>
public sealed class CommonViewSettings : IViewSetting
{
    const string File = "ViewSettings/CommonViewSettings";

    /// <summary>None as long as nobody has moved a shadow.</summary>
    public static CommonViewSettings? Find() => Assets.Has(File) ? Assets.Load<CommonViewSettings>(File) : null;

    public Vector3 GachaResultRealCharaShadowPositionDiff { get; set; } = new(0, 50, 0);
    public Vector3 UserProfileRealCharaShadowPositionDiff { get; set; }
    public Vector3 EventMovieRewardRealCharaShadowPositionDiff { get; set; }
    public Vector3 ShopAppealRealCharaShadowPositionDiff { get; set; }
}
