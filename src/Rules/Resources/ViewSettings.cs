using System.Numerics;
using System.Text.Json;

namespace Ostra;

/// <summary>Positions and sizes that were adjusted by hand. Each object is read from its own file.</summary>
public interface IViewSetting;

/// <summary>The settings of one courier. If there is no file, the screen uses its own positions.</summary>
public abstract class BaseViewSetting : IViewSetting
{
    static readonly JsonSerializerOptions Options = new() { IncludeFields = true };

    public string CharacterResourceId { get; set; } = "ch_000_000";

    /// <summary>Whether all values are the defaults.</summary>
    public virtual bool IsDefault() => false;

    protected static bool AreSame(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-10f;

    /// <summary>Makes it possible to load settings as assets. Call it once, at startup.</summary>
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

/// <summary>The distance between a courier's picture and its shadow, for each kind of screen.</summary>
public sealed class CommonViewSettings : IViewSetting
{
    const string File = "ViewSettings/CommonViewSettings";

    /// <summary>Returns null if there is no such file.</summary>
    public static CommonViewSettings? Find() => Assets.Has(File) ? Assets.Load<CommonViewSettings>(File) : null;

    public Vector3 GachaResultRealCharaShadowPositionDiff { get; set; } = new(0, 50, 0);
    public Vector3 UserProfileRealCharaShadowPositionDiff { get; set; }
    public Vector3 EventMovieRewardRealCharaShadowPositionDiff { get; set; }
    public Vector3 ShopAppealRealCharaShadowPositionDiff { get; set; }
}
