namespace Ostra;

/// <summary>The facial expression of the character who explains.</summary>
public enum TutorialCharaImageType { Attack = 0, Damage = 1, Default = 2, Smile = 3 }

public enum TutorialContentType { Text = 1, Image = 2, Movie = 3 }
public enum TutorialMessagePosition { Middle = 0, Bottom = 1 }

/// <summary>The steps of the first run. Stored with the player.</summary>
public enum TutorialStep { None = 0, InputUserName = 1, TutorialStage = 2, GachaChara = 3, GachaCard = 4, Deck = 5, Complete = 6 }

/// <summary>Features that are explained when the player first uses them.</summary>
public enum TutorialType
{
    None = 0, SupportCardSummary = 2, CharaLevelUp = 8, CharaLimitBreak = 9, CharaSkillUp = 10, SupportCardLevelUp = 11,
    SupportCardLimitBreak = 12,
    EditHideOut = 13, SocialHideOut = 14, Friend = 15, TrainingStage = 16, Stamp = 17, GroupLevel = 18, UserTitle = 19, Shop = 20,
    Mission = 21,
    MarathonEventBoss = 22, RaidEventHowTo = 23, RaidEventTutorial = 24, IdleEventTutorial = 25, HideoutLocate = 26,
    IdleEventBikeWashTutorial = 27,
    AnotherCostumeTutorial = 28, LotteryEvent = 29, VoicePackTutorial = 30, SkillDeckTutorial = 31, SkillDeckTutorialGacha = 32,
    SkillDeckTutorialEquip = 33,
    UserLevelPassTutorial = 34, CharaAwakening = 35, CollectingTutorial = 36, Scratch = 37, MiniMerge = 38, CharaTrainingPass = 39,
    MiniNuts = 40,
    MarathonEventHowTo = 41, MarathonEventSplitRankingHowTo = 42, StageClearPass = 43, FesGacha = 44, RaidEventSplitRankingHowTo = 45,
}

public static class TutorialMessages
{
    public static ITutorialMessageEntity[] Find(int tutorialId, int step) =>
        [.. DataContainers.Instance.Tutorial.TutorialMessageList.OrEmpty().Where(row => row.TutorialStatusId == tutorialId && row.TutorialMessageId == step)];
}
