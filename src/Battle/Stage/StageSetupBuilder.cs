/*
 * Turns a stage's definition, the player's teams and the skill deck into the StageSetup from which
 * a session starts. The static Build makes a builder for one use, and its private namesake creates
 * gimmicks, pieces, party, enemies and targets and puts them together. Skills of the deck act in
 * three ways: some are summed into plain numbers, some are applied to couriers or enemies, and all
 * are handed on to the courier models and the deck bonus. Party and enemies both draw from the
 * shared dice, so the same seed only gives the same stage while their order stays as it is.
 */
using Shared.Extension;

namespace Ostra.InGame;

/// <summary>Makes the models of a stage out of its definition, the player's teams and the skill deck.</summary>
/// <remarks>Skills that reach random couriers or enemies draw from the shared dice: seed them first.</remarks>
public sealed class StageSetupBuilder
{
    readonly StageParameter _stage;
    readonly SkillDeckEffects? _skillDeck;
    /// <summary>
    /// Empty without a skill deck, so that sums give 0 and loops do nothing, with no check for
    /// null.
    /// </summary>
    readonly IReadOnlyList<SkillDeckSkill> _effects;
    /// <summary>
    /// One table for the whole stage: the courier models and the setup's SkillDeckBonus get this
    /// same dictionary.
    /// </summary>
    readonly IReadOnlyDictionary<PieceType, float> _pieceTypeRates;
    readonly StageKey _key;

    StageSetupBuilder(StageParameter stage, StageKey key, SkillDeckEffects? skillDeck)
    {
        _stage = stage;
        _key = key;
        _skillDeck = skillDeck;
        _effects = skillDeck?.Skills ?? [];
        _pieceTypeRates = SpecialPieceRates(key.Type);
    }

    /// <param name="decks">The teams; all stages but raids take one.</param>
    public static StageSetup Build(
        StageParameter stage, StageKey key, string stageDetailId, string stageLabel,
        IReadOnlyList<IReadOnlyList<PartyCharacterProfile>> decks, SkillDeckEffects? skillDeck = null) =>
        new StageSetupBuilder(stage, key, skillDeck).Build(stageDetailId, stageLabel, decks);

    StageSetup Build(string stageDetailId, string stageLabel, IReadOnlyList<IReadOnlyList<PartyCharacterProfile>> decks)
    {
        // The pieces are created with these copies, and the setup must hold the same list, not a
        // second copy.
        var gimmicks = StagePieces.CopyGimmicks(_stage.GimmickModels);
        var (pieces, largePieces) = StagePieces.Create(_stage.FieldPieces, gimmicks);
        // The party comes before the enemies: swapping them would change who is drawn for a given
        // seed.
        var party = BuildParty(decks);
        var enemies = BuildEnemies();
        // Several entries for the same piece are added up: counts of 2 and 3 make 5. Without the
        // grouping, the repeated key would make ToDictionary throw.
        var fallEffects = _stage.FallPieceEffectParameters.GroupBy(effect => effect.PieceData);
        // The sums for moves and weak pieces are cut off at 0, so a deck can't make a stage harder
        // through them: a sum of -2 moves leaves MoveCount as defined.
        return new()
        {
            Key = _key,
            StageDetailId = stageDetailId,
            StageLabel = stageLabel,
            StageParameter = _stage,
            FallPieceEffectCounts = fallEffects.ToDictionary(same => same.Key, same => same.Sum(effect => effect.Count)),
            Gimmicks = gimmicks,
            Pieces = pieces,
            LargePieces = largePieces,
            SkillDeckBonus = new(_skillDeck?.PartsByColor, _effects, _pieceTypeRates),
            Party = party,
            Enemies = enemies,
            Targets = BuildTargets(),
            MoveCount = _stage.MoveCount + (int)MathF.Round(Math.Max(0, Sum(SkillTargetType.Move))),
            BgmId = _stage.BgmId,
            PieceAppearanceWeights = _stage.PieceAppearanceWeights,
            RankScores = new Dictionary<ScoreRank, long>
            {
                [ScoreRank.D] = _stage.RankScoreD,
                [ScoreRank.C] = _stage.RankScoreC,
                [ScoreRank.B] = _stage.RankScoreB,
                [ScoreRank.A] = _stage.RankScoreA,
                [ScoreRank.S] = _stage.RankScoreS,
            },
            WeakPieceScoreBonus = Math.Max(0, Sum(SkillTargetType.SumScore, SkillWhyType.WeakPiece) / 100),
            PieceTypeScoreBonus = PieceTypeBonus(),
        };
    }

    /// <summary>What each courier of the team gains by a clear, the skill deck's share included.</summary>
    public static int GainedExp(StageParameter stage, SkillDeckEffects? skillDeck)
    {
        if (skillDeck is null) return stage.GainExp;
        var rewardEffects = skillDeck.Skills.Where(effect => effect.IsWhenAndTarget(SkillWhenType.OnClear, SkillTargetType.ClearReward));
        var percent = rewardEffects.Where(effect => effect.IsWhy(SkillWhyType.CharacterExp)).Sum(effect => effect.EffectValue);
        // A sum of 0 or less changes nothing. Halves round to the even number: 50 with 25 percent
        // more is 62.5, which gives 62.
        return percent > 0 ? (int)MathF.Round(stage.GainExp * (1 + percent / 100)) : stage.GainExp;
    }

    /// <summary>
    /// Without a reason, effects count whatever their reason is.
    /// </summary>
    float Sum(SkillTargetType target, SkillWhyType? why = null)
    {
        var effects = _effects.Where(effect => effect.IsWhenAndTarget(SkillWhenType.OnInitialize, target));
        if (why is not null) effects = effects.Where(effect => effect.WhyType == why);
        return effects.Sum(effect => effect.EffectValue);
    }

    /// <summary>
    /// Doesn't look at the target of an effect, so whoever applies it has to: PieceTypeBonus
    /// filters by it, and EnemyModel.ApplyDeckEffect ignores targets other than the attack turn.
    /// </summary>
    IEnumerable<SkillDeckSkill> InitialEffects(SkillWhyType why) =>
        _effects.Where(effect => effect.IsWhen(SkillWhenType.OnInitialize) && effect.IsWhy(why));

    PartyDeck? BuildParty(IReadOnlyList<IReadOnlyList<PartyCharacterProfile>> decks)
    {
        // Without a party, the setup's EventPointRate only has the skill deck's share, and the
        // session sees an empty team.
        if (decks.Count == 0) return null;
        var parties = new List<IReadOnlyList<PartyCharacterModel>>();
        foreach (var deck in decks)
        {
            // Positions start at 1 again in each team. The list is needed because effects change
            // these models; a lazy query would make new ones on each pass.
            var party = deck.Select((profile, at) => new PartyCharacterModel(at + 1, profile, _pieceTypeRates, _effects)).ToList();
            // Each effect draws anew, so one courier can be hit by several. If fewer couriers
            // benefit than OptionValue asks for, all of them get it.
            foreach (var effect in InitialEffects(SkillWhyType.RandomChara))
                foreach (var character in party.FindAll(each => each.BenefitsFrom(effect)).Shuffle().Take(effect.OptionValue))
                    character.ApplyRandomCharaEffect(effect);
            // In a raid, each of these effects of the skill deck only helps one team, whose index (from 0) is in OptionValue.
            if (_key.Type == StageType.Raid)
                foreach (var effect in InitialEffects(SkillWhyType.RaidEvent).Where(effect => effect.OptionValue == parties.Count))
                    foreach (var character in party) character.ApplyPowerEffect(effect);
            // Added only now, because the raid effects above use the count as this team's index:
            // it is 0 while the first team is built.
            parties.Add(party);
        }
        return new(parties);
    }

    List<EnemyModel> BuildEnemies()
    {
        // Numbers start at 1 in the order of the definition; BuildTargets counts the same way,
        // which ties a target to its enemy.
        var enemies = _stage.Enemies.Select((parameter, at) => new EnemyModel(at + 1, parameter)).ToList();
        // Enemies that never attack by turns are left out of the draw, as a longer wait would mean
        // nothing to them.
        foreach (var effect in InitialEffects(SkillWhyType.RandomEnemy))
            foreach (var enemy in enemies.Where(enemy => enemy.HasSkill).ToList().Shuffle().Take(effect.OptionValue)) enemy.ApplyDeckEffect(effect);

        // Model and parameter are matched by position. The shuffle above works on a separate list,
        // so this order still holds.
        for (var i = 0; i < enemies.Count; i++)
        {
            var boss = _stage.Enemies[i] switch
            {
                BossEnemyParameter own => own,
                // A sub-boss has the hit points of its boss, and the boss stands first.
                BossSubEnemyParameter => _stage.Enemies[0] as BossEnemyParameter
                    ?? throw new InvalidDataException("a stage with a sub-boss needs a boss as its first enemy"),
                _ => null,
            };
            // A sub-boss also takes over the weaknesses and immunities. Normal enemies are skipped
            // and stay at 0 hit points, since they are beaten by their targets.
            if (boss is not null) enemies[i].SetupHp(boss.Hp, boss.WeakPieces, boss.VoidPieces, boss.WeakRate);
        }
        return enemies;
    }

    List<StageTargetModel> BuildTargets()
    {
        var targets = new List<StageTargetModel>();
        for (var i = 0; i < _stage.Enemies.Count; i++)
        {
            // Bosses have no targets here but still use up their index, so the numbers below stay
            // in step with the enemies.
            if (_stage.Enemies[i] is not NormalEnemyParameter enemy) continue;
            for (var j = 0; j < enemy.TargetPieceParameters.Count; j++)
            {
                var target = enemy.TargetPieceParameters[j];
                // Three numbers are set aside for each enemy: the first target of the second enemy
                // gets 1 * 3 + 0 + 1 = 4. They are only distinct while no enemy has more than
                // three targets.
                targets.Add(new(i + 1, i * 3 + j + 1, target.PieceData.Color, target.PieceData.Type, target.Count, target.GimmickType,
                    target.PieceStatusType));
            }
        }
        return targets;
    }

    Dictionary<PieceType, float> PieceTypeBonus()
    {
        var bonus = new Dictionary<PieceType, float>();
        foreach (var effect in InitialEffects(SkillWhyType.PieceType).Where(effect => effect.IsTarget(SkillTargetType.SumScore)))
        {
            var named = (PieceType)effect.OptionValue;
            // An effect names one type but reaches all its relatives: the whole
            // CharaSkillPieceTypes group if the type is in it, otherwise its family.
            var family = InGameConst.CharaSkillPieceTypes.Contains(named) ? InGameConst.CharaSkillPieceTypes : InGameConst.FamilyOf(named);
            // Bonuses add up instead of multiplying: 20 and 30 percent make 1.5, not 1.56.
            foreach (var type in family) bonus[type] = bonus.GetValueOrDefault(type, 1) + effect.EffectValue / 100;
        }
        return bonus;
    }

    /// <summary>Returns the score factors by piece type. A combined piece adds up the bonuses of both pieces: 150 % and 120 % make 170 %.</summary>
    static Dictionary<PieceType, float> SpecialPieceRates(StageType type)
    {
        // Marathon stages read a set of percentages of their own.
        var prefix = type == StageType.Marathon ? "event_" : "";
        float Percent(string piece) => InGameParameter.Get($"{prefix}{piece}_piece_score_percentage", 0);
        var kick = Percent("kick");
        var punch = Percent("punch");
        var fire = Percent("fire");
        // Percentages become factors, with 100 as neutral. Combined pieces subtract 100 so that
        // the base counts once: with punch at 150, two punches give (2 * 150 - 100) / 100 = 2.
        return new()
        {
            [PieceType.KickVertical] = kick / 100,
            [PieceType.KickHorizontal] = kick / 100,
            [PieceType.Punch] = punch / 100,
            [PieceType.Fire] = fire / 100,
            [PieceType.PunchKick] = (punch + kick - 100) / 100,
            [PieceType.PunchPunchVertical] = (2 * punch - 100) / 100,
            [PieceType.PunchPunchHorizontal] = (2 * punch - 100) / 100,
            [PieceType.KickKick] = (2 * kick - 100) / 100,
            [PieceType.FireKick] = (kick + fire - 100) / 100,
            [PieceType.FirePunch] = (fire + punch - 100) / 100,
            [PieceType.FireFire] = (2 * fire - 100) / 100,
            [PieceType.Fall] = Percent("fall") / 100,
            [PieceType.TrapDrum] = Percent("drum") / 100,
            [PieceType.TrapCone] = Percent("cone") / 100,
        };
    }
}
