namespace Ostra;

/// <summary>The notifications that the system shows while the game is in the background.</summary>
public static partial class LocalNotifications
{
    const string Channel = "wardmoth";
    const int NoticeId = 1000, StaminaId = 2000, ComebackId = 3000, IdleEventId = 4000;

    public static bool HasAppealed() => StatusAPI.GetIsPushOnAppealed();

    public static void AppealOnce()
    {
        if (HasAppealed()) return;
        RegisterChannel();
        StatusAPI.SetIsPushOnAppealed(true);
    }

    public static void RegisterChannel() =>
        Notifications.Channels[Channel] = (CommonTexts.GetText("push_channel_title"), CommonTexts.GetText("push_channel_desc"));
    public static void CancelAll() => Notifications.CancelAll();
    public static void Cancel(int id) => Notifications.Cancel(id);

    public static void ScheduleAll()
    {
        CancelAll();
        // Each notice needs an id of its own. Otherwise, the last one would replace all others.
        if (OptionAPI.IsInfoExistsAnnounceEnabled())
            foreach (var (index, notice) in LocalNotificationAPI.GetAll().Index())
                Schedule(NoticeId + index, notice.Title, notice.Desc, notice.Time);
        if (OptionAPI.Get() is { EnableStaminaFullAnnounce: true })
            Schedule(StaminaId, "push_stamina_recovery", SecondsUntilStaminaIsFull());
        Schedule(ComebackId, "push_comeback", CommonConstants.GetInt("comeback_login_interval_hour") * 3600L);
        if (NextStopOfNightRide() is { } stop)
            Schedule(IdleEventId, IdleEventTexts.GetText("push_idle_title_" + stop.Texts),
                IdleEventTexts.GetText("push_idle_desc_" + stop.Texts), stop.Seconds);
    }

    static void Schedule(int id, string texts, long seconds) =>
        Schedule(id, CommonTexts.GetText(texts + "_title"), CommonTexts.GetText(texts + "_desc"), seconds);

    static void Schedule(int id, string title, string text, long seconds)
    {
        if (seconds > 0) Notifications.Schedule(id, title, text, badge: 1, seconds);
    }

    static long SecondsUntilStaminaIsFull()
    {
        var missing = CommonConstants.GetInt("stamina_recovery_max_count") - StatusAPI.GetStaminaCount();
        if (missing < 1) return 0;
        var elapsed = Math.Max(0, TimeUtility.NowSeconds - TimeUtility.ParseToSeconds(StatusAPI.GetStaminaRecoveryDate()));
        return CommonConstants.GetLong("stamina_recovery_interval") * missing - elapsed;
    }
}
