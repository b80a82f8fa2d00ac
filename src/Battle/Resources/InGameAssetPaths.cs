namespace Ostra.InGame;

/// <summary>The paths of the battle's sprites and views. A name without a folder is a sprite of the sheet declared above it.</summary>
public static class InGameAssetPaths
{
    public static class Sprites
    {
        public const string Base = "Sprite/InGame/";

        public static class Pieces
        {
            public const string Base = Sprites.Base + "Piece/";
            public const string Common = Base + "piece_common";
            public const string Normal = "piece_{0}";
            public const string Kick = "piece_special_kick_{0}";
            public const string Punch = "piece_special_punch_{0}";
            public const string Spirit = "piece_special_spirit";
            public const string Pipe = Base + "Gimmick/piece_gimmick_pipe";
            public const string PipeOfStrength = "piece_gimmick_pipe_{0:00}";
            public const string SteelFrame = Base + "Gimmick/piece_gimmick_steelframe";
            public const string SteelFrameImage = "img-piece_gimmick_steelframe";
            public const string Plate = Base + "Gimmick/piece_gimmick_plate";
            public const string Rail = Base + "Gimmick/piece_gimmick_rail";
            public const string RailImage = "img-piece_gimmick_rail_{0}";
            public const string Warp = Base + "Gimmick/piece_gimmick_warp";
            public const string WarpForeground = "piece_gimmick_warp_fg_{0}";
            public const string WarpLight = "piece_gimmick_warp_light_{0}";
            public const string WarpAll = "piece_gimmick_warp_all_{0}";
            public const string WarpOfId = "piece_gimmick_warp_{0}";
            public const string Clover = Base + "Fall/piece_fall_clover";

            public static class Traps
            {
                public const string Base = Pieces.Base + "Trap/";
                public const string Drum = Base + "piece_trap_drum";
                public const string DrumOfStrength = "piece_trap_drum_{0:D2}";
                public const string DrumOfColor = "piece_trap_drum_{0}_{1:D2}";
                public const string DrumLid = Base + "piece_trap_drum_lid";
                public const string DrumEffect = "piece_trap_drum_{0}_eff";
                public const string BigDrum = Base + "piece_trap_big_drum_01";
                public const string BigDrumOfStrength = "piece_trap_big_drum_{0:D2}";
                public const string BigDrumOfColor = "piece_trap_big_drum_{0}_{1:D2}";
                public const string BigDrumLid = Base + "piece_trap_big_drum_lid";
                public const string BigDrumEffect = "piece_trap_big_drum_{0}_eff";
                public const string Cone = Base + "piece_trap_cone";
                public const string Box = Base + "piece_trap_box";
                public const string BoxOfStrength = "piece_trap_box_{0:D2}";
                public const string BoxOfColor = "piece_trap_box_{0}_{1:D2}";
                public const string Taiyaki = Base + "piece_trap_taiyaki";
                public const string Smoke = Base + "piece_trap_smoke";
                public const string SmokeOfStrength = "piece_trap_smoke_{0:D2}";
            }
        }

        public static class Effects
        {
            public const string Base = "Sprite/Effect/";
            public const string Shot = Base + "Common/ef_shot_{0}";
            public const string PinkShot = Base + "Common/ef_shot_pink";
        }
    }

    public static class Views
    {
        public const string Base = "Prefab/InGame/";

        public static class Pieces
        {
            public const string Base = Views.Base + "Piece/";
            public const string WarpLine = Base + "Gimmick/Piece_Gimmick_Warp_Line_{0}";
            public const string Drum = Base + "Trap/Piece_Trap_Drum";
            public const string BigDrum = Base + "Trap/Piece_Trap_BigDrum";
            public const string Cone = Base + "Trap/Piece_Trap_Cone";
            public const string WoodenBox = Base + "Trap/Piece_Trap_WoodenBox";
            public const string TaiyakiMaker = Base + "Trap/Piece_Trap_Taiyakimachine";
            public const string Smoke = Base + "Trap/Piece_Trap_Smoke";
            public const string Fall = Base + "Fall/Piece_Fall_Common";
        }
    }

    public static class CutIns
    {
        public const string Base = "Prefab/Chara/CutIn/";
        public const string NormalEnemy = Base + "SkillCutin_Enemy_Normal";
        public const string SpecialEnemy = Base + "SkillCutin_Enemy_Special";
        public const string NormalCharacter = Base + "SkillCutin_Chara_Normal";
        public const string SuperSet = Base + "SkillCutin_Chara_SuperSet";
        public const string Set = Base + "SkillCutin_Chara_Set";
        public const string SpecialCharacter = Base + "SkillCutin_Chara_Special";
        public const string FullScreen = Base + "SkillCutin_Chara_FullScreen";
        public const string FullScreenSet = Base + "SkillCutin_Chara_FullScreenSet";
    }

    public static class Effects
    {
        public const string Base = "Prefab/Effect/InGame/";
        public const string PieceRange = Base + "Piece/Ef_Piece_Range";

        public static class Skills
        {
            public const string Base = Effects.Base + "CharaSkill/";
            public const string Horizontal24 = Base + "Ef_Kill_CharaSkill_Horizontal_x24";
            public const string DiagonalCross9 = Base + "Ef_Kill_CharaSkill_DiagonalCross_x9";
            public const string Square9 = Base + "Ef_Kill_CharaSkill_Square_x9";
            public const string Cross15 = Base + "Ef_Kill_CharaSkill_Cross_x15";
            public const string Cross8 = Base + "Ef_Kill_CharaSkill_Cross_x8";
        }
    }

    /// <summary>Folder of the view settings, one for each character that needs one.</summary>
    public const string CutInViewSettings = "ViewSettings/CutinViewSettings";
}
