namespace Ostra.InGame.Define.Parameter;

/// <summary>An additional effect of a courier's skill. <see cref="Record"/> holds its values, as texts.</summary>
public sealed record SubSkill(SubSkillType Kind, string Description, ISubSkillEffect Record)
{
    public string WideDescription => Description.JoinLines();
}
