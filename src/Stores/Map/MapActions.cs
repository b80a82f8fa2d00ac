using Ostra.InGame.Define.Parameter;

namespace Ostra.Stores;

/// <summary>Determines the player's progress on this map, which decides the stories that follow.</summary>
public sealed record RefreshMapProgressAction;

/// <summary>Everything that is new on the map has been shown: offers can follow now.</summary>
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

/// <summary>Saves the country to which the player is travelling. The next loading screen shows it.</summary>
public sealed record SaveLoadingCountryAction(int StageId);

public sealed record CheckNewCountryNoticeAction(CountryType Country);
public sealed record CheckReNoticeAction;
public sealed record MarkNewMapNoticeShownAction(CountryType Country);
public sealed record MarkStartStoryShownAction;
public sealed record MarkClearStoryShownAction;
public sealed record MarkAllClearStoryShownAction;
public sealed record MarkLapClearStoryShownAction;

/// <param name="SignalAppealsDone">Whether to publish AppealsDone afterwards.</param>
public sealed record FindUnlockableCountryAction(bool SignalAppealsDone);

/// <summary>The player has seen the opening of a country, or is travelling there.</summary>
public sealed record MarkCountryOpenedAction(CountryType Country);

/// <summary>The celebration for the first clear of a stage has been shown.</summary>
public sealed record MarkFirstClearShownAction;

public sealed record SetMapNoticeReadAction(int NoticeId, bool Read);
public sealed record ShowSpecialIconAction;
public sealed record ShowOfficialUrlAction(string Url);
public sealed record ShowPendingNotificationAction(OapBannerDto Notification);
public sealed record ToggleShopAppealAction;
