using System.Globalization;
using Shared.Extension;
using static Ostra.NumberText;

namespace Ostra.InGame;

/// <summary>Turns the sub skill of a courier into buffs, gauge changes and board effects, and sends them to those concerned.</summary>
public sealed class SubSkillApplier
{
    static readonly int[] AllCharacterIndexes = [1, 2, 3, 4, 5, 6];

    /// <summary>
    /// The debuffs that a skill can remove. Not <see cref="BuffType.SkillGaugeNotCharge"/>:
    /// it only shows that a skill has no uses left, and nothing brings them back.
    /// </summary>
    static readonly BuffType[] DebuffTypes =
        [BuffType.ScoreDown, BuffType.SkillBan, BuffType.SkillDown, BuffType.SkillSpeedDown, BuffType.SkillSpeedStop];

    static IReadOnlyList<PartyCharacterModel> Party => PartyModel.Instance.Party;

    /// <param name="characterUniqId">The courier whose skill it is; 0 for a skill that belongs to the stage.</param>
    public void Apply(SubSkill subSkill, int characterUniqId)
    {
        var value1 = subSkill.Record.Value1;
        var value2 = subSkill.Record.Value2;
        var value3 = subSkill.Record.Value3;
        var text = DescribeSubSkill(subSkill, EffectTurns(characterUniqId, Int(value1)));
        switch (subSkill.Kind)
        {
            case SubSkillType.ScoreUpObstacle:
                Buff(AllCharacterIndexes, () => new TrapPieceScoreBuff(BuffType.ScoreUp, Turns(), Rate(value2), text, false));
                break;
            case SubSkillType.ScoreUpCharacter:
                if (Party.FirstOrDefault(character => character.CharacterUniqId == Int(value2)) is { } named) Buff([named.Index], ScoreUp(Rate(value3)));
                break;
            case SubSkillType.ScoreUpCharacterAll:
                Buff(AllCharacterIndexes, ScoreUp(Rate(value2)));
                break;
            case SubSkillType.ScoreUpCharacterRandom:
                Buff(IndexesOf(RandomCharacters(Int(value2))), ScoreUp(Rate(value3)));
                break;
            case SubSkillType.ScoreUpColor:
                Buff(AllCharacterIndexes, ScoreUpOf([(PieceColor)Int(value2)], Rate(value3)));
                break;
            case SubSkillType.ScoreUpSeries:
                Buff(IndexesOf(Party.Where(character => CharacterMasterAPI.IsOfSeries(character.CharacterMaster, Int(value2)))), ScoreUp(Rate(value3)));
                break;
            case SubSkillType.ScoreUpCombo:
                Buff(AllCharacterIndexes, () => new TurnComboScoreBuff(BuffType.ScoreUp, Turns(), Rate(value3), Int(value2), text, false));
                break;
            case SubSkillType.ScoreUpKick:
                Buff(AllCharacterIndexes, () => new KickPieceScoreBuff(BuffType.ScoreUp, Turns(), Rate(value2), text, false));
                break;
            case SubSkillType.ScoreUpPunch:
                Buff(AllCharacterIndexes, () => new PunchPieceScoreBuff(BuffType.ScoreUp, Turns(), Rate(value2), text, false));
                break;
            case SubSkillType.ScoreUpFire:
                Buff(AllCharacterIndexes, () => new FirePieceScoreBuff(BuffType.ScoreUp, Turns(), Rate(value2), text, false));
                break;
            case SubSkillType.SkillGaugeUpAll:
                Buff(AllCharacterIndexes, SpeedUp(Rate(value2)));
                break;
            case SubSkillType.SkillGaugeUpRandom:
                Buff(IndexesOf(RandomCharacters(Int(value2))), SpeedUp(Rate(value3)));
                break;
            case SubSkillType.SkillGaugeUpByPieceColor:
                Buff(IndexesOf(PartyModel.Instance.PickCharactersOfColors(-1, [(PieceColor)Int(value2)])), SpeedUp(Rate(value3)));
                break;
            case SubSkillType.ScoreUpCharacterId:
                if (CharactersWithId(Int(value2)) is { Count: > 0 } scorers) Buff(IndexesOf(scorers), ScoreUp(Rate(value3)));
                break;
            case SubSkillType.SkillGaugeUpCharacterId:
                Buff(IndexesOf(CharactersWithId(Int(value2))), SpeedUp(Rate(value3)));
                break;
            case SubSkillType.EnemySkillTurnUpOneEnemy:
                DelayEnemies(1);
                break;
            case SubSkillType.EnemySkillTurnUpTwoEnemy:
                DelayEnemies(2);
                break;
            case SubSkillType.EnemySkillTurnUpThreeEnemy:
                DelayEnemies(3);
                break;
            case SubSkillType.SkillGaugeIncreaseRandom:
                // Otherwise, the charge could be wasted on a full gauge.
                Charge(Party.Where(character => character.CanCharge).ToList().Shuffle().Take(Int(value1)));
                break;
            case SubSkillType.SkillGaugeIncreaseCharacterId:
                Charge(CharactersWithId(Int(value1)));
                break;
            case SubSkillType.DropPieceRateUp:
                var owner = Party.FirstOrDefault(character => character.CharacterUniqId == characterUniqId)?.Index ?? -1;
                Publish(new AddBoardEffectMessage(new DropRateBoardEffect((PieceColor)Int(value2), Int(value3), Turns(), text,
                    owner, false, 0)));
                break;
            case SubSkillType.TurnEndEnemyDamage:
                Publish(new AddBoardEffectMessage(new TurnEndEnemyDamageEffect(Real(value2) * 0.01f, Int(value1), text, -1, false, 0)));
                break;
            case SubSkillType.DeleteDeBuffs:
                var debuffs =
                    from character in Party
                    from buff in character.Buffs
                    where DebuffTypes.Contains(buff.Type)
                    select (character.Index, buff);
                Publish(new RemoveCharacterBuffsMessage([.. debuffs.ToList().Shuffle().Take(Int(value1))]));
                break;
        }

        int Turns() => EffectTurns(characterUniqId, Int(value1));
        Func<IBuffModel> ScoreUp(float rate) => ScoreUpOf(InGameConst.PieceColors, rate);
        Func<IBuffModel> SpeedUp(float rate) => () => new SkillSpeedBuff(BuffType.SkillSpeedUp, Turns(), rate, text, false);

        Func<IBuffModel> ScoreUpOf(IReadOnlyList<PieceColor> colors, float rate) =>
            () => new ColorScoreBuff(BuffType.ScoreUp, Turns(), colors.ToDictionary(color => color, _ => rate), text, false);

        void DelayEnemies(int count)
        {
            var enemies = BoardModel.Instance.Setup.Enemies.Where(enemy => enemy is { HasSkill: true, IsDefeated: false }).ToList().Shuffle();
            Publish(new AddEnemyAttackTurnsMessage([.. enemies.Take(count).Select(enemy => enemy.Index)], Turns()));
            // In a raid, enemies strike by the clock, and can't be delayed.
            if (enemies.Count > 0 && BoardModel.Instance.Setup.StageType != StageType.Raid)
                Publish(new ShowSkillDetailMessage(new(text, SkillDetailEffectType.Up)));
        }

        void Charge(IEnumerable<PartyCharacterModel> characters) => Publish(new AddCharacterEffectsMessage(
            [.. characters.Select(character => (character.Index, (ISkillGaugeEffect)new SkillGaugeChange(text, Real(value2) * 0.01f)))]));
    }

    /// <summary>A buff counts its own turns, so each character needs one for itself.</summary>
    static void Buff(IReadOnlyList<int> indexes, Func<IBuffModel> create) =>
        Publish(new AddCharacterBuffsMessage([.. indexes.Select(index => (index, create()))]));

    static void Publish<T>(T message) => EventBus.Instance.Publish(message);
    static IReadOnlyList<int> IndexesOf(IEnumerable<PartyCharacterModel> characters) =>
        [.. characters.Select(character => character.Index)];
    static IEnumerable<PartyCharacterModel> RandomCharacters(int count) => Party.ToList().Shuffle().Take(count);

    /// <summary>The characters with this id, in any costume, alone or in a pair.</summary>
    static List<PartyCharacterModel> CharactersWithId(int characterId)
    {
        return [.. Party.Where(character => IsNamed(character.CharacterMaster))];

        bool IsNamed(CharacterEntity? master) => master?.CharacterId == characterId || master?.CharacterId1 == characterId;
    }

    public static bool CanLastLonger(SubSkillType kind) => kind is not (SubSkillType.None or SubSkillType.SkillGaugeIncreaseRandom
        or SubSkillType.SkillGaugeIncreaseCharacterId or SubSkillType.DeleteDeBuffs or SubSkillType.TurnEndEnemyDamage);

    /// <summary>Adds the turns by which a character prolongs its own effects.</summary>
    public static int EffectTurns(int characterUniqId, int turns) =>
        turns + (Party.FirstOrDefault(character => character.CharacterUniqId == characterUniqId)?.SkillEffectTurnBonus ?? 0);

    /// <param name="turns">The duration of the effect, if it has one.</param>
    static string DescribeSubSkill(SubSkill subSkill, int turns)
    {
        var row = subSkill.Record;
        object[]? values = subSkill.Kind switch
        {
            SubSkillType.ScoreUpObstacle or SubSkillType.ScoreUpCharacterAll or SubSkillType.ScoreUpKick or SubSkillType.ScoreUpPunch
                or SubSkillType.ScoreUpFire or SubSkillType.SkillGaugeUpAll or SubSkillType.SkillGaugeIncreaseRandom
                or SubSkillType.SkillGaugeIncreaseCharacterId or SubSkillType.TurnEndEnemyDamage => [row.Value2],
            SubSkillType.ScoreUpCharacter or SubSkillType.ScoreUpCharacterRandom or SubSkillType.ScoreUpSeries or SubSkillType.SkillGaugeUpRandom
                or SubSkillType.SkillGaugeUpByPieceColor or SubSkillType.ScoreUpCharacterId or SubSkillType.SkillGaugeUpCharacterId => [row.Value3],
            SubSkillType.EnemySkillTurnUpOneEnemy or SubSkillType.EnemySkillTurnUpTwoEnemy or SubSkillType.EnemySkillTurnUpThreeEnemy =>
                [turns],
            SubSkillType.ScoreUpColor => [InGameConst.PieceColorNames[(PieceColor)Int(row.Value2)], row.Value3],
            SubSkillType.ScoreUpCombo => [row.Value2, row.Value3],
            SubSkillType.DropPieceRateUp =>
                [InGameConst.PieceColorNames[(PieceColor)Int(row.Value2)], InGameConst.DropRateTexts[Int(row.Value3)]],
            _ => null,
        };
        return values is null ? ""
            : string.Format(CultureInfo.InvariantCulture, SkillMasterAPI.GetEffectTypeDescription((int)subSkill.Kind), values).AsSentence();
    }

    static float Rate(string percent) => Real(percent) * 0.01f + 1;
}
