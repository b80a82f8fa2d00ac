using Shared.ScreenShot;
using Shared.Utility;

namespace Ostra;

partial class ResourceLoader
{
    const string HideoutObjects = "Prefab/Chara/SD_HideOutSetting/";

    /// <summary>The icon for a kind of action: with other couriers, on furniture, on the floor, or anywhere.</summary>
    public static Sprite? LoadHideoutPlacementIcon(HideoutActionType placement) => LoadForScene("Sprite/HideOut/Icon/icon_" + placement switch
    {
        HideoutActionType.Set => "set",
        HideoutActionType.OnFurniture => "special",
        HideoutActionType.OnGround => "super",
        HideoutActionType.Always => "always",
        _ => throw new ArgumentOutOfRangeException(nameof(placement), placement, null),
    });

    public static Sprite? LoadHideoutBackgroundSprite(int backgroundId)
    {
        var (series, number) = HideoutAPI.GetBackgroundSeries(backgroundId);
        return LoadForScene($"Sprite/HideOut/Bg/hideout_bg_{series:D3}_{number:D2}");
    }

    /// <summary>The moving parts of a room's background.</summary>
    public static Template? LoadHideoutBackgroundLife(int backgroundId)
    {
        var (series, number) = HideoutAPI.GetBackgroundSeries(backgroundId);
        return LoadTemplateForScene($"Prefab/HideOut/Bg/hideout_bg_{series:D3}_{number:D2}");
    }

    /// <summary>A courier or a piece of furniture as it stands in the room.</summary>
    public static Template? LoadHideoutSdTemplate(LayoutElementCategory category, int id) => category switch
    {
        LayoutElementCategory.Chara when GetCharacterKey(id) is { Length: > 0 } key => LoadTemplateForScene($"{HideoutObjects}hideOut_{key}_sd"),
        LayoutElementCategory.AnotherCostume when CharacterLook.Costume(id) is { } costume =>
            LoadTemplateForScene($"{HideoutObjects}hideOut_{CostumeKey(costume.CharacterUniqId, costume)}_sd"),
        LayoutElementCategory.Furniture when HideoutAPI.GetFurnitureSeries(id) is { SeriesId: not 0, ResourceId: not 0 } furniture =>
            LoadTemplateForScene($"Prefab/HideOut/Furniture/furniture_{furniture.SeriesId:D3}_{furniture.ResourceId:D2}"),
        _ => null,
    };

    /// <summary>The courier of a profile, in the clothes that it wears there.</summary>
    public static Template? LoadHideoutSdTemplate(ThumbnailKey look)
    {
        if (look.SkinId > 0 && GetCharacterKey(look.CharacterId) is { Length: > 0 } key)
            return LoadTemplateForScene($"{HideoutObjects}hideOut_{key}_a{look.SkinId}_sd");
        return LoadHideoutSdTemplate(LayoutElementCategory.Chara, look.CharacterId);
    }

    public static Template? LoadHideoutCharacterTemplate(string? name) => LoadTemplateForScene("Prefab/Chara/SD_HideOut/" + name);

    public static Sprite? LoadHideoutPresentImage(int presentId) => LoadForScene($"Sprite/HideOut/Present/present_{presentId:D4}");
    public static Sprite? LoadHelpImage(int helpId) => LoadForScene($"Sprite/Help/help_{helpId:D4}");
    public static Sprite? LoadActionThumbnail(int actionId) => LoadForScene($"Sprite/Chara/ActionThumb/action_{actionId:D4}_thumb");
    public static string GetHideoutContactVoicePath(ICharacterEntity character, int contact) =>
        $"Audio/Voice/Hideout/{GetCharacterKey(character)}_contact{contact:D2}";

    // The game itself takes a picture of each room and keeps it on the device.

    /// <summary>A singleton, so that tests start with an empty cache.</summary>
    sealed class Rooms : Singleton<Rooms>
    {
        public TextureCacheController Pictures { get; } = new();
    }

    static string HideoutPictures => Files.Path("hideout");
    public static string GetHideoutLocationPicturePath(int locationId) =>
        Path.Combine(HideoutPictures, $"hideout_location_{locationId}.png");

    /// <summary>Call this when another player's data replaces the current data: their rooms look different.</summary>
    public static void DeleteHideoutLocationPictures()
    {
        if (Directory.Exists(HideoutPictures)) Directory.Delete(HideoutPictures, recursive: true);
    }

    /// <summary>Returns null if the room has no picture, or if loading is cancelled.</summary>
    public static async Task<Texture?> LoadHideoutLocationPictureAsync(int locationId, CancellationToken cancellation)
    {
        var path = GetHideoutLocationPicturePath(locationId);
        var cache = Rooms.Instance.Pictures;
        if (cache.FetchCache(path) is { } known) return known;
        try
        {
            if (await LocalTexture.Load(path, cancellation) is not { } picture) return null;
            cache.RegisterCacheOnActiveScene(path, picture);
            // Another load may have been faster.
            return cache.FetchCache(path);
        }
        catch (OperationCanceledException)
        {
            return null;
        }
    }

    /// <summary>Replaces the cached picture of the room, so that the new one is shown at once.</summary>
    public static void OverrideHideoutLocationPicture(int locationId, Texture picture) =>
        Rooms.Instance.Pictures.OverrideCache(GetHideoutLocationPicturePath(locationId), Scenes.Active.Name, picture);
}
