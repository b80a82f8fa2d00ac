using Shared.Extension;

namespace Ostra.InGame;

/// <summary>This part: the skill of an enemy, and the skill pieces of characters whose gauge is full.</summary>
public sealed partial class BoardModel
{
    /// <summary>
    /// Ids of pieces, or indexes of characters or enemies, depending on the skill.
    /// They are chosen when the skill starts, so that the view can aim at them.
    /// </summary>
    public IReadOnlyList<int> EnemySkillTargets { get; private set; } = [];

    /// <summary>The skill that an enemy is using; null otherwise.</summary>
    public EnemySkill? RunningEnemySkill { get; private set; }
    public bool IsEnemySkillRunning => RunningEnemySkill is not null;

    void RegisterSkills()
    {
        var bus = EventBus.Instance;
        bus.Register<EnemySkillStartMessage>(m =>
        {
            RunningEnemySkill = m.Skill;
            EnemySkillTargets = EnemySkillTargeting.ChooseEnemySkillTargets(m.Skill, m.Unit.Index, this);
        });
        bus.Register<EnemySkillEndMessage>(_ => RunningEnemySkill = null);
        bus.RegisterAsync<SkillDeckActivateMessage>((message, _) => PutCharaSkillPiecesAsync(message.CharacterIndices, resetGauge: false));
    }

    static bool IsAnySkillReady => PartyModel.Instance.Party.Any(character => character.IsSkillReady);

    /// <summary>
    /// Turns plain pieces into the skill pieces of the characters in <paramref name="forcedIndexes"/>
    /// and, if <paramref name="resetGauge"/>, of all whose skill is ready.
    /// </summary>
    async Task PutCharaSkillPiecesAsync(IReadOnlyList<int> forcedIndexes, bool resetGauge)
    {
        Phase = BoardPhase.CheckPutCharaSkillPiece;
        var characters = new List<PartyCharacterModel>();
        foreach (var character in PartyModel.Instance.Party)
            if (resetGauge && character.IsSkillReady || forcedIndexes.Contains(character.Index)) characters.Add(character);
        if (characters.Count == 0) return;

        var pieces = PickPiecesForSkills(characters.Count);
        Publish(new BoardPieceStateMessage(PieceState.Switch));
        Later.Call(SkillPieceDelay * 2, () =>
        {
            if (_boardState.Value == PieceState.Switch) Publish(new BoardPieceStateMessage(PieceState.Stay));
        });

        var shots = new List<(float Delay, PartyCharacterModel Character, PieceModel Piece)>();
        foreach (var character in characters)
        {
            if (pieces.Count == 0) break;
            var piece = pieces.GetAtRandom();
            pieces.Remove(piece);
            if (resetGauge && character.MainSkill is { AfterEffectType: SkillPieceEnemyEffect.DelayTurnSkill }) character.SetSkillUsable(false);
            shots.Add((Dice.Shared.Range(0, SkillPieceDelay), character, piece));
        }

        // Strictly in the order of the delays, whatever the frame rate, so that a replay puts them in the same order.
        var waited = 0f;
        foreach (var (delay, character, piece) in shots.OrderBy(shot => shot.Delay))
        {
            await Wait.Seconds(delay - waited);
            waited = delay;
            character.UseSkill(resetGauge);
            Publish(new PutSkillPieceMessage(piece.Id, character.CharacterUniqId, false, [character.Index]));
        }
    }

    /// <summary>Picks random plain pieces, but always the same one in the first turn of a lesson.</summary>
    List<PieceModel> PickPiecesForSkills(int count)
    {
        if (!_isTutorialPlay || Turn != 1) return PickPlainPieces(count);
        return PieceAt(new(3, 2)) is { } lessonPiece ? [lessonPiece] : [];
    }
}
