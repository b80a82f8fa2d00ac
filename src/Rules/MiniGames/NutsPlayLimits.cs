/*
 * Compares today's play count with a daily limit that depends on the pass. Load has to run before
 * the answers mean anything, since the limits start at zero; Refresh then updates the play record
 * and the pass but keeps the limits and extra plays that Load read. CanPlay and Status only
 * calculate from these fields.
 */
namespace Ostra;

/// <param name="PlaysBeforeAppeal">How many plays are left before the pass that allows more is offered, including extra plays given as compensation.</param>
public sealed record NutsPlayStatus(bool CanPlay, bool ShowVipAppeal, int PlaysBeforeAppeal, int RemainingPlays, int NonVipLimit,
    int VipLimit);

/// <summary>How often the nut puzzle can still be played today.</summary>
public sealed class NutsPlayLimits(int miniGameId, MiniGameType type)
{
    PlayerMiniGameRecord? _row = MiniGameAPI.FindToday(miniGameId, type);
    bool _hasVipPass;
    int _nonVipLimit, _vipLimit, _extraPlays, _appealThreshold;

    public int MiniGameId { get; private set; } = miniGameId;
    public MiniGameType MiniGameType { get; private set; } = type;

    /// <summary>
    /// No record for today means no plays yet.
    /// </summary>
    int PlaysToday => _row?.DailyPlayCount ?? 0;

    /// <summary>Loads the limits of the nut puzzle. Other mini-games have none.</summary>
    public void Load(bool hasVipPass)
    {
        // Comes first because the extra plays below are read from the row it loads.
        Refresh(hasVipPass);
        if (MiniGameType != MiniGameType.Nuts) return;
        _nonVipLimit = MiniGameConstants.GetInt("nuts_non_vip_pass_daily_play_count_limit");
        _vipLimit = MiniGameConstants.GetInt("nuts_vip_pass_daily_play_count_limit");
        _appealThreshold = MiniGameConstants.GetInt("nuts_non_vip_pass_daily_play_count_appeal");
        _extraPlays = _row?.CompDailyPlayCount ?? 0;
    }

    public void Refresh(bool hasVipPass)
    {
        _hasVipPass = hasVipPass;
        _row = MiniGameAPI.FindToday(MiniGameId, MiniGameType);
    }

    public void Clear()
    {
        _row = null;
        // The game is forgotten too, so a later Refresh would look up id 0.
        MiniGameId = 0;
        MiniGameType = MiniGameType.None;
        _nonVipLimit = 0;
        _vipLimit = 0;
        _extraPlays = 0;
        _appealThreshold = 0;
    }

    /// <summary>
    /// Takes the pass as an argument, so a caller can ask about either case without changing the
    /// stored state.
    /// </summary>
    public bool CanPlay(bool hasVipPass) => PlaysToday < Limit(hasVipPass);

    public NutsPlayStatus Status()
    {
        var showVipAppeal = !_hasVipPass && _extraPlays < 1 && PlaysToday >= _appealThreshold;
        var threshold = _hasVipPass ? _vipLimit : _appealThreshold;
        // Without a pass, with a threshold of 3, 2 extra plays, a limit of 5 and 1 play made, this
        // is the smaller of 6 and 2 + 2, so 4.
        var playsBeforeAppeal = Math.Min(Remaining, _extraPlays + Math.Max(0, threshold - PlaysToday));
        return new(CanPlay(_hasVipPass), showVipAppeal, playsBeforeAppeal, Remaining, _nonVipLimit, _vipLimit);
    }

    /// <summary>
    /// Stays at 0 when more was played than the limit allows, as can happen once the pass has run
    /// out.
    /// </summary>
    int Remaining => Math.Max(0, Limit(_hasVipPass) - PlaysToday);

    int Limit(bool hasVipPass) => _extraPlays + (hasVipPass ? _vipLimit : _nonVipLimit);
}
