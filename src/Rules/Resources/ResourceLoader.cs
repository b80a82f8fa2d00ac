using Shared.Utility.Resource.Provider;

namespace Ostra;

/// <summary>
/// Loads assets by id, number or name, so that no screen has to build a path itself. Returns
/// null for missing assets. Most assets are bound to the active scene and unloaded with it.
/// </summary>
public static partial class ResourceLoader
{
    static IResourceProvider? Provider => AppServices.ResourceProvider;

    /// <summary>Bound to the active scene.</summary>
    static T? LoadForScene<T>(string path) where T : class => Provider?.LoadOnScene<T>(path, Scenes.Active.Name);
    static Sprite? LoadForScene(string path) => LoadForScene<Sprite>(path);
    static Template? LoadTemplateForScene(string path) => LoadForScene<Template>(path);

    /// <summary>Stays loaded when the scene changes.</summary>
    static Sprite? LoadForGame(string path) => Provider?.Load<Sprite>(path);

    /// <summary>Returns the sprite with this name on a sheet.</summary>
    static Sprite? LoadFromSheet(string sheet, string name) => Array.Find(LoadSheet(sheet), sprite => sprite.Name == name);
    static Sprite[] LoadSheet(string path) => Provider?.LoadAll<Sprite>(path) ?? [];
    static Sprite[] LoadSheetForScene(string path) => Provider?.LoadAllOnScene<Sprite>(path, Scenes.Active.Name) ?? [];

    // By a path of the caller

    /// <summary>Adds "Sprite/" to the path, as the master data leaves it out.</summary>
    public static Sprite? LoadSpriteByPath(string path) => LoadForScene("Sprite/" + path);
    public static Sprite? LoadSpriteInFolder(string folder, string name) => LoadForScene($"Sprite/{folder}/{name}");
    /// <param name="folder">The path including the final slash.</param>
    public static Sprite? LoadSpriteJoined(string folder, string name) => LoadForScene(folder + name);
    public static Sprite? LoadAtlasSprite(string atlas, string name) => LoadFromSheet(atlas, name);
    public static Template? LoadTemplate(string path) => LoadTemplateForScene(path);
    public static Template? LoadPopupTemplate(string name) => LoadTemplateForScene("Prefab/Popup/" + name);
    public static T? LoadVideoClip<T>(string path) where T : class => LoadForScene<T>(path);

    // Positions of pictures that were adjusted by hand

    static readonly Dictionary<string, string> ViewSettingFolders = new()
    {
        ["CutInViewSetting"] = "CutinViewSettings",
        ["CharaDetailPopupViewSetting"] = "CharaDetailPopupSettings",
    };

    public static string ViewSettingPath<T>(string name) where T : BaseViewSetting =>
        $"ViewSettings/{ViewSettingFolders.GetValueOrDefault(typeof(T).Name, typeof(T).Name + "s")}/{name}";

    /// <summary>Returns null if there is no such file: most pictures need no adjustment.</summary>
    public static T? LoadViewSetting<T>(string name) where T : BaseViewSetting
    {
        var path = ViewSettingPath<T>(name);
        return Assets.Has(path) ? LoadForScene<T>(path) : null;
    }
}
