namespace Ostra.InGame;

/// <summary>An effect on a unit that lasts for some turns or for the whole stage.</summary>
public interface IBuffModel
{
    BuffType Type { get; }
    string Description { get; }
    ReadOnlyReactiveProperty<int> RemainingTurns { get; }
    bool IsPermanent { get; }
    /// <summary>A turn has ended.</summary>
    void Tick();
    bool IsExpired { get; }
}

/// <summary>Changes what a removed piece scores.</summary>
public interface IScoreBuff
{
    /// <param name="matchCount">Pieces of the match that removed the piece; 0 without one.</param>
    float Rate(IPieceModel piece, int matchCount, int combo);
}

/// <summary>Changes how fast a character's gauge fills.</summary>
public interface ISkillSpeedBuff
{
    float Rate { get; }
}

/// <summary>Lengthens a character's skill effects, or shortens them when negative.</summary>
public interface ISkillEffectTurnBuff
{
    int Turns { get; }
}

/// <summary>Multiplies the strength of an enemy's skill, such as the number of moves that it takes away.</summary>
public interface ISkillPowerBuff
{
    int Power { get; }
}

/// <summary>Takes turns off an enemy's attack interval.</summary>
public interface ISkillTurnDownBuff
{
    int Turns { get; }
}
