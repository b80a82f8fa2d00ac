using System.Collections.Generic;
using System.Linq;

namespace Ostra.Data.Generator;

static class Names
{
    /// <summary>Tables whose rows have no read interface of their own, with the one that they share with other tables.</summary>
    public static readonly IReadOnlyDictionary<string, string> SharedViews = new Dictionary<string, string>
    {
        ["stage"] = "IStageMaster",
        ["area_map"] = "IAreaMapData",
        ["map"] = "IMapData",
        ["map_node"] = "IMapNodeData",
        ["player_map_re"] = "IPlayerMapHawaiiRecordView",
        ["player_mini_game_mission_daily"] = "IPlayerMissionDailyRecordView",
        ["player_mini_game_mission_main"] = "IPlayerMissionMainRecordView",
    };

    /// <summary>Converts snake_case to PascalCase. Letters within a word stay as they are.</summary>
    public static string Pascal(string name) =>
        string.Concat(name.Split('_').Select(word => word.Length == 0 ? "" : char.ToUpperInvariant(word[0]) + word.Substring(1)));
}
