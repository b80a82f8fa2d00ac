using System.Numerics;

namespace Ostra.InGame;

/// <summary>
/// This file: the party and its skills. Characters are identified by their index in the party, from 1.
/// This message: how far the animation of a skill has come.
/// </summary>
public sealed record SkillShotStateMessage(SkillShotState State);

public sealed record ChangeDeckMessage(int DeckIndex);

public sealed record TeamChangedMessage;

public sealed record ShowSkillDetailMessage(SkillDetailTextParameter Detail);

public sealed record AddCharacterBuffsMessage(IReadOnlyList<(int CharacterIndex, IBuffModel Buff)> Buffs);

public sealed record AddCharacterEffectsMessage(IReadOnlyList<(int CharacterIndex, ISkillGaugeEffect Effect)> Effects);

public sealed record RemoveCharacterBuffsMessage(IReadOnlyList<(int CharacterIndex, IBuffModel Buff)> Buffs);

public sealed record SetCharacterSkillStateMessage(IReadOnlyList<int> CharacterIndices, CharacterSkillState State);

public sealed record SkillRangeVisibleMessage(bool IsVisible);

/// <summary>Marks one cell of a skill's range for <paramref name="Delay"/> seconds.</summary>
public sealed record ShowSkillRangeCellMessage(BoardCell Cell, float Delay);

public sealed record HideSkillRangeMessage;

/// <summary>
/// Plays an effect on the piece with the id <paramref name="Value"/>. Despite its name, <paramref name="WorldPosition"/> is the scale of the effect.
/// </summary>
public sealed record PlayEffectMessage(string EffectName, int Value, Vector3 WorldPosition);

/// <summary>Puts the skill pieces of these characters on the board, whatever their gauges.</summary>
public sealed record SkillDeckActivateMessage(IReadOnlyList<int> CharacterIndices) : IAsyncAction;

public sealed record SkillDeckUsedMessage;

public sealed record SkillDeckCutInCueMessage;

/// <summary>The skill deck has had its turn, or there is none: the player may move.</summary>
public sealed record SkillDeckEndMessage;
