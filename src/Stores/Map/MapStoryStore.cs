using Shared.Audio;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The library of stories: what the player has seen on the maps can be seen again, the rest is listed locked.</summary>
public sealed class MapStoryStore : LazySingleton<MapStoryStore>, IRefreshedStore
{
    const int NoMap = -1;

    public IReadOnlyList<CountryType> OpenedCountries { get; set; } = [];
    public Signal<IReadOnlyList<StoryCountryEntry>> CountryListReady { get; } = new();
    public Signal<IReadOnlyList<StorySection>> SectionsReady { get; } = new();
    public Signal<IReadOnlyList<StoryButtonEntry>> ButtonsReady { get; } = new();
    public Signal<(string StoryPath, StoryPosition Layout)> PlayRequested { get; } = new();
    public Signal<(string StoryPath, string BgmPath, StoryPosition Layout)> PlayWithBgmRequested { get; } = new();

    public void Initialize() => OpenedCountries = StatusMapAPI.GetTutorialClearedCountries();

    public void RegisterActions(EventBus bus)
    {
        bus.Register<ShowStoryCountriesAction>(OnShowCountries);
        bus.Register<ShowCountryStoriesAction>(action => SectionsReady.Publish(BuildSections(action.Country)));
        bus.Register<PlayStoryAction>(action => PlayRequested.Publish((action.StoryPath, action.Layout)));
        bus.Register<ShowLimitedStoriesAction>(OnShowLimited);
        bus.Register<ShowOpeningStoriesAction>(OnShowOpenings);
        bus.Register<PlayStoryWithBgmAction>(action => PlayWithBgmRequested.Publish((action.StoryPath, action.BgmPath, action.Layout)));
    }

    void OnShowCountries(ShowStoryCountriesAction action)
    {
        var lockText = CommonTexts.GetText("story_country_cell_limited_text");
        CountryListReady.Publish([.. MapMasterAPI.GetOpenCountries()
            .Select(country => new StoryCountryEntry(country, !OpenedCountries.Contains(country), lockText))]);
    }

    void OnShowLimited(ShowLimitedStoriesAction action)
    {
        var music = CurrentMusic;
        ButtonsReady.Publish([.. LimitedEditionAPI.GetLimitedStoryExtrasAt(TimeUtility.Now)
            .Select(story => new StoryButtonEntry(story.PlayStoryButtonName, "Limited/" + story.StoryFileName, music, StoryPosition.Middle, false))]);
    }

    void OnShowOpenings(ShowOpeningStoriesAction action)
    {
        var music = CurrentMusic;
        ButtonsReady.Publish([.. MapMasterAPI.GetOpenCountries().Select(country =>
        {
            var (path, layout) = OpeningOf(country);
            return new StoryButtonEntry(MapMasterAPI.GetCountryTitle(country), path, music, layout, !OpenedCountries.Contains(country));
        })]);
    }

    static string CurrentMusic => AudioMixerOperator.Instance.FetchLastPlayAudioClipPath(SoundCatalogue.Group.Bgm.Root);

    public static (string Path, StoryPosition Layout) OpeningOf(CountryType country) =>
        country == CountryType.Japan ? ("Opening/opening", StoryPosition.Footer) : ($"Opening/map{(int)country}_op", StoryPosition.Middle);

    /// <summary>Lists the opening, the maps of the first lap by area, and the ending.</summary>
    public static IReadOnlyList<StorySection> BuildSections(CountryType country)
    {
        var name = MapMasterAPI.GetCountryTitle(country);
        var (opening, layout) = OpeningOf(country);
        var isOpened = StatusMapAPI.IsOpened(country);
        return
        [
            BuildSingleSection(country, name, opening, !isOpened, "story_op_text", "story_op_limited_text", StoryTiming.OP, layout),
            .. MapMasterAPI.GetAvailableAreasOfLap(1, country)
                .Select(area => new StorySection(country, area.AreaId, area.AreaName, BuildAreaEntries(country, area))),
            BuildSingleSection(country, name, MapStoryAPI.GetEndingPath(country, 1), !MapLapAPI.IsAllClearStoryShown(1, country),
                "story_ed_text", "story_ed_limited_text", StoryTiming.ED, StoryPosition.Middle),
        ];
    }

    static StorySection BuildSingleSection(CountryType country, string title, string path, bool isLocked, string textKey,
        string lockedTextKey, StoryTiming timing, StoryPosition layout) =>
        new(country, NoMap, CommonTexts.GetText(textKey),
            [new(NoMap, NoMap, isLocked ? title + CommonTexts.GetText(lockedTextKey) : $"{title} – {CommonTexts.GetText(textKey)}", path,
                isLocked, timing, layout)]);

    static List<StoryEntry> BuildAreaEntries(CountryType country, IAreaMapData area)
    {
        var entries = new List<StoryEntry>();
        foreach (var map in MapMasterAPI.GetAvailableMapsOfArea(area.AreaId, 1))
        {
            if (MapStoryAPI.GetMapStory(map.ResourceMapId) is not { } story) continue;
            var record = MapAPI.GetMapRecord(map.MapId);
            var boss = MapMasterAPI.GetStagesOfMap(map.MapId).FirstOrDefault(node => node.NodeType == (int)NodeKind.Boss);
            var face = boss is null ? 0 : MapNodes.BuildBossList(boss.StageId).FirstOrDefault()?.UniqId ?? 0;
            var name = country is CountryType.Japan or CountryType.Re ? map.MapName : $"{area.AreaName} – {map.MapName}";
            Add(story.StartStoryPath, "story_start_stage_text", StoryTiming.Start, record is { IsShownStartStory: true });
            Add(story.ClearStoryPath, "story_clear_stage_text", StoryTiming.Clear, record is { IsShownClearStory: true });

            void Add(string path, string textKey, StoryTiming timing, bool isSeen)
            {
                if (path == "") return;
                var text = name + CommonTexts.GetText(textKey) + (isSeen ? "" : CommonTexts.GetText("story_limited_stage_text"));
                entries.Add(new(map.MapId, face, text, path, !isSeen, timing, StoryPosition.Middle));
            }
        }
        return entries;
    }
}
