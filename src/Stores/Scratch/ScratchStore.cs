using Shared.Utility;

namespace Ostra.Stores;

/// <summary>The scratch lottery. A card is only used up once its result is known.</summary>
public sealed class ScratchStore : LazySingleton<ScratchStore>, IRefreshedStore
{
    ScratchEventService _event = new();
    List<ScratchPrizeModel> _prizes = [];
    readonly OneAtATime _draws = new();

    public Signal<ScratchEventStatusDto> TermInfo { get; } = new();
    public Signal<ScratchEventState> EntryFailure { get; } = new();
    public Signal<ScratchTopDto> TopData { get; } = new();
    public Signal<ScratchEventState> ScratchFailure { get; } = new();
    public Signal<ScratchResultDto> DrawResult { get; } = new();
    public Signal<(ScratchHistoryDto History, IReadOnlyDictionary<PrizeGrade, ScratchPrizeDto> Prizes)> History { get; } = new();
    public Signal<(int Before, int After)> AdRewardTickets { get; } = new();

    /// <summary>Whether cards can be scratched. Afterwards, the results can still be seen for a while.</summary>
    public bool IsOpen => _event.Term() == ScratchState.Open;

    public void Initialize()
    {
        _event = new();
        _prizes = [];
        if (_event.Entity is { } current)
            _prizes = ScratchMasterAPI.GetPrizes(current.PrizeGroupId).ConvertAll(prize => new ScratchPrizeModel(current, prize));
    }

    public void RegisterActions(EventBus bus)
    {
        bus.Register<RequestScratchTermInfoAction>(OnRequestTermInfo);
        bus.RegisterAsync<OpenScratchTopAction>(OnOpenTopAsync);
        bus.RegisterAsync<DoScratchAction>(OnScratchAsync);
        bus.Register<RequestScratchHistoryAction>(OnRequestHistory);
        bus.RegisterAsync<ReceiveScratchAdRewardAction>(OnAdRewardAsync);
    }

    void OnRequestTermInfo(RequestScratchTermInfoAction action)
    {
        var term = _event.Term();
        TermInfo.Publish(term switch
        {
            ScratchState.Open => new(_event.Entity!.ScratchEventId, term, Remaining(_event.Entity.EndDate), _event.GetCost().IsEnough),
            ScratchState.ReceiveTerm => new(_event.Entity!.ScratchEventId, term, Remaining(_event.Entity.PrizeReceiveEndDate), false),
            _ => new(0, term, "", false),
        });
    }

    static string Remaining(string end) =>
        end == AppConstants.UnsetText ? "" : TimeUtility.RemainingTimeText(TimeUtility.SecondsUntil(end));

    async Task OnOpenTopAsync(OpenScratchTopAction action, CancellationToken cancellation)
    {
        var term = _event.Term();
        if (term is ScratchState.None or ScratchState.Maintenance)
        {
            EntryFailure.Publish(term == ScratchState.None ? ScratchEventState.ScratchEventStateNone : ScratchEventState.Maintenance);
            return;
        }
        // Prizes can be added while the lottery is running.
        foreach (var prize in _prizes) await prize.EnsureRegistered(cancellation);
        if (!_event.IsRankingRegistered()) _event.RegisterEvent();
        foreach (var prize in _prizes) await prize.FetchWinners(cancellation);
        foreach (var prize in _prizes) await prize.Restore();
        TopData.Publish(new(_event.EventInfo(term), _prizes.ConvertAll(prize => prize.View())));
    }

    Task OnScratchAsync(DoScratchAction action, CancellationToken cancellation) => _draws.RunAsync(async () =>
    {
        switch (_event.Term())
        {
            case ScratchState.Open when _event.GetCost().IsEnough: await ScratchAsync(cancellation); break;
            case ScratchState.Open: ScratchFailure.Publish(ScratchEventState.ScratchLackOfCost); break;
            case ScratchState.ReceiveTerm: ScratchFailure.Publish(ScratchEventState.DoScratchTermEnded); break;
            case ScratchState.Maintenance: EntryFailure.Publish(ScratchEventState.Maintenance); break;
            default: ScratchFailure.Publish(ScratchEventState.ScratchEventStateNone); break;
        }
    });

    async Task ScratchAsync(CancellationToken cancellation)
    {
        var grade = new ScratchLottery().Draw(_prizes.Where(prize => prize.CanBeDrawn).Select(prize => prize.Prize));
        var won = _prizes.Find(prize => prize.Grade == grade);
        if (won?.Prize.IsUseRanking == true)
        {
            await won.SendScore(cancellation);
            await won.FetchWinners(cancellation);
            if (!won.IsInWinners()) won = null;
        }
        var result = won is null ? Miss() : await won.Award(_event.PayCost, isRestore: false);
        DrawResult.Publish(result with { TicketsLeft = _event.GetCost().ItemDto.Amount });
    }

    ScratchResultDto Miss()
    {
        var eventId = _event.Entity!.ScratchEventId;
        var result = new ScratchResultDto(eventId, PrizeGrade.None, TimeUtility.NowSeconds, 0);
        RecordStore.Instance.InTransaction(() =>
        {
            _event.PayCost();
            ScratchAPI.AddHistory(result);
        });
        ScratchAPI.PurgeOldHistory();
        ActionLog.Send(ActionLogType.Scratch, $"EventId:{eventId} PrizeGrade:{PrizeGrade.None} IsRestore:false");
        return result;
    }

    void OnRequestHistory(RequestScratchHistoryAction action)
    {
        if (_event.Entity is not { } current) return;
        var prizes = _prizes.GroupBy(prize => prize.Grade).ToDictionary(group => group.Key, group => group.First().View());
        History.Publish((ScratchAPI.GetHistoryPage(current.ScratchEventId,
            CommonConstants.GetInt("scratch_history_show_max_count")), prizes));
    }

    Task OnAdRewardAsync(ReceiveScratchAdRewardAction action, CancellationToken cancellation)
    {
        // Also give the cards if the lottery ended during the video (ReceiveTerm): they can be used in the next lottery.
        if (_event.Term() is not (ScratchState.Open or ScratchState.ReceiveTerm) || !DateAPI.IsScratchAdDue()) return Task.CompletedTask;
        var eventId = _event.Entity!.ScratchEventId;
        var held = _event.GetCost().ItemDto;
        var cards = held with { Amount = CommonConstants.GetInt("scratch_ad_reward_count") };
        RecordStore.Instance.InTransaction(() =>
        {
            ItemAcquisitionActions.NotifyAcquired(cards, new RewardRouteKey(RewardRoute.ScratchAdReward, eventId));
            DateAPI.StampScratchAd();
        });
        AdRewardTickets.Publish((held.Amount, _event.GetCost().ItemDto.Amount));
        return Task.CompletedTask;
    }
}
