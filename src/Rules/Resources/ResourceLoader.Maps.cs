/*
 * Builds the asset paths for maps, stages, stories, movies, backgrounds, loading screens and
 * special pages, and loads them through the helpers of this class. Most methods only put a name or
 * a padded number behind a fixed folder. The pictures for a cleared country are different: they
 * are looked up by sprite name on a sheet whose path comes from GetCountryClearAtlasPath, which
 * throws for countries without one. Backgrounds take their number from ArtNumberOf, so that two
 * countries can share the same art.
 */
using System.Globalization;

namespace Ostra;

partial class ResourceLoader
{
    /// <summary>
    /// Ends with a slash. Both the sheets and the single pictures of the country effects are found
    /// below it.
    /// </summary>
    const string Effects = "Sprite/OutGame/MapEffect/";

    // Maps and stories

    public static Sprite? LoadMapFieldSprite(string name) => LoadForScene("Sprite/OutGame/Map/" + name);
    /// <summary>
    /// Uses the same folder as LoadMapFieldSprite, so the names of event maps and ordinary maps
    /// must not clash.
    /// </summary>
    public static Sprite? LoadEventMapFieldSprite(string name) => LoadForScene("Sprite/OutGame/Map/" + name);
    /// <summary>
    /// Numbers are padded with zeros: map 2 leads to "text_select_map_002".
    /// </summary>
    public static Sprite? LoadSelectMapText(int map) => LoadForScene($"Sprite/OutGame/Banner/SelectMap/text_select_map_{map:D3}");
    public static Sprite? LoadMainStoryBanner(int story) =>
        LoadForScene($"Sprite/OutGame/Banner/SelectStory/MainStory/bnr_select_story_main_{story:D3}");
    public static Sprite? LoadHomeMapAreaSprite(string name) => LoadForScene("Sprite/OutGame/Home/MapArea/" + name);
    public static Sprite? LoadOutGameBanner(string name) => LoadForScene("Sprite/OutGame/Banner/" + name);
    /// <summary>
    /// Takes four digits where the stage pictures below take three: area 12 is "map_area_0012"
    /// here, but "img_area_012" in LoadStageMapAreaImage.
    /// </summary>
    public static Template? LoadAreaMapTemplate(int area) => LoadTemplateForScene($"Prefab/Common/SlideBox/ContentView/map_area_{area:D4}");
    public static Sprite? LoadStageMapAreaImage(int area) => LoadForScene($"Sprite/OutGame/Stage/Map/img_area_{area:D3}");
    public static Sprite? LoadAreaStartImage(int area) => LoadForScene($"Sprite/OutGame/Stage/Area/img_area_start_{area:D3}");
    public static Sprite? LoadAreaClearImage(int area) => LoadForScene($"Sprite/OutGame/Stage/Area/img_area_clear_{area:D3}");
    public static Sprite? LoadStageStartNameImage(int number) => LoadForScene($"Sprite/OutGame/Stage/Name/img_start_{number:D3}");
    public static Sprite? LoadStageClearNameImage(int number) => LoadForScene($"Sprite/OutGame/Stage/Name/img_clear_{number:D3}");
    public static Sprite? LoadSpecialStageBanner(string name) => LoadForScene("Sprite/OutGame/Banner/SpecialStage/" + name);
    public static Sprite? LoadTrainingStageSprite(string name) => LoadForScene("Sprite/OutGame/TrainingStage/" + name);
    /// <summary>
    /// Takes the sprite from one sheet that holds many, whereas LoadTrainingStageSprite loads a
    /// file of its own for each name. The sheet is not bound to the scene.
    /// </summary>
    public static Sprite? LoadTrainingStageAtlasSprite(string name) => LoadFromSheet("Sprite/OutGame/TrainingStage/TrainingStage", name);
    public static Sprite? LoadStoryCutInSprite(string name) => LoadForScene("Sprite/StoryCutin/" + name);
    public static Sprite? LoadStoryBackgroundSprite(string name) => LoadForScene("Sprite/OutGame/Story/BG_Story/" + name);
    /// <summary>
    /// Both plates are on the same sheet, and only the sprite name depends on the side.
    /// </summary>
    public static Sprite? LoadStoryNamePlateSprite(bool enemy) =>
        LoadFromSheet("Sprite/OutGame/Story/Story", enemy ? "img_name_enemy_bg" : "img_name_bg");
    /// <summary>
    /// The caller chooses the type of the movie, so this class needs no knowledge of the video
    /// player.
    /// </summary>
    public static T? LoadStoryMovie<T>(string name) where T : class => LoadForScene<T>("Movie/Story/" + name);
    public static T? LoadGachaMovie<T>(string name) where T : class => LoadForScene<T>("Movie/Gacha/" + name);

    public static Template? LoadMapPieceImageTemplate() => LoadTemplateForScene("Prefab/OutGame/Map/PieceImage");
    public static Template? LoadMapCommonTemplate(string name) => LoadTemplateForScene("Prefab/MapCommon/" + name);
    /// <summary>
    /// The name is relative to the MarathonEvent folder, which lies inside the folder of
    /// LoadMapCommonTemplate.
    /// </summary>
    public static Template? LoadMarathonMapTemplate(string name) => LoadTemplateForScene("Prefab/MapCommon/MarathonEvent/" + name);
    public static Template? LoadRoadPointTemplate() => LoadTemplateForScene("Prefab/MapCommon/RoadPoint");
    public static Template? LoadMapEffectTemplate(string name) => LoadTemplateForScene("Prefab/OutGame/Map/MapEffect/" + name);
    public static Template? LoadUIViewProviderTemplate() => LoadTemplateForScene("Prefab/Common/Viewer/UIViewProvider");

    // What plays when a whole map is cleared

    /// <exception cref="NotImplementedException">The map has no such effect.</exception>
    public static string GetCountryClearAtlasPath(CountryType country) => country is CountryType.America or CountryType.Hawaii
        ? $"{Effects}{country}Clear" : throw new NotImplementedException($"指定のcountryType:{country}のClearAtlasがありません (this country has no such picture)");

    /// <summary>
    /// Throws for a country other than America or Hawaii, as do the second image, the text shadow
    /// and the flag, because they all ask GetCountryClearAtlasPath for the sheet. Check the country
    /// before the call; null only means that the sheet or the sprite was not found.
    /// </summary>
    public static Sprite? LoadCountryClearFirstImage(CountryType country) => ClearImage(country, "01");
    public static Sprite? LoadCountryClearSecondImage(CountryType country) => ClearImage(country, "02");
    /// <summary>
    /// The sprite has the same name on the sheet of each country, so the country only decides which
    /// sheet is searched.
    /// </summary>
    public static Sprite? LoadCountryClearTextShadow(CountryType country) =>
        Array.Find(LoadSheetForScene(GetCountryClearAtlasPath(country)), sprite => sprite.Name == "img_text_shadow");
    public static Sprite? LoadCountryFlag(CountryType country) =>
        Array.Find(LoadSheetForScene(GetCountryClearAtlasPath(country)), sprite => sprite.Name == "img_flag");
    /// <summary>
    /// Japan has no such picture and gives null without a load. For the others, the number of the
    /// enum value is added without padding.
    /// </summary>
    public static Sprite? LoadCountryTextBase(CountryType country) =>
        country == CountryType.Japan ? null : LoadForScene($"{Effects}img_text_base_{(int)country}");
    /// <summary>
    /// Each country has its own sheet here, named by number. It does not go through
    /// GetCountryClearAtlasPath, so it does not throw for other countries. The area is not padded:
    /// area 3 is "img_area_3".
    /// </summary>
    public static Sprite? LoadCountryAreaImage(CountryType country, int area) =>
        Array.Find(LoadSheetForScene($"{Effects}area_{(int)country}"), sprite => sprite.Name == $"img_area_{area}");

    // The sprites' names begin with the country in lower case, but for Hawaii with a capital letter.
    static Sprite? ClearImage(CountryType country, string number)
    {
        // Number "01" gives "america_01" for America, but "Hawaii_01" for Hawaii.
        var name = $"{(country == CountryType.Hawaii ? country.ToString() : Lower(country))}_{number}";
        // The comparison is case-sensitive, so the capital letter chosen above decides whether the
        // sprite is found.
        return Array.Find(LoadSheetForScene(GetCountryClearAtlasPath(country)), sprite => sprite.Name == name);
    }

    // Backgrounds. The last map has those of the first.

    public static Sprite? LoadTitleBackground(CountryType country) => LoadForScene($"Sprite/OutGame/Title/img_title_bg_{ArtNumberOf(country):D3}");
    /// <summary>
    /// The same picture number as in LoadTitleBackground, with "_color" at the end, so each title
    /// background needs both files.
    /// </summary>
    public static Sprite? LoadTitleBackgroundColour(CountryType country) =>
        LoadForScene($"Sprite/OutGame/Title/img_title_bg_{ArtNumberOf(country):D3}_color");
    /// <summary>
    /// The only background here that stays loaded when the scene changes; the others are bound to
    /// the active scene.
    /// </summary>
    public static Sprite? LoadCommonBackground(CountryType country) => LoadForGame($"Sprite/Common/img_common_bg_{ArtNumberOf(country):D3}");
    public static Sprite? LoadResultBackground(CountryType country) => LoadForScene($"Sprite/InGame/Result/img_Result_bg_{ArtNumberOf(country):D3}");
    public static Sprite? LoadOutGameBackground(string name) => LoadForScene("Sprite/OutGame/Bg/" + name);

    /// <summary>
    /// Re has no art of its own and borrows the number of Japan. Each new background that is
    /// numbered by country has to go through here, or Re would ask for a file under its own number.
    /// </summary>
    static int ArtNumberOf(CountryType country) => country == CountryType.Re ? (int)CountryType.Japan : (int)country;

    // Loading, special pages, collecting

    public static Template? LoadLoadingTemplate(string name) => LoadTemplateForScene("Prefab/Common/Loading/" + name);
    public static Template? LoadResourceDownloadTemplate(string name) => LoadTemplateForScene("Prefab/OutGame/ResourceDownload/" + name);
    public static Template? LoadSpecialPageButtonTemplate(string name) => LoadTemplateForScene("Prefab/OutGame/Map/SpecialPageButton/" + name);
    public static Template? LoadSpecialPageTemplate(string name) => LoadTemplateForScene("Prefab/OutGame/SpecialPage/" + name);
    public static Template? LoadSpecialPageMainTemplate(string name) => LoadTemplateForScene("Prefab/OutGame/SpecialPage/MainPage/" + name);
    public static Template? LoadSpecialPageCountdownTemplate(string name) => LoadTemplateForScene("Prefab/OutGame/SpecialPage/CountdownPage/" + name);
    /// <summary>
    /// Lies in the folder of the main pages, and so leads to
    /// "Prefab/OutGame/SpecialPage/MainPage/ContentButton".
    /// </summary>
    public static Template? LoadSpecialPageContentButtonTemplate() => LoadSpecialPageMainTemplate("ContentButton");
    /// <summary>
    /// The folder argument names the sheet, and the name selects a sprite on it.
    /// </summary>
    public static Sprite? LoadSpecialPageSprite(string folder, string name) => LoadFromSheet("Sprite/OutGame/SpecialPage/" + folder, name);

    /// <param name="nameFormat">The name with a placeholder for the id, like "img_collecting_logo_{0:D3}".</param>
    public static Sprite? LoadCollectingSprite(string nameFormat, int collectingId) =>
        LoadForScene($"Sprite/OutGame/Collecting/collecting_{collectingId:D3}/{string.Format(CultureInfo.InvariantCulture, nameFormat, collectingId)}");
}
