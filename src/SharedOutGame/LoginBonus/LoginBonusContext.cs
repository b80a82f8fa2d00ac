namespace SharedOutGame.LoginBonus;

/// <summary>Everything that the library needs from the game.</summary>
/// <param name="ResetTime">The time of day at which a new login day begins.</param>
/// <param name="DateTimeFormat">The format of all dates in the data.</param>
public sealed record LoginBonusContext(
    ILoginBonusRepository DataSource, ILoginBonusEventHandler RewardReceiver, ILoginBonusPopupPresenter PopupPresenter,
    ILoginBonusResourceProvider ViewResources, ILoginBonusErrorHandler ErrorHandler, TimeSpan ResetTime, string DateTimeFormat);
