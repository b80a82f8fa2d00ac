using Shared.Utility.Resource.Provider;

namespace Ostra;

/// <summary>
/// Turns ids, numbers and names into the paths of assets and loads what stands there; no screen builds such a path
/// itself. What is missing is null. Most assets are bound to the scene that asks and go with it.
/// </summary>
public static partial class ResourceLoader
{
    static IResourceProvider? Provider => AppServices.ResourceProvider;

    /// <summary>Bound to the active scene.</summary>
    static T? OnScene<T>(string path) where T : class => Provider?.LoadOnScene<T>(path, Scenes.Active.Name);
    static Sprite? OnScene(string path) => OnScene<Sprite>(path);
    static Template? Object(string path) => OnScene<Template>(path);

    /// <summary>Stays when scenes change.</summary>
    static Sprite? Lasting(string path) => Provider?.Load<Sprite>(path);

    /// <summary>The sprite of that very name on a sheet.</summary>
    static Sprite? FromSheet(string sheet, string name) => Array.Find(Sheet(sheet), sprite => sprite.Name == name);
    static Sprite[] Sheet(string path) => Provider?.LoadAll<Sprite>(path) ?? [];
    static Sprite[] SheetOnScene(string path) => Provider?.LoadAllOnScene<Sprite>(path, Scenes.Active.Name) ?? [];

    // By a path of the caller

    /// <summary>Below "Sprite/", which master data leaves out.</summary>
    public static Sprite? LoadSpriteByPath(string path) => OnScene("Sprite/" + path);
    public static Sprite? LoadSpriteInFolder(string folder, string name) => OnScene($"Sprite/{folder}/{name}");
    /// <param name="folder">With its "/".</param>
    public static Sprite? LoadSpriteJoined(string folder, string name) => OnScene(folder + name);
    public static Sprite? LoadAtlasSprite(string atlas, string name) => FromSheet(atlas, name);
    public static Template? LoadTemplate(string path) => Object(path);
    public static Template? LoadPopupTemplate(string name) => Object("Prefab/Popup/" + name);
    public static T? LoadVideoClip<T>(string path) where T : class => OnScene<T>(path);

    // Where a picture stands in its place, tuned by hand

    static readonly Dictionary<string, string> ViewSettingFolders = new()
    {
        ["CutInViewSetting"] = "CutinViewSettings",
        ["CharaDetailPopupViewSetting"] = "CharaDetailPopupSettings",
    };

    public static string ViewSettingPath<T>(string name) where T : BaseViewSetting =>
        $"ViewSettings/{ViewSettingFolders.GetValueOrDefault(typeof(T).Name, typeof(T).Name + "s")}/{name}";

    /// <summary>Most pictures stand well as they are.</summary>
    public static T? LoadViewSetting<T>(string name) where T : BaseViewSetting =>
        ViewSettingPath<T>(name) is var path && Assets.Has(path) ? OnScene<T>(path) : null;
}
