/*
 * Tells what a payment was for. SpendRouteKey starts its text with the member's name, so renaming
 * a member changes what is sent.
 */
namespace Ostra;

/// <summary>What items were spent on. Sent by name.</summary>
public enum SpendRoute
{
    Debug = 0, Gacha = 1, ShopItem = 2, ShopPack = 3, TrainingStage = 4, RecoveryStamina = 5, PremiumEventPass = 6,
    InGameContinue = 7, CharacterLevelUpgrade = 8, CharacterLimitBreakUpgrade = 9, CharacterSkillUpgrade = 10,
    SupportCardLevelUpgrade = 11, SupportCardLimitBreakUpgrade = 12, RecoverySpeed = 13, StageSkip = 14, PartsLevelUpgrade = 15,
    CharacterAwakeningUpgrade = 16,
}
