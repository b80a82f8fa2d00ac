using System.Globalization;

namespace Ostra.InGame.Define.Parameter;

/// <summary>The skill that a courier puts on the board as a piece when its gauge is full.</summary>
public sealed record MainSkill
{
    /// <param name="triggerCount">How many pieces of the courier's colour fill its gauge.</param>
    public MainSkill(string name, ISkillCharacterEntity row, int triggerCount)
    {
        Name = name;
        Record = row;
        TriggerCount = triggerCount;
        Description = Describe(row, row.Description.Replace(' ', '\u00A0'));
    }

    public ISkillCharacterEntity Record { get; }
    public string Name { get; }
    public string Description { get; }
    public string WideDescription => Describe(Record, Record.Description.JoinLines());
    public int TriggerCount { get; }
    public string TriggerDescription => Format(LocalizedText.Get("skill-parameter-trigger-description"), TriggerCount);

    /// <summary>The cells that the skill reaches, or what else it does to the board.</summary>
    public SkillShape Kind => (SkillShape)Record.TypeId;
    /// <summary>Whether the skill can be used only <see cref="UseCount"/> times in a battle.</summary>
    public bool HasUseCount => Record.IsUseCount;
    public int UseCount => Record.UseCount;
    public SkillPieceEnemyEffect AfterEffectType => (SkillPieceEnemyEffect)Record.AfterEffectTypeId;
    public int AfterEffectCount => Record.AfterCount;

    static string Describe(ISkillCharacterEntity row, string format)
    {
        string[] values = (SkillShape)row.TypeId switch
        {
            SkillShape.Random => [Color(row.Value1)],
            SkillShape.RandomChange =>
                [row.Value1, Color(row.Value2), string.Join(LocalizedText.Get("skill-parameter-colors"), row.Value3.Split(',').Select(Color))],
            SkillShape.RandomChangePunch or SkillShape.RandomChangeKick => [row.Value1, Color(row.Value2)],
            _ => [row.Value1, row.Value2, row.Value3],
        };
        var text = Format(format, values);
        if (row.IsUseCount) text += Format(InGameTextConstants.Get("skill_use_count_description", ""), row.UseCount);
        if (row.AfterEffectTypeId is >= 1 and <= 3)
            text += "\n" + Format(InGameTextConstants.Get($"after_effect_description_{row.AfterEffectTypeId}", ""), row.AfterCount);
        return text;
    }

    static string Color(string value) => InGameConst.ColorTypeNames[value];
    static string Format(string format, params object[] values) =>
        KoreanParticles.ChooseForms(string.Format(CultureInfo.InvariantCulture, format, values));
}
