/*
 * Joins up to four passes into one set of benefits. The constructor finds the master rows for each
 * type and way of buying, then the player's record, and makes an entry of them. The totals read
 * only the entries that are active at that moment. The refreshable version later replaces the
 * player's records inside the same entries, which keep their master rows.
 */
namespace Ostra;

/// <summary>The combined benefits of the player's VIP passes: gold and platinum, each bought in the app or elsewhere.</summary>
public class VipPassBenefits : VipPassBenefitQuery
{
    public VipPassBenefits()
    {
        GoldIapEntry = Build(VipPassType.Gold, inApp: true);
        GoldOutsideEntry = Build(VipPassType.Gold, inApp: false);
        PlatinumIapEntry = Build(VipPassType.Platinum, inApp: true);
        PlatinumOutsideEntry = Build(VipPassType.Platinum, inApp: false);
    }

    public VipPassEntry GoldIapEntry { get; }
    public VipPassEntry GoldOutsideEntry { get; }
    public VipPassEntry PlatinumIapEntry { get; }
    public VipPassEntry PlatinumOutsideEntry { get; }

    public bool HasAnyActivePass => Active.Any();
    /// <summary>
    /// Adds up over the active passes: 50 from one and 30 from another give 80.
    /// </summary>
    public int LoginBonusEachDayFreeCoin => Active.Sum(pass => pass.LoginBonusEachDayFreeCoin);
    public int LoginBonusEachDaySkipClock => Active.Sum(pass => pass.LoginBonusEachDaySkipClock);
    public bool EnableSkipCm => Active.Any(pass => pass.EnableSkipCm);
    public bool EnableTrainingDropUpTriple => Active.Any(pass => pass.EnableTrainingDropUpTriple);
    // These two benefits don't add up if the player has several passes.
    public int IncreaseTrainingPlayableCount => Math.Min(1, Active.Sum(pass => pass.IncreaseTrainingPlayableCount));
    /// <summary>
    /// Two active passes with 1 each sum to 2 and are cut to 1. Without an active pass it is 0.
    /// </summary>
    public int DailyFreePlayGachaCount => Math.Min(1, Active.Sum(pass => pass.DailyFreePlayGachaCount));

    /// <summary>
    /// Evaluated anew on each read, so a pass that runs out drops from the benefits without a
    /// refresh.
    /// </summary>
    IEnumerable<VipPassEntry> Active =>
        new[] { GoldIapEntry, GoldOutsideEntry, PlatinumIapEntry, PlatinumOutsideEntry }.Where(pass => pass.IsActive);

    protected static GoldPassBaseEntity? FindMaster(VipPassType type, bool inApp) =>
        inApp ? GoldPassMasterAPI.FindAvailablePaidVipPass(type) : GoldPassMasterAPI.FindAvailableFreeVipPass(type);

    static VipPassEntry Build(VipPassType type, bool inApp)
    {
        var master = FindMaster(type, inApp);
        // Looked up only when a pass is available, so a missing pass is not logged as an error.
        var benefit = master is null ? null : GoldPassMasterAPI.FindVipPass(type);
        if (master is not null && benefit is null)
        {
            // Ignore only this pass, so that the others still work.
            Log.Error($"VipPassType:{type}に紐づくGoldPassBenefitマスタが見つかりませんでした (this pass has no row with its benefits)");
            // Both rows must be null together, because the constructor of the entry throws if just
            // one is given.
            master = null;
        }
        var pass = master is null ? null : GoldPassAPI.FindLatest(master.GoldPassId);
        return type == VipPassType.Gold ? new GoldVipPassEntry(pass, master, benefit) : new PlatinumVipPassEntry(pass, master, benefit);
    }
}

/// <summary>Benefits that can be updated after a pass was bought.</summary>
public sealed class RefreshableVipPassBenefits : VipPassBenefits
{
    public void Refresh()
    {
        Refresh(GoldIapEntry, inApp: true);
        Refresh(GoldOutsideEntry, inApp: false);
        Refresh(PlatinumIapEntry, inApp: true);
        Refresh(PlatinumOutsideEntry, inApp: false);
    }

    static void Refresh(VipPassEntry entry, bool inApp) =>
        entry.Refresh(GoldPassAPI.FindLatest(FindMaster(entry.VipPassType, inApp)?.GoldPassId ?? 0));
}

/// <summary>The state of the four passes, for code that only reads it.</summary>
public sealed record VipPassStatusDto(PassPeriodState GoldInApp, PassPeriodState PlatinumInApp, PassPeriodState GoldOutsideApp,
    PassPeriodState PlatinumOutsideApp, VipPassBenefits Benefits)
{
    /// <summary>
    /// The states are read once here, while Benefits stays the live object. All four have the same
    /// type, so the compiler won't notice if their order is mixed up.
    /// </summary>
    public VipPassStatusDto(VipPassBenefits benefits) : this(
        benefits.GoldIapEntry.PeriodState, benefits.PlatinumIapEntry.PeriodState, benefits.GoldOutsideEntry.PeriodState,
        benefits.PlatinumOutsideEntry.PeriodState, benefits)
    { }
}
