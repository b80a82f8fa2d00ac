namespace SharedOutGame.LoginBonus;

// The interfaces that a game has to implement to use the library.

/// <summary>The lists are never null and keep their order. Saving a new record adds it to its list.</summary>
public interface ILoginBonusRepository
{
    void Save(IPlayerLoginBonus record);
    void Save(IPlayerLocalPeriodLoginBonus record);
    IReadOnlyList<IPlayerLoginBonus> PlayerLoginBonuses { get; }
    IReadOnlyList<IPlayerLocalPeriodLoginBonus> PlayerLocalPeriodLoginBonuses { get; }
    IReadOnlyList<ILoginBonus> LoginBonuses { get; }
    IReadOnlyList<ILoginBonusFireCondition> FireConditions { get; }
    IReadOnlyList<ILoginBonusRewardEntity> Rewards { get; }
    IReadOnlyList<ILoginBonusViewSet> ViewSets { get; }
}

public interface ILoginBonusEventHandler
{
    /// <summary>Grants the rewards of the day with <see cref="LoginBonusDay.IsGotNow"/>. If it fails, no progress is recorded.</summary>
    Task ReceiveLoginBonus(LoginBonusInfo preview, CancellationToken cancellation);
    void RequestDetail(LoginBonusInfo info);
    /// <param name="before">The bonus as it was before it was received. The progress has been saved by now.</param>
    void ProgressLoginCount(LoginBonusInfo before);
}

public interface ILoginBonusPopupPresenter
{
    void SetupPopup(ILoginBonusEventHandler eventHandler, ILoginBonusResourceProvider resourceProvider, LoginBonusInfo info);
    /// <summary>Ends when the popup has shown everything and is closed.</summary>
    Task ShowPopupAsync(LoginBonusInfo info, CancellationToken cancellation);
}

public interface ILoginBonusResourceProvider
{
    string LoginBonusSeGroup { get; }
    string TapSeGroup { get; }
    string LoginBonusSePath { get; }
    string TapSePath { get; }
    Sprite? GetRewardSprite(LoginBonusReward reward);
    Sprite? GetTitleSprite(LoginBonusInfo info);
    Sprite? GetMainVisualSprite(LoginBonusInfo info);
    Sprite? GetBackgroundSprite(LoginBonusInfo info);
    T ProvideRewardPopup<T>() where T : class;
    T ProvideLoginBonusPopup<T>() where T : class;
    (string Name, string Unit) GetRewardNameAndUnit(LoginBonusReward reward);
}

public interface ILoginBonusErrorHandler
{
    /// <summary>Called once for each failure that leaves the library.</summary>
    void HandleError(Exception error);
}
