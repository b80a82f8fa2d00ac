namespace Ostra;

partial class ResourceLoader
{
    const string HideoutObjects = "Prefab/Chara/SD_HideOutSetting/";

    /// <summary>How a thing may be placed.</summary>
    public static Sprite? LoadHideoutPlacementIcon(HideoutActionType placement) => OnScene("Sprite/HideOut/Icon/icon_" + placement switch
    {
        HideoutActionType.Set => "set",
        HideoutActionType.OnFurniture => "special",
        HideoutActionType.OnGround => "super",
        HideoutActionType.Always => "always",
        _ => throw new ArgumentOutOfRangeException(nameof(placement), placement, null),
    });

    public static Texture? LoadHideoutBackgroundTexture(int backgroundId)
    {
        var (series, number) = BackgroundNumbers(backgroundId);
        return OnScene<Texture>($"Sprite/HideOut/Bg/hideout_bg_{series:D3}_{number:D2}");
    }

    /// <summary>The object that stands in the room.</summary>
    public static Template? LoadHideoutSdTemplate(LayoutElementCategory category, int id) => category switch
    {
        LayoutElementCategory.Chara when GetCharacterKey(id) is { Length: > 0 } key => Object($"{HideoutObjects}hideOut_{key}_sd"),
        LayoutElementCategory.AnotherCostume when CharacterLook.Costume(id) is { } costume => Object($"{HideoutObjects}hideOut_{CostumeKey(costume.CharacterUniqId, costume)}_sd"),
        LayoutElementCategory.Furniture when FurnitureNumbers(id) is { Series: not 0, Number: not 0 } furniture =>
            Object($"Prefab/HideOut/Furniture/furniture_{furniture.Series:D3}_{furniture.Number:D2}"),
        _ => null,
    };

    public static Template? LoadHideoutCharacterTemplate(string? name) => Object("Prefab/Chara/SD_HideOut/" + name);

    /// <summary>The pictures of a courier who is being placed.</summary>
    public static Sprite[] LoadCharacterPutSprites(int uniqId) => PutSprites(GetCharacterKey(uniqId));
    public static Sprite[] LoadCostumePutSprites(int costumeUniqId) => CharacterLook.Costume(costumeUniqId) is { } costume ? PutSprites(CostumeKey(costume.CharacterUniqId, costume)) : [];

    static Sprite[] PutSprites(string key) => key == "" ? [] : SheetOnScene($"Sprite/Chara/SD_Put/{key}_sd_put");

    public static Sprite? LoadHideoutPresentImage(int presentId) => OnScene($"Sprite/HideOut/Present/present_{presentId:D4}");
    public static Sprite? LoadHelpImage(int helpId) => OnScene($"Sprite/Help/help_{helpId:D4}");
    public static Sprite? LoadActionThumbnail(int actionId) => OnScene($"Sprite/Chara/ActionThumb/action_{actionId:D4}_thumb");
    public static string GetHideoutContactVoicePath(ICharacterEntity character, int contact) => $"Audio/Voice/Hideout/{GetCharacterKey(character)}_contact{contact:D2}";

    static (int Series, int Number) FurnitureNumbers(int id)
    {
        if (DataContainers.Instance.Hideout.LayoutableFurnitureList?.Find(row => row.FurnitureUniqId == id) is { } row) return (row.SeriesId, row.SeriesResourceId);
        Log.Error($"{nameof(LayoutableFurnitureEntity)} is not found. id:{id}");
        return (0, 0);
    }

    static (int Series, int Number) BackgroundNumbers(int id)
    {
        if (DataContainers.Instance.Hideout.LayoutableBackgroundList?.Find(row => row.BackgroundUniqId == id) is { } row) return (row.SeriesId, row.SeriesResourceId);
        Log.Error($"{nameof(LayoutableBackgroundEntity)} is not found. id:{id}");
        return (0, 0);
    }
}
