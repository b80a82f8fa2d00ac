using System.Globalization;

namespace Ostra;

partial class ResourceLoader
{
    const string Effects = "Sprite/OutGame/MapEffect/";

    // Maps and stories

    public static Sprite? LoadMapFieldSprite(string name) => OnScene("Sprite/OutGame/Map/" + name);
    public static Sprite? LoadEventMapFieldSprite(string name) => OnScene("Sprite/OutGame/Map/" + name);
    public static Sprite? LoadSelectMapText(int map) => OnScene($"Sprite/OutGame/Banner/SelectMap/text_select_map_{map:D3}");
    public static Sprite? LoadMainStoryBanner(int story) =>
        OnScene($"Sprite/OutGame/Banner/SelectStory/MainStory/bnr_select_story_main_{story:D3}");
    public static Sprite? LoadHomeMapAreaSprite(string name) => OnScene("Sprite/OutGame/Home/MapArea/" + name);
    public static Sprite? LoadOutGameBanner(string name) => OnScene("Sprite/OutGame/Banner/" + name);
    public static Template? LoadAreaMapTemplate(int area) => Object($"Prefab/Common/SlideBox/ContentView/map_area_{area:D4}");
    public static Sprite? LoadStageMapAreaImage(int area) => OnScene($"Sprite/OutGame/Stage/Map/img_area_{area:D3}");
    public static Sprite? LoadAreaStartImage(int area) => OnScene($"Sprite/OutGame/Stage/Area/img_area_start_{area:D3}");
    public static Sprite? LoadAreaClearImage(int area) => OnScene($"Sprite/OutGame/Stage/Area/img_area_clear_{area:D3}");
    public static Sprite? LoadStageStartNameImage(int number) => OnScene($"Sprite/OutGame/Stage/Name/img_start_{number:D3}");
    public static Sprite? LoadStageClearNameImage(int number) => OnScene($"Sprite/OutGame/Stage/Name/img_clear_{number:D3}");
    public static Sprite? LoadSpecialStageBanner(string name) => OnScene("Sprite/OutGame/Banner/SpecialStage/" + name);
    public static Sprite? LoadTrainingStageSprite(string name) => OnScene("Sprite/OutGame/TrainingStage/" + name);
    public static Sprite? LoadTrainingStageAtlasSprite(string name) => FromSheet("Sprite/OutGame/TrainingStage/TrainingStage", name);
    public static Sprite? LoadStoryCutInSprite(string name) => OnScene("Sprite/StoryCutin/" + name);
    public static Sprite? LoadStoryBackgroundSprite(string name) => OnScene("Sprite/OutGame/Story/BG_Story/" + name);
    public static Sprite? LoadStoryNamePlateSprite(bool enemy) =>
        FromSheet("Sprite/OutGame/Story/Story", enemy ? "img_name_enemy_bg" : "img_name_bg");
    public static T? LoadStoryMovie<T>(string name) where T : class => OnScene<T>("Movie/Story/" + name);
    public static T? LoadGachaMovie<T>(string name) where T : class => OnScene<T>("Movie/Gacha/" + name);

    public static Template? LoadMapPieceImageTemplate() => Object("Prefab/OutGame/Map/PieceImage");
    public static Template? LoadMapCommonTemplate(string name) => Object("Prefab/MapCommon/" + name);
    public static Template? LoadMarathonMapTemplate(string name) => Object("Prefab/MapCommon/MarathonEvent/" + name);
    public static Template? LoadRoadPointTemplate() => Object("Prefab/MapCommon/RoadPoint");
    public static Template? LoadMapEffectTemplate(string name) => Object("Prefab/OutGame/Map/MapEffect/" + name);
    public static Template? LoadUIViewProviderTemplate() => Object("Prefab/Common/Viewer/UIViewProvider");

    // What plays when a whole map is cleared

    /// <exception cref="NotImplementedException">The map has no such effect.</exception>
    public static string GetCountryClearAtlasPath(CountryType country) => country is CountryType.America or CountryType.Hawaii
        ? $"{Effects}{country}Clear" : throw new NotImplementedException($"指定のcountryType:{country}のClearAtlasがありません (this country has no such picture)");

    public static Sprite? LoadCountryClearFirstImage(CountryType country) => ClearImage(country, "01");
    public static Sprite? LoadCountryClearSecondImage(CountryType country) => ClearImage(country, "02");
    public static Sprite? LoadCountryClearTextShadow(CountryType country) =>
        Array.Find(SheetOnScene(GetCountryClearAtlasPath(country)), sprite => sprite.Name == "img_text_shadow");
    public static Sprite? LoadCountryFlag(CountryType country) =>
        Array.Find(SheetOnScene(GetCountryClearAtlasPath(country)), sprite => sprite.Name == "img_flag");
    public static Sprite? LoadCountryTextBase(CountryType country) =>
        country == CountryType.Japan ? null : OnScene($"{Effects}img_text_base_{(int)country}");
    public static Sprite? LoadCountryAreaImage(CountryType country, int area) =>
        Array.Find(SheetOnScene($"{Effects}area_{(int)country}"), sprite => sprite.Name == $"img_area_{area}");

    // The sprites' names begin with the country in lower case, but for Hawaii with a capital letter.
    static Sprite? ClearImage(CountryType country, string number)
    {
        var name = $"{(country == CountryType.Hawaii ? country.ToString() : Lower(country))}_{number}";
        return Array.Find(SheetOnScene(GetCountryClearAtlasPath(country)), sprite => sprite.Name == name);
    }

    // Backgrounds. The last map has those of the first.

    public static Sprite? LoadTitleBackground(CountryType country) => OnScene($"Sprite/OutGame/Title/img_title_bg_{Art(country):D3}");
    public static Sprite? LoadTitleBackgroundColour(CountryType country) =>
        OnScene($"Sprite/OutGame/Title/img_title_bg_{Art(country):D3}_color");
    public static Sprite? LoadCommonBackground(CountryType country) => Lasting($"Sprite/Common/img_common_bg_{Art(country):D3}");
    public static Sprite? LoadResultBackground(CountryType country) => OnScene($"Sprite/InGame/Result/img_Result_bg_{Art(country):D3}");
    public static Sprite? LoadOutGameBackground(string name) => OnScene("Sprite/OutGame/Bg/" + name);

    static int Art(CountryType country) => country == CountryType.Re ? (int)CountryType.Japan : (int)country;

    // Loading, special pages, collecting

    public static Template? LoadLoadingTemplate(string name) => Object("Prefab/Common/Loading/" + name);
    public static Template? LoadResourceDownloadTemplate(string name) => Object("Prefab/OutGame/ResourceDownload/" + name);
    public static Template? LoadSpecialPageButtonTemplate(string name) => Object("Prefab/OutGame/Map/SpecialPageButton/" + name);
    public static Template? LoadSpecialPageTemplate(string name) => Object("Prefab/OutGame/SpecialPage/" + name);
    public static Template? LoadSpecialPageMainTemplate(string name) => Object("Prefab/OutGame/SpecialPage/MainPage/" + name);
    public static Template? LoadSpecialPageCountdownTemplate(string name) => Object("Prefab/OutGame/SpecialPage/CountdownPage/" + name);
    public static Template? LoadSpecialPageContentButtonTemplate() => LoadSpecialPageMainTemplate("ContentButton");
    public static Sprite? LoadSpecialPageSprite(string folder, string name) => FromSheet("Sprite/OutGame/SpecialPage/" + folder, name);

    /// <param name="nameFormat">The name with a placeholder for the id, like "img_collecting_logo_{0:D3}".</param>
    public static Sprite? LoadCollectingSprite(string nameFormat, int collectingId) =>
        OnScene($"Sprite/OutGame/Collecting/collecting_{collectingId:D3}/{string.Format(CultureInfo.InvariantCulture, nameFormat, collectingId)}");
}
