using Ostra.InGame.Define.Parameter;

namespace Ostra.Stores;

/// <summary>Asks how far the player is on this map, which decides the stories that follow.</summary>
public sealed record RefreshMapProgressAction;

/// <summary>The map is drawn: offers may come now.</summary>
public sealed record MapReadyAction;

/// <summary>All offers have been shown.</summary>
public sealed record AppealsDoneAction;

public sealed record ShowStageDetailAction(MapNode Node);
public sealed record ShowMapSkillDetailAction(IEnemyParameter Source);
public sealed record ShowAreaSelectAction(CountryType Country);
public sealed record ShowMapSelectAction(int Lap, CountryType Country);
public sealed record ShowAbroadMapSelectAction(int Lap, CountryType Country);
public sealed record ShowCountrySelectAction;

/// <summary>A locked bonus stage was tapped.</summary>
public sealed record ShowMapRankProgressAction(MapNode Node);

/// <summary>The player sets out for the stage's country, which the next loading picture shows.</summary>
public sealed record SaveLoadingCountryAction(int StageId);

public sealed record CheckNewCountryNoticeAction(CountryType Country);
public sealed record CheckReNoticeAction;
public sealed record MarkNewMapNoticeShownAction(CountryType Country);
public sealed record MarkStartStoryShownAction;
public sealed record MarkClearStoryShownAction;
public sealed record MarkAllClearStoryShownAction;
public sealed record MarkLapClearStoryShownAction;

/// <param name="SignalAppealsDone">No offers follow this.</param>
public sealed record FindUnlockableCountryAction(bool SignalAppealsDone);

/// <summary>The player has heard how it begins, or goes there now.</summary>
public sealed record MarkCountryOpenedAction(CountryType Country);

/// <summary>The road that was cleared for the first time has been celebrated.</summary>
public sealed record MarkFirstClearShownAction;

public sealed record SetMapNoticeReadAction(int NoticeId, bool Read);
public sealed record ShowSpecialIconAction;
public sealed record ShowOfficialUrlAction(string Url);
public sealed record ShowPendingNotificationAction(OapBannerDto Notification);
public sealed record ToggleShopAppealAction;
