namespace Ostra.InGame;

/// <summary>
/// Where the views of the battle find their sprites, effects and screens; "{0}" takes a colour, a number or a name. The
/// letter case belongs to the names: "Ef_KIll_" and "Ef_Kill_" are different assets.
/// </summary>
public static class InGameResourcePaths
{
    // Sprites
    public const string InGameSprites = "Sprite/InGame/InGame";
    public const string SkillGaugeIcon = "icon_skillgauge_piece_{0}";
    public const string CharacterDeckBackground = "img_charadeck_bg_{0:D2}";
    public const string Tile = "Sprite/InGame/Field/tile_bace_78x78";
    public const string TileInCorner = "Sprite/InGame/Field/tile_in_corner";
    public const string TileOut = "Sprite/InGame/Field/tile_out";
    public const string TileOutCorner = "Sprite/InGame/Field/tile_out_corner";
    public const string TileLine = "Sprite/InGame/Field/tile_line";
    public const string GimmickSpriteFolder = "Sprite/InGame/Piece/Gimmick/";
    public const string ChainSprites = "Sprite/InGame/Piece/Status/piece_status_chain";
    public const string ChainSprite = "piece_status_chain_{0:00}";
    public const string PieceGimmickPlate = "Sprite/InGame/Piece/Gimmick/piece_gimmick_plate";
    public const string PieceGimmickPaint = "Sprite/InGame/Piece/Gimmick/piece_gimmick_paint";

    // Effects
    public const string SpawnNormal = "Prefab/Effect/InGame/Piece/Ef_Spawn_Normal";
    public const string Hint = "Prefab/Effect/InGame/Piece/Ef_Piece_Hint";
    public const string SpawnSpecial = "Prefab/Effect/InGame/Piece/Ef_Spawn_Special";
    public const string SpawnSpecialTrail = "Prefab/Effect/InGame/Piece/Ef_Spawn_Special_Trail";
    public const string CharaSkillShot = "Prefab/InGame/Piece/CharaSkill/Ef_CharaSkillShot";
    public const string KillNormal = "Prefab/Effect/InGame/Piece/Ef_KIll_Normal";
    public const string KillNormalPunchKick = "Prefab/Effect/InGame/Piece/Ef_Kill_Normal_PunchKick";
    public const string KillNormalSpirit = "Prefab/Effect/InGame/Piece/Ef_Kill_Normal_Spirit";
    public const string KillSpecialPunch = "Prefab/Effect/InGame/Piece/Ef_Kill_Special_Punch";
    public const string KillSpecialKick = "Prefab/Effect/InGame/Piece/Ef_Kill_Special_Kick";
    public const string KillSpecialPunchKick = "Prefab/Effect/InGame/Piece/Ef_Kill_Special_PunchKick";
    public const string KillSpecialSpirit = "Prefab/Effect/InGame/Piece/Ef_Kill_Special_Spirit";
    public const string KillSpecialSpiritLine = "Prefab/Effect/InGame/Piece/Ef_Kill_Special_Spirit_Line";
    public const string KillGimmick = "Prefab/Effect/InGame/Piece/Ef_KIll_Gimmick";
    public const string Change01GimmickPipe = "Prefab/Effect/InGame/Piece/Gimmick/Ef_Change_01_Gimmick_Pipe";
    public const string Change02GimmickPipe = "Prefab/Effect/InGame/Piece/Gimmick/Ef_Change_02_Gimmick_Pipe";
    public const string KillTrap = "Prefab/Effect/InGame/Piece/Trap/Ef_KIll_Trap";
    public const string KillTrapBigDrum = "Prefab/Effect/InGame/Piece/Trap/Ef_KIll_Trap_BigDrum";
    public const string Change01TrapDrum = "Prefab/Effect/InGame/Piece/Trap/Ef_Change_01_Trap_Drum";
    public const string Change02TrapDrum = "Prefab/Effect/InGame/Piece/Trap/Ef_Change_02_Trap_Drum";
    public const string Change01TrapBigDrum = "Prefab/Effect/InGame/Piece/Trap/Ef_Change_01_Trap_BigDrum";
    public const string Change02TrapBigDrum = "Prefab/Effect/InGame/Piece/Trap/Ef_Change_02_Trap_BigDrum";
    public const string Change01TrapBox = "Prefab/Effect/InGame/Piece/Trap/Ef_Change_01_Trap_Box";
    public const string Change02TrapBox = "Prefab/Effect/InGame/Piece/Trap/Ef_Change_02_Trap_Box";
    public const string SpawnTrapSmoke = "Prefab/Effect/InGame/Piece/Trap/Ef_Spawn_Trap_Smoke";
    public const string KillTrapSmoke = "Prefab/Effect/InGame/Piece/Trap/Ef_KIll_Trap_Smoke";
    public const string DropFallCommon = "Prefab/Effect/InGame/Piece/Fall/Ef_Drop_Fall_Common";
    public const string DropFallCloverShot = "Prefab/Effect/InGame/Piece/Fall/Ef_Drop_Fall_Clover_Shot";
    public const string KillNormalSkillGauge01 = "Prefab/Effect/InGame/Piece/Ef_Kill_Normal_SkillGauge_01";
    public const string KillShuffle = "Prefab/Effect/InGame/Piece/Ef_Kill_Shuffle";
    public const string KillCharaSkill = "Prefab/Effect/InGame/Piece/Ef_KIll_CharaSkill";
    public const string ChangePieceStatusChain = "Prefab/Effect/InGame/Piece/Status/Ef_Change_{0:00}_Piece_Status_Chain";
    public const string KillPieceStatusChain = "Prefab/Effect/InGame/Piece/Status/Ef_Kill_Piece_Status_Chain";
    public const string TargetCollect = "Prefab/Effect/InGame/Piece/Ef_Target_Collect";
    public const string KillPieceGimmickPaint = "Prefab/Effect/InGame/Piece/Gimmick/Ef_Kill_Piece_Gimmick_Paint";
    public const string KillTrapTaiyaki = "Prefab/Effect/InGame/Piece/Trap/Ef_Kill_Trap_Taiyaki";
    public const string KillSkillShape = "Prefab/Effect/InGame/CharaSkill/Ef_Kill_CharaSkill_{0}";
    public const string KillCharaSkillRandomChange = "Prefab/Effect/InGame/CharaSkill/Ef_Kill_CharaSkill_RandomChange_{0}";
    public const string KillCharaSkillCircleX21 = "Prefab/Effect/InGame/CharaSkill/Ef_Kill_CharaSkill_Circle_x21";
    public const string KillCharaSkillCheckerX13 = "Prefab/Effect/InGame/CharaSkill/Ef_Kill_CharaSkill_Checker_x13";
    public const string AttackShot = "Prefab/Effect/Common/Ef_AttackShot";
    public const string KillEnemyAttackHit = "Prefab/Effect/InGame/Piece/Ef_Kill_Enemy_Attack_Hit";
    public const string MoveBonusShot = "Prefab/Effect/InGame/Piece/Ef_MoveBonusShot";

    // Screens
    public const string BossAppearNormal = "Prefab/Chara/CutIn/BossAppear_Normal";
    public const string BossAppearSpecial = "Prefab/Chara/CutIn/BossAppear_Special";
    public const string SkillDeckCutIn = "Prefab/Chara/CutIn/SkillDeckCutin";
    public const string SuccessCutIn = "Prefab/Chara/CutIn/Success";
    public const string FailView = "Prefab/InGame/UI/Fail";
    public const string ResultView = "Prefab/InGame/UI/Result";
    public const string MarathonEventResult = "Prefab/InGame/UI/MarathonEventResult";
    public const string IdleEventResult = "Prefab/InGame/UI/IdleEventResult";
    public const string ContinueView = "Prefab/InGame/UI/Continue";
    public const string ShuffleView = "Prefab/InGame/UI/Shuffle";
    public const string MoveBonusView = "Prefab/InGame/UI/MoveBonus";
    public const string MoveBonusSkipText = "Prefab/InGame/UI/MoveBonusSkipText";
    public const string ComboView = "Prefab/InGame/UI/Combo";
    public const string ComboPraise = "Prefab/InGame/UI/ComboPraise";
    public const string ShuffleFailed = "Prefab/InGame/UI/ShuffleFailed";
    public const string OrangeFont = "Font/NotoSansCJKjp-Bold_Orange_02";
    public const string BlueFont = "Font/NotoSansCJKjp-Bold_Blue_02";
    public const string RaidTimeOver = "Prefab/Event/Raid/InGame/UI/RaidTimeOver";
    public const string RaidTimeOverFail = "Prefab/Event/Raid/InGame/UI/RaidTimeOverFail";
    public const string RaidFail = "Prefab/Event/Raid/InGame/UI/RaidFail";
    public const string BossAppearRaid = "Prefab/Event/Raid/InGame/UI/BossAppear_Raid";
    public const string SkillCutinEnemyRaid = "Prefab/Event/Raid/InGame/UI/SkillCutin_Enemy_Raid";
    public const string TeamChange = "Prefab/Event/Raid/InGame/UI/TeamChange_{0:00}";
    public const string TeamCutin = "Prefab/Event/Raid/InGame/UI/TeamCutin_{0:00}";
    public const string RaidResult = "Prefab/Event/Raid/InGame/UI/RaidResult";
    public const string RaidView = "Prefab/Event/Raid/InGame/UI/{0}";
}
