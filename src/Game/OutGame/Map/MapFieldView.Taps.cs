using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>This part: what a tap on a spot opens.</summary>
partial class MapFieldView
{
    protected override void Open(MapNode node)
    {
        switch (node)
        {
            case { NodeType: NodeKind.NPC } or { NodeType: NodeKind.Boss, LockState: StageState.Lock }:
                Node.Run(() => PlayStoryOf(node));
                break;
            case { NodeType: NodeKind.Secret, LockState: StageState.Lock }:
                EventBus.Instance.Publish(new ShowMapRankProgressAction(node));
                break;
            case { NodeType: NodeKind.NextMap, NextMapNode: { } next }:
                GoToMapOf(next.StageId);
                break;
            case { NodeType: NodeKind.NextMap }:
                ShowAllClearPopup(node.Country);
                break;
            default:
                EventBus.Instance.Publish(new ShowStageDetailAction(node));
                break;
        }
    }

    public static void GoToMapOf(int stageId) =>
        SceneNavigator.ChangeScene(new MapSceneContext(stageId));

    static void ShowAllClearPopup(CountryType country)
    {
        var title = LocalizedText.Get("map-field-view-all-clear-popup-title");
        var text = CommonTexts.GetText("all_clear_map_limit_description");
        if (country > CountryType.Japan)
        {
            var name = MapMasterAPI.GetCountryTitle(country);
            title = CommonTexts.Format("country_map_field_all_clear_popup_title", name);
            text = CommonTexts.Format("country_all_clear_map_limit_description", name);
        }
        Notices.TellWithClose(title, WithRoadsLeft(text));
    }

    /// <summary>Adds the names of those regions in which the player can still play new stages.</summary>
    static string WithRoadsLeft(string text)
    {
        if (StageAPI.GetCountriesWithRoadsLeft() is not { Count: > 0 } left) return text;
        var names = left.Select(country => TextFormat.ToNonBreakingSpaces(MapMasterAPI.GetCountryTitle(country)));
        return $"{text}\n\n{LocalizedText.Format("map-field-view-roads-left", string.Join(" · ", names))}";
    }
}
