using Shared.Extension;
using Shared.Utility;
using SharedOutGame.Lottery;

namespace Ostra.Stores;

/// <summary>The state of the raffle for screens: whether tickets are being handed out, or the winners shown.</summary>
public sealed class LotteryStore : LazySingleton<LotteryStore>, IRefreshedStore
{
    readonly OneAtATime _judging = new();

    public Signal<EventWinningResult> OnWinnerAnnouncement { get; } = new();
    public Signal<IReadOnlyList<LotteryPrizeRow>> OnPrizeList { get; } = new();
    public Signal<IReadOnlyList<LotteryInventoryRow>> OnInventoryList { get; } = new();
    public Signal<PossessionListInfo> OnGetPopup { get; } = new();
    public Signal<EventWinningResult> OnResultList { get; } = new();

    public LotteryModel Model { get; } = new();
    public LotteryPrizeListInfo? CurrentPrizeList => Model.CurrentPrizeList;
    public PossessionListInfo? Possession => Model.Possession;
    public bool IsDistributionLotteryTerm { get; private set; }
    public bool IsPresentationLotteryTerm { get; private set; }
    /// <summary>Whether the player has seen the results of the current raffle.</summary>
    public bool IsWinningAnnounced => CurrentPrizeList is { } on && LotteryModel.IsWinningAnnounced(on.LotteryEvent.LotteryEventId);
    public bool IsAdRewardAvailable => Model.IsAdRewardAvailable(TimeUtility.Now);
    public static bool IsUnderMaintenance => CommonConstants.GetInt("lottery_enable_function") == 0;

    void IRefreshedStore.Initialize() => Initialize(VipPassStore.Instance.HasActivePass, TimeUtility.Now);

    /// <summary>Loads the current raffle. Players with a VIP pass get today's tickets in the gift box.</summary>
    /// <param name="hasGoldPass">Whether the player has any VIP pass, gold or platinum.</param>
    public void Initialize(bool hasGoldPass, DateTime now)
    {
        try
        {
            Model.Reload(now);
            Model.ApplyGoldPassPublishLimit(hasGoldPass);
            UpdateTerms(now);
            if (Model.IsGoldPassDailyRewardAvailable(hasGoldPass, now)) Model.GrantGoldPassDailyReward(now);
        }
        catch (Exception mistaken)
        {
            // Errors in the master data, such as two raffles at once, must not keep players out of the game.
            Log.Exception(mistaken);
        }
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<LotteryReplayAnnouncementAction>(OnReplay);
        bus.Register<LotteryOpenPrizeListAction>(_ => OnPrizeList.Publish(ListPrizes()));
        bus.Register<LotteryOpenInventoryAction>(_ => OnInventoryList.Publish(ListTickets()));
        bus.Register<LotteryOpenGetPopupAction>(OnOpenGetPopup);
        bus.Register<LotteryOpenResultListAction>(OnOpenResultList);
        bus.RegisterAsync<LotteryAdRewardAction>(OnAdRewardAsync);
        bus.RegisterAsync<LotteryLoadAction>(OnLoadAsync);
        bus.Register<LotteryRefreshAction>(OnRefresh);
        bus.Register<LotteryGoldPassPurchasedAction>(_ => Model.ApplyGoldPassPublishLimit(true));
    }

    public void UpdateTerms(DateTime now)
    {
        var on = CurrentPrizeList?.LotteryEvent;
        IsDistributionLotteryTerm = on is not null && on.DistributionStartAt <= now && now <= on.DistributionEndAt;
        IsPresentationLotteryTerm = on is not null && on.PresentationStartAt <= now && now <= on.PresentationEndAt;
    }

    public void Refresh()
    {
        Model.Reload(TimeUtility.Now);
        UpdateTerms(TimeUtility.Now);
    }

    // Requests of screens. Between two raffles, there is nothing to show.

    void OnRefresh(LotteryRefreshAction action) => Refresh();

    Task OnAdRewardAsync(LotteryAdRewardAction action, CancellationToken cancellation)
    {
        Model.RequestAdReward(TimeUtility.Now);
        return Task.CompletedTask;
    }

    Task OnLoadAsync(LotteryLoadAction action, CancellationToken cancellation) =>
        _judging.RunAsync(() => Model.ValidateWinningsAsync(TimeUtility.Now, cancellation));

    void OnReplay(LotteryReplayAnnouncementAction action)
    {
        if (CurrentPrizeList is { } on) OnWinnerAnnouncement.Publish(LotteryFacade.GetWinningResult(on.LotteryEvent.LotteryEventId));
    }

    void OnOpenResultList(LotteryOpenResultListAction action)
    {
        if (CurrentPrizeList is { } on) OnResultList.Publish(LotteryFacade.GetWinningResult(on.LotteryEvent.LotteryEventId));
    }

    void OnOpenGetPopup(LotteryOpenGetPopupAction action)
    {
        if (Possession is { } held) OnGetPopup.Publish(held);
    }

    public IReadOnlyList<LotteryPrizeRow> ListPrizes() =>
        [.. (CurrentPrizeList?.Prizes ?? []).Select(prize => new LotteryPrizeRow(prize, LotteryResultRow.Sum([prize])))];

    /// <summary>Lists the player's tickets by courier, then by number.</summary>
    public IReadOnlyList<LotteryInventoryRow> ListTickets() =>
    [
        .. from held in Possession?.PossessionLotteries ?? []
           let courier = CourierOn(held.Lottery)
           where courier is not null
           orderby courier.CharacterId, held.Lottery.LotteryNumber
           select new LotteryInventoryRow(held.Lottery, courier.CharacterId, courier.SkinId),
    ];

    static CharacterEntity? CourierOn(LotteryInfo ticket)
    {
        var couriers = ticket.LotteryEvent.LotteryOptionSet.Options;
        return couriers.TryGetValue(ticket.LotterySet, out var id) ? CharacterMasterAPI.GetCharacterEntity(id.ToInt()) : null;
    }
}
