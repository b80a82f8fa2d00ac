namespace Ostra;

/// <summary>Which features have been explained to the player. Tutorials without a column aren't recorded, and always count as completed.</summary>
public static class TutorialAPI
{
    static readonly PlayerTutorialTable Table = new();
    static readonly Dictionary<TutorialType, string> Columns = new()
    {
        [TutorialType.CharaLevelUp] = "chara_level_up", [TutorialType.CharaLimitBreak] = "chara_limit_break",
        [TutorialType.CharaSkillUp] = "chara_skill_up",
        [TutorialType.SupportCardLevelUp] = "support_card_level_up", [TutorialType.SupportCardLimitBreak] = "support_card_limit_break",
        [TutorialType.EditHideOut] = "edit_hide_out", [TutorialType.SocialHideOut] = "social_hide_out", [TutorialType.Friend] = "friend",
        [TutorialType.TrainingStage] = "training_stage", [TutorialType.Stamp] = "stamp", [TutorialType.GroupLevel] = "group_level",
        [TutorialType.UserTitle] = "user_title", [TutorialType.Shop] = "shop", [TutorialType.Mission] = "mission",
        [TutorialType.MarathonEventBoss] = "marathon_event_boss", [TutorialType.RaidEventTutorial] = "raid_event_tutorial",
        [TutorialType.IdleEventTutorial] = "idle_event_tutorial", [TutorialType.HideoutLocate] = "hideout_locate",
        [TutorialType.IdleEventBikeWashTutorial] = "idle_event_bike_wash_tutorial",
        [TutorialType.AnotherCostumeTutorial] = "another_costume_tutorial",
        [TutorialType.VoicePackTutorial] = "voice_pack_tutorial", [TutorialType.SkillDeckTutorial] = "skill_deck_tutorial",
        [TutorialType.SkillDeckTutorialGacha] = "skill_deck_tutorial_gacha",
        [TutorialType.SkillDeckTutorialEquip] = "skill_deck_tutorial_equip",
        [TutorialType.UserLevelPassTutorial] = "user_level_pass_tutorial", [TutorialType.CharaAwakening] = "chara_awakening",
        [TutorialType.CollectingTutorial] = "collecting_tutorial", [TutorialType.Scratch] = "scratch_tutorial",
        [TutorialType.MiniMerge] = "mini_merge_game_tutorial",
        [TutorialType.CharaTrainingPass] = "chara_training_pass_tutorial", [TutorialType.MiniNuts] = "mini_nuts_game_tutorial",
        [TutorialType.StageClearPass] = "stage_clear_pass", [TutorialType.FesGacha] = "fes_gacha",
    };

    public static PlayerTutorialRecord? Get() => Player.PlayerTutorial;

    public static void Initialize()
    {
        if (Get() is null) Store.Save(new PlayerTutorialRecord { Id = 1 });
    }

    public static bool IsCompleted(TutorialType tutorial)
    {
        if (!Columns.TryGetValue(tutorial, out var column)) return true;
        return Get() is { } row && Table.GetBool(row, column);
    }

    public static void SetCompleted(TutorialType tutorial, bool isCompleted)
    {
        if (!Columns.TryGetValue(tutorial, out var column)) return;
        Initialize();
        Store.Change(Get(), row => Table.SetBool(row, column, isCompleted));
    }
}
