namespace Ostra.Stores;

/// <summary>The conditions under which a courier can awaken, and where the player can earn the emblem that some of them need.</summary>
public static class AwakeningConditions
{
    public static List<AwakeningPersonalConditionItemDTO> BuildConditions(IPlayerCharacterInventoryRecordView owned,
        IAwakeningPersonalConditionEntity requirement)
    {
        var goals = new (AwakeningConditionType Type, int Needed, int Reached)[]
        {
            (AwakeningConditionType.Level, requirement.CharacterLevel, owned.Level),
            (AwakeningConditionType.LimitBreakCount, requirement.LimitBreakNum, owned.LimitBreakCount),
            (AwakeningConditionType.SkillLevel, requirement.SkillLevel, owned.SkillLevel),
        };
        List<AwakeningPersonalConditionItemDTO> conditions =
        [
            .. from goal in goals
               where goal.Needed > 0
               select new AwakeningPersonalConditionItemDTO(goal.Type, goal.Needed, IsEnough: goal.Reached >= goal.Needed,
                   ConditionDescription(goal.Type, owned.UniqId, goal.Needed)),
        ];
        if (BuildEmblemCondition(owned.UniqId, requirement.EmblemCellText) is { } emblem) conditions.Add(emblem);
        return conditions;
    }

    /// <summary>
    /// The player needs one of the courier's emblems that are available now. The condition's
    /// button leads to where the last of these emblems in the table can be earned.
    /// </summary>
    static AwakeningPersonalConditionItemDTO? BuildEmblemCondition(int uniqId, string description)
    {
        var emblems = AwakeningConditionAPI.GetEmblemTransitionEntities()
            .Where(row => row.UniqId == uniqId && TimeUtility.IsWithinPeriod(row.StartDate, row.EndDate)).ToList();
        if (emblems.Count == 0) return null;
        var first = emblems[0];
        var last = emblems[^1];
        var ways = emblems.GroupBy(row => row.TransitionId)
            .Select(way => way.FirstOrDefault(row => row.RequirementText != AppConstants.UnsetText)?.RequirementText).OfType<string>();
        var transition = (AwakeningTransitionType)last.TransitionId;
        var detailId = GetTransitionDetailId(transition, last.EmblemId);
        if (description is "" or AppConstants.UnsetText)
            description = ConditionDescription(AwakeningConditionType.Emblem, uniqId, first.EmblemId);
        var howToGet = string.Join(LocalizedText.Get("character-awakening-requirement-text-separator"), ways);
        return new(AwakeningConditionType.Emblem, first.EmblemId,
            IsEnough: emblems.Exists(row => EmblemAPI.Find(row.EmblemId) is not null), description,
            TextFormat.ToNonBreakingSpaces(howToGet), last.TransitionId, detailId, CheckCanTransition(transition, detailId),
            GetTransitionButtonText(transition));
    }

    public static string ConditionDescription(AwakeningConditionType type, int uniqId, int value)
    {
        return type switch
        {
            AwakeningConditionType.Level => Text("character-level", value),
            AwakeningConditionType.LimitBreakCount => Text("limit-break", value),
            AwakeningConditionType.SkillLevel =>
                value == CommonConstants.GetInt("skill_level_limit") ? Text("skill-level-max", value) : Text("skill-level", value),
            AwakeningConditionType.Emblem => Text("emblem", CharacterMasterAPI.GetCharacterEntity(uniqId)?.CharacterCategory ?? ""),
            _ => throw new ArgumentException($"未対応の覚醒条件種別 type: {type} (unknown condition)", nameof(type)),
        };

        static string Text(string what, object value) => LocalizedText.Format($"character-awakening-{what}-condition-content", value);
    }

    public static int GetTransitionDetailId(AwakeningTransitionType type, int emblemId) => type switch
    {
        AwakeningTransitionType.Marathon => MarathonMasterAPI.GetMarathonIdOfEmblem(emblemId),
        AwakeningTransitionType.Raid => RaidMasterAPI.GetRaidIdOfEmblem(emblemId),
        _ => 0,
    };

    public static bool CheckCanTransition(AwakeningTransitionType type, int detailId) => type switch
    {
        AwakeningTransitionType.Mission or AwakeningTransitionType.Trade => true,
        AwakeningTransitionType.Marathon =>
            MarathonMasterAPI.GetMarathonEntity(detailId) is { } marathon
            && TimeUtility.IsWithinPeriod(marathon.StartDate, marathon.EndDate),
        AwakeningTransitionType.Raid =>
            RaidMasterAPI.GetRaidBase(detailId) is { } raid && TimeUtility.IsWithinPeriod(raid.StartDate, raid.EndDate),
        _ => false,
    };

    public static string GetTransitionButtonText(AwakeningTransitionType type) => type switch
    {
        AwakeningTransitionType.Mission => CommonTexts.GetText("awakening_emblem_transition_mission"),
        AwakeningTransitionType.Marathon => CommonTexts.GetText("awakening_emblem_transition_marathon"),
        AwakeningTransitionType.Raid => CommonTexts.GetText("awakening_emblem_transition_raid"),
        AwakeningTransitionType.Trade => CommonTexts.GetText("awakening_emblem_transition_trade"),
        _ => "",
    };
}
