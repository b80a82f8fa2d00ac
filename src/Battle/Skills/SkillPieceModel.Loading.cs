namespace Ostra.InGame;

/// <summary>This part: the skills that the courier has, by its awakening.</summary>
public partial class SkillPieceModel
{
    public int Rarity { get; private set; }

    void LoadSkills()
    {
        if (CharacterMasterAPI.GetCharacterBattleEntity(CharacterUniqId) is not { } battle) return;
        var awakening = CharacterAPI.Find(CharacterUniqId)?.AwakeningStatus ?? 0;
        Rarity = CharacterMasterAPI.GetEffectiveRarity(battle, awakening);

        var skills = CharacterMasterAPI.GetSkillSet(CharacterMasterAPI.GetCharacterEntity(CharacterUniqId), battle, awakening);
        AddSkill(skills, skills.MainSkillId, skills.SubSkillId);
        if (skills.MainSkillSecondId > 0 && _mainSkills.Count > 0) AddSkill(skills, skills.MainSkillSecondId, skills.SubSkillSecondId);
    }

    void AddSkill(AwakeningSkillSet skills, int mainSkillId, int subSkillId)
    {
        if (SkillMasterAPI.GetMainSkill(mainSkillId, skills.SkillName, skills.SkillGaugeMaxPieceCount) is not { } skill) return;
        _mainSkills.Add(skill);
        _shapes.Add(skill.Kind);
        _subSkills.Add(SkillMasterAPI.GetSubSkill(subSkillId));
    }
}
