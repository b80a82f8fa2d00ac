namespace Shared.Audio;

public static partial class SoundCatalogue
{
    /// <summary>
    /// The paths of voices. The numbers to fill in are the character, costume, rank and line, in this order,
    /// as far as a path contains them. For an event, they are the event and the number of the title call.
    /// </summary>
    public static class Voice
    {
        public const string Root = "Audio/Voice/";
        public const string Title = Root + "Title/title_{0}";

        /// <summary>{0} is the character's voice key. Variants end with "_" and a number above 0.</summary>
        public const string Skill = Root + "Skill/{0}_skill";
        public const string SkillVariant = Root + "Skill/{0}_skill_{1}";
        public const string Gacha = Root + "Gacha/gacha_{0}";
        public const string BossAppear = Root + "Boss/{0}_boss";
        public const string Boss = Root + "Boss/{0}";
        public const string Combo = Root + "Combo/ch_{0:000}_combo_{1:00}";
        public const string CostumeCombo = Root + "Combo/ch_{0:000}_{1:000}_combo_{2:00}";
        public const string RankCombo = Root + "Combo/ch_{0:000}_{1:000}_r{2:0}_combo_{3:00}";
        public const string Win = Root + "Win/ch_{0:000}_win";
        public const string CostumeWin = Root + "Win/ch_{0:000}_{1:000}_win";
        public const string RankWin = Root + "Win/ch_{0:000}_{1:000}_r{2:0}_win";
        public const string Story = Root + "Story/{0}";
        public const string MarathonEvent = Root + "MarathonEvent/{0:000}/event_{0:000}_ch_{1:000}";
        public const string Raid = Root + "Raid/{0:000}/{1}";
        public const string RaidTitleCall = Root + "Raid/{0:000}/event_title_call_{0:000}_ch_{1:000}";
        public const string IdleEventTitleCall = Root + "IdleEvent/{0:000}/event_title_call_{0:000}_ch_{1:000}";
        public const string IdleEventCharacter = Root + "IdleEvent/Character/";
        public const string LoginBonus = Root + "LoginBonus/{0}";
        public const string TitleFolder = Root + "Title/";
        public const string Anniversary = Root + "Anniversary/{0}";
        public const string Nuts = Root + "MiniGame/Nuts/";

        /// <summary>{0} is a number of two digits, starting with 01. The result screen knows how many there are.</summary>
        public const string NutsResult = Nuts + "nuts_result_{0}";
        public const string NutsStart = Nuts + "nuts_start";
    }
}
