namespace Ostra.InGame;

/// <summary>Experience that a clear has brought, as a gauge shows it.</summary>
/// <param name="Level">Before the clear, like <paramref name="Start"/>.</param>
/// <param name="Steps">What this level needs, the next one, and so on; empty when nothing more can be learnt.</param>
public sealed record ExpGain(int Level, int Start, int End, int MaxLevel, IReadOnlyList<int> Steps);

// This part: the experience that the player and the crew gain by a clear.
public sealed partial class StageSession
{
    readonly Dictionary<int, ExpGain> _courierGains = [];

    public ExpGain PlayerGain { get; private set; } = new(1, 0, 0, 1, []);
    public ExpGain? GainOf(PartyCharacterModel courier) => _courierGains.GetValueOrDefault(courier.CharacterUniqId);

    void GainExperience()
    {
        var level = StatusAPI.GetLevel();
        var exp = StatusAPI.GetExp();
        StageHost.Current.GainPlayerExp(GainedExp);
        var cap = UserLevelMasterAPI.GetLevelCap();
        PlayerGain = ExpSteps.Count > 1 ? new(level, exp, StatusAPI.GetExp(), cap, ExpSteps) : new(level, exp, exp, cap, []);

        _courierGains.Clear();
        foreach (var courier in PartyModel.Instance.Party)
            if (AddExperience(courier) is { } gain) _courierGains[courier.CharacterUniqId] = gain;
    }

    /// <summary>Returns null for a courier that isn't the player's own.</summary>
    static ExpGain? AddExperience(PartyCharacterModel courier)
    {
        var id = courier.CharacterUniqId;
        if (CharacterAPI.Find(id) is not { } owned) return null;
        var level = owned.Level;
        var exp = owned.Exp;
        if (courier.LevelSteps.Count < 2 || CharacterMasterAPI.GetCharacterRarityEntity(courier.Rarity) is not { } growth)
            return new(level, exp, exp, courier.LevelCap, []);

        var cap = CharacterAPI.GetLevelCap(growth, owned.LimitBreakCount);
        // Nothing is gained beyond the level cap, but experience that the courier already has is never lost.
        var end = Math.Max(exp, Math.Min(courier.ExpAfterStage, CharacterAPI.GetNeedExp(growth, cap)));
        var reached = Math.Clamp(CharacterMasterAPI.GetLevelOfExp(growth, end), level, Math.Max(level, cap));
        CharacterAPI.SetLevelAndExp(id, reached, end);
        if (reached > level) ActionLog.Send(ActionLogType.CharaLevelUp, $"{id},{reached}");
        return new(level, exp, end, cap, courier.LevelSteps);
    }
}
