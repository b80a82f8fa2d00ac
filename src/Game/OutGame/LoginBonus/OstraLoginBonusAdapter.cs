using Ostra.Stores;
using Shared.Audio;
using SharedOutGame.LoginBonus;
using ILoginBonusRewardEntity = SharedOutGame.LoginBonus.ILoginBonusRewardEntity;

namespace Ostra.OutGame.LoginBonus;

/// <summary>Connects the login bonus to this game's data, gift box and popups.</summary>
public sealed class OstraLoginBonusAdapter
    : ILoginBonusEventHandler, ILoginBonusPopupPresenter, ILoginBonusRepository, ILoginBonusResourceProvider, ILoginBonusErrorHandler
{
    OstraLoginBonusPopup? _popup;

    static OutGameMasterContainer Master => DataContainers.Instance.Outgame;
    static UserDataStore Player => DataContainers.Instance.PlayerData;

    public IReadOnlyList<IPlayerLoginBonus> PlayerLoginBonuses => Player.PlayerLoginBonusList;
    public IReadOnlyList<IPlayerLocalPeriodLoginBonus> PlayerLocalPeriodLoginBonuses => Player.PlayerLocalPeriodLoginBonusList;
    public IReadOnlyList<ILoginBonus> LoginBonuses => Master.LoginBonusList.OrEmpty();
    public IReadOnlyList<ILoginBonusFireCondition> FireConditions => Master.LoginBonusFireConditionLoginIntervalList.OrEmpty();
    public IReadOnlyList<ILoginBonusRewardEntity> Rewards => Master.LoginBonusRewardList.OrEmpty();
    public IReadOnlyList<ILoginBonusViewSet> ViewSets => Master.LoginBonusViewSetList.OrEmpty();

    public string LoginBonusSeGroup => SoundCatalogue.Group.Voice.Voice1;
    public string TapSeGroup => SoundCatalogue.Group.Se.Tap;
    public string LoginBonusSePath => "";
    public string TapSePath => SoundCatalogue.Se.Select;

    public void Save(IPlayerLoginBonus record) => RecordStore.Instance.Save((PlayerLoginBonusRecord)record);
    public void Save(IPlayerLocalPeriodLoginBonus record) => RecordStore.Instance.Save((PlayerLocalPeriodLoginBonusRecord)record);

    public Task ReceiveLoginBonus(LoginBonusInfo preview, CancellationToken cancellation)
    {
        if (preview.Days.FirstOrDefault(day => day.IsGotNow) is not { } today) return Task.CompletedTask;
        var route = new RewardRouteKey(RewardRoute.LoginBonus, [preview.LoginBonusId, today.Number]);
        // The gift is in the gift box already if an earlier attempt was interrupted before the day was saved.
        var gifts = GiftBoxAPI.GetAll().Where(gift => gift.RouteId == route.RouteText);
        if (gifts.Any(gift => TimeUtility.ParseToSeconds(gift.PresentAt) >= LastBookedDayEnd(preview))) return Task.CompletedTask;

        var item = new ItemAmount((ItemType)today.Reward.Type, today.Reward.Amount, today.Reward.OptionalId ?? "");
        var row = Master.LoginBonusRewardList.OrEmpty()
            .First(row => row.LoginBonusId == preview.LoginBonusId && row.LoginCount == today.Number);
        var description = LocalizedText.Format("ostra-login-bonus-adapter-description", preview.LoginBonusName, today.Number);
        return RewardReceiveActions.ReceiveRewardsAsync(new GiftItemDto(item, route, description, row.ValidateId,
            RewardKeyFactory.ForLoginBonus(preview.LoginBonusId, today.Number, item)), cancellation);
    }

    long LastBookedDayEnd(LoginBonusInfo bonus)
    {
        var saved = PlayerLoginBonuses.Concat(PlayerLocalPeriodLoginBonuses)
            .First(record => record.LoginBonusId == bonus.LoginBonusId && record.PrimaryIndex == bonus.PrimaryIndex);
        var next = saved.NextLoginValidateAt;
        var today = TimeUtility.DayStartOf(TimeUtility.NowSeconds);
        // If no day has been saved yet, only gifts from today count: the gift box may still contain those of an earlier comeback bonus.
        if (next == LoginBonusDefaultDates.MinimumDate || !TimeUtility.IsDate(next)) return today;
        return Math.Min(TimeUtility.ParseToSeconds(next), today);
    }

    public void RequestDetail(LoginBonusInfo info) { }
    public void ProgressLoginCount(LoginBonusInfo before) => LocalNotifications.ScheduleAll();

    public void SetupPopup(ILoginBonusEventHandler eventHandler, ILoginBonusResourceProvider resourceProvider, LoginBonusInfo info)
    {
        _popup = resourceProvider.ProvideLoginBonusPopup<OstraLoginBonusPopup>();
        _popup.Setup(eventHandler, resourceProvider, info);
    }

    public Task ShowPopupAsync(LoginBonusInfo info, CancellationToken cancellation) =>
        _popup?.ShowStaging(info, cancellation) ?? Task.CompletedTask;

    public Sprite? GetRewardSprite(LoginBonusReward reward) => ResourceLoader.LoadItemThumbSprite((ItemType)reward.Type, NumberText.OrZero(reward.OptionalId));

    // The popup loads its pictures itself, as they depend on the days that are left.
    public Sprite? GetTitleSprite(LoginBonusInfo info) => null;
    public Sprite? GetMainVisualSprite(LoginBonusInfo info) => null;
    public Sprite? GetBackgroundSprite(LoginBonusInfo info) => null;

    public T ProvideRewardPopup<T>() where T : class => Provide<OstraLoginBonusRewardPopup, T>();
    public T ProvideLoginBonusPopup<T>() where T : class => Provide<OstraLoginBonusPopup, T>();

    public (string Name, string Unit) GetRewardNameAndUnit(LoginBonusReward reward)
    {
        var type = (ItemType)reward.Type;
        var id = NumberText.OrZero(reward.OptionalId);
        var name = RewardLookup.GetName(type, id);
        if (name.Length == 0)
        {
            Log.Error($"the login calendar has {type} {id}, which has no name");
            return (ExceptionTexts.NoName, ExceptionTexts.NoName);
        }
        return (name, type switch
        {
            ItemType.Character =>
                CommonTexts.GetText("character_unit_name", LocalizedText.Get("ostra-login-bonus-adapter-character-unit-name-default")),
            ItemType.SupportCard =>
                CommonTexts.GetText("support_card_unit_name",
                    LocalizedText.Get("ostra-login-bonus-adapter-support-card-unit-name-default")),
            ItemType.Furniture =>
                CommonTexts.GetText("furniture_unit_name", LocalizedText.Get("ostra-login-bonus-adapter-furniture-unit-name-default")),
            _ => RewardLookup.GetUnitWord(type, id),
        });
    }

    public void HandleError(Exception error)
    {
        if (error is OperationCanceledException or LoginBonusException { InnerException: OperationCanceledException }) return;
        Log.Exception(error);
        const string Texts = "ostra-login-bonus-adapter-";
        if (error is not LoginBonusException failure)
        {
            ErrorPopupUtility.ShowGoToTitlePopup(LocalizedText.Get(Texts + "other-error-popup-title"), "");
            return;
        }
        var text = LocalizedText.Get(Texts + failure switch
        {
            LoginBonusSetupException => "error-setup",
            LoginBonusReceiveException => "error-receive-reward",
            LoginBonusProgressException => "error-update-progress",
            LoginBonusRewardNotFoundException => "error-reward-not-found",
            _ => "error-other",
        });
        var title = LocalizedText.Get(Texts + "error-popup-title");
        var content = $"{text}\n code: {ErrorCodes.LoginBonusErrorCode(failure)}";
        // If the calendar itself is wrong, returning to the title wouldn't help. The game goes on without it.
        if (failure is LoginBonusSetupException or LoginBonusRewardNotFoundException) ErrorPopupUtility.ShowClosePopup(title, content);
        else ErrorPopupUtility.ShowGoToTitlePopup(title, content);
    }

    static T Provide<TPopup, T>() where TPopup : class, Shared.UI.IPopupOperate where T : class =>
        AppServices.PopupProvider.Provide<TPopup>() as T ?? throw new InvalidOperationException($"{typeof(TPopup).Name} is no {typeof(T).Name}");
}
