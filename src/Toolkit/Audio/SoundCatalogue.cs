/*
 * Holds the compile-time strings by which sounds are found: asset paths of mixers, music and
 * ambience, and names of the mixer groups that play them. There is no logic or state here. A path
 * is its class's Root joined with a file name, so changing a Root moves the paths built on it.
 * Values with {0} are templates and name a clip only once formatted. As constants, the values are
 * copied into assemblies compiled against them, so those must be rebuilt after a change.
 */
namespace Shared.Audio;

/// <summary>The paths of all sounds, and the mixer groups that play them. A clip's name is the last part of its path. Callers fill in {0}.</summary>
public static partial class SoundCatalogue
{
    /// <summary>
    /// Asset paths of mixers, whereas Group holds names of groups inside a mixer. InGame comes to
    /// "Audio/Mixer/InGame".
    /// </summary>
    public static class Mixer
    {
        public const string Root = "Audio/Mixer/";
        public const string InGame = Root + "InGame";
    }

    /// <summary>Names of the mixer's groups; "BGM", "SE" and "VOICE" also carry the player's volumes.</summary>
    public static class Group
    {
        public const string Master = "Master";

        /// <summary>
        /// The names are written out instead of being built on Root, so renaming a group means
        /// editing each string that starts with it.
        /// </summary>
        public static class Bgm
        {
            public const string Root = "BGM";
            public const string Bgs1 = "BGM_BGS1";
            public const string Bgs2 = "BGM_BGS2";
        }

        public static class Se
        {
            /// <summary>Plays on the next of the five pool channels, so that effects overlap instead of cutting each other off.</summary>
            public const string Root = "SE";
            public const string Pool1 = "SE_Pool1";
            public const string Pool2 = "SE_Pool2";
            public const string Pool3 = "SE_Pool3";
            public const string Pool4 = "SE_Pool4";
            public const string Pool5 = "SE_Pool5";
            public const string Tap = "SE_Tap";
            public const string PieceDelete = "SE_Piece_Delete";
            public const string PieceFall = "SE_Piece_Fall";
            public const string PieceMatch = "SE_Piece_Match";
            /// <summary>
            /// Constant and group names differ from here to PuzzleRainbow, whose value even ends in
            /// "Fire". Search a mixer for the value, not for the constant's name.
            /// </summary>
            public const string PuzzlePunch = "SE_Piece_Delete_Punch";
            public const string PuzzleKick = "SE_Piece_Delete_Kick";
            public const string PuzzleRainbow = "SE_Piece_Delete_Fire";
            public const string InGameCommon = "SE_InGame_Common";
            public const string MoveCount = "SE_MoveCount";
            public const string Gauge = "SE_Gauge";
            public const string Attack = "SE_Attack";
            public const string Gimmick = "SE_Gimmick";
            public const string Enemy = "SE_Enemy";
            public const string Gacha1 = "SE_Gacha1";
            public const string Gacha2 = "SE_Gacha2";
            public const string Gacha3 = "SE_Gacha3";
            public const string Gacha4 = "SE_Gacha4";
            public const string Gacha5 = "SE_Gacha5";
            public const string Gacha6 = "SE_Gacha6";
            public const string Gacha7 = "SE_Gacha7";
            public const string Gacha8 = "SE_Gacha8";
            public const string Gacha9 = "SE_Gacha9";
            public const string Gacha10 = "SE_Gacha10";
            public const string LevelUp = "SE_LevelUp";
        }

        /// <summary>
        /// Inside Group, the plain name Voice means this class of group names. The clip paths are
        /// in SoundCatalogue.Voice and need that qualifier there.
        /// </summary>
        public static class Voice
        {
            public const string Root = "VOICE";
            public const string Voice1 = "VOICE_1";
            public const string Voice2 = "VOICE_2";
            public const string Voice3 = "VOICE_3";
            public const string Voice4 = "VOICE_4";
            public const string Voice5 = "VOICE_5";
            public const string Voice6 = "VOICE_6";
        }
    }

    /// <summary>Music. Events and stories name more tracks in master data; they lie below <see cref="Root"/> too.</summary>
    public static class Bgm
    {
        /// <summary>
        /// Ends with a slash, so file names are appended directly. Group.Bgm.Root is a different
        /// thing: the bare group name "BGM".
        /// </summary>
        public const string Root = "Audio/BGM/";
        /// <summary>
        /// The number is inserted without padding: 2 gives "Audio/BGM/bgm_battle2", not
        /// "bgm_battle002".
        /// </summary>
        public const string InGame = Root + "bgm_battle{0}";
        public const string BattlePinch = Root + "bgm_battle_pinch";
        public const string PuzzleClear = Root + "bgm_puzzle_clear";
        public const string Hideout = Root + "bgm_hideout";
        public const string Gachatop = Root + "bgm_gachatop";
        public const string Gacha = Root + "bgm_gacha";
        public const string Boot = Root + "bgm_boot";
        public const string BootAprilfool = Root + "bgm_boot_aprilfool";
        public const string Map = Root + "bgm_map";
        /// <summary>
        /// With 3 this gives "Audio/BGM/bgm_map3". Map is a separate path without a number, so it
        /// can't be reached by passing 0.
        /// </summary>
        public const string MapNumber = Root + "bgm_map{0}";
        public const string Outgame = Root + "bgm_outgame";
        public const string IdleBoostTime = Root + "bgm_idle_boost_time";
    }

    /// <summary>Ambience, in loops.</summary>
    public static class Bgs
    {
        public const string Root = "Audio/BGS/";
        public const string Enemy1 = Root + "bgs_enemy1";
        public const string Boss = Root + "bgs_boss";
        /// <summary>
        /// With 1 this gives the same path as Enemy1, so the two must be changed together.
        /// </summary>
        public const string EnemyNumber = Root + "bgs_enemy{0}";
        public const string Skills = Root + "bgs_skills";
        public const string Fire = Root + "bgs_fire";
    }
}
