/*
 * Names the states of a character's skill; None is the default.
 */
namespace Ostra.InGame;

public enum CharacterSkillState { None, SkillStandby, SkillStandbyWait, SkillStart, SkillShot }
