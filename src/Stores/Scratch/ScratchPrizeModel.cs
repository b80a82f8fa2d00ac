using System.Globalization;
using Shared.Utility;

namespace Ostra.Stores;

/// <summary>
/// One prize. Ordinary prizes are won whenever they are drawn. Rare ones are limited for all
/// players together: those who draw one report the time to the backend, and the first ones win.
/// </summary>
public sealed class ScratchPrizeModel(ScratchBaseEntity scratch, ScratchPrizeEntity prize)
{
    const int ScoreHorizonMonths = 6, CountedPeriodMonths = 4, TieBreakDigitCount = 6, ScoreScale = 100_000, AlreadyRegisteredErrorCode = 25104;
    List<ScratchWinnerDto>? _winners;

    public ScratchPrizeEntity Prize => prize;
    public PrizeGrade Grade => (PrizeGrade)prize.PrizeGrade;

    /// <summary>Whether the prize is sent by post. The player receives no item in the game then.</summary>
    bool IsRealItem => prize.IsUseRanking && (ItemType)prize.ItemType is (ItemType.None or ItemType.RealGoods);
    int RankingId => scratch.SendRankingBaseValue + prize.PrizeGrade;
    bool HasWon => ScratchAPI.FindPrize(scratch.ScratchEventId, Grade) is { IsWinning: true };

    public bool CanBeDrawn => !prize.IsUseRanking || !HasWon && (_winners?.Count ?? 0) < prize.MaxWinningNum;

    /// <exception cref="InvalidOperationException">The winners haven't been fetched yet.</exception>
    public bool IsInWinners() =>
        (_winners ?? throw new InvalidOperationException("ランキングリスト取得を先に行ってください (load the winners first)")).Exists(winner => winner.IsMe);

    // The order of the winners

    DateTime Start => TimeUtility.Parse(scratch.StartDate);

    /// <summary>Returns the score to report now. It is higher the earlier a card is scratched.</summary>
    long Score()
    {
        var now = TimeUtility.NowSeconds;
        return (TimeUtility.ToSeconds(Start.AddMonths(ScoreHorizonMonths)) - now) * ScoreScale + TieBreak(now);
    }

    /// <summary>
    /// Returns the lowest score that counts. As scores fall with time, lower ones
    /// were reported more than four months after the start of the lottery.
    /// </summary>
    long ScoreThreshold() =>
        (TimeUtility.ToSeconds(Start.AddMonths(ScoreHorizonMonths)) - TimeUtility.ToSeconds(Start.AddMonths(CountedPeriodMonths))) * ScoreScale;

    /// <summary>Returns a number that distinguishes players who scratched in the same second.</summary>
    static long TieBreak(long time)
    {
        var letters = AccountAPI.GetUserId().Sum(letter => letter);
        var digits = 1;
        for (var i = 0; i < TieBreakDigitCount; i++, time /= 10) digits += (int)(time % 10);
        return letters * digits;
    }

    public async Task EnsureRegistered(CancellationToken cancellation)
    {
        if (ScratchAPI.FindPrize(scratch.ScratchEventId, Grade) is not null) return;
        if (prize.IsUseRanking)
        {
            try
            {
                await GameApi.Instance.RegisterRanking(RankingId, cancellation);
            }
            catch (BackendErrorException known) when (known.ErrorCode == AlreadyRegisteredErrorCode) { }
            catch (Exception failure) when (!cancellation.IsCancellationRequested)
            {
                throw new ScratchGotoTitleException($"80002_{RankingId}", failure);
            }
        }
        ScratchAPI.AddPrize(scratch.ScratchEventId, Grade);
    }

    public async Task SendScore(CancellationToken cancellation)
    {
        try
        {
            await GameApi.Instance.SendScratchRankingScore(RankingId, Score, cancellation);
        }
        catch (Exception failure) when (!cancellation.IsCancellationRequested)
        {
            throw new ScratchGotoTitleException($"80003_{RankingId}", failure);
        }
    }

    public async Task FetchWinners(CancellationToken cancellation)
    {
        _winners = null;
        if (!prize.IsUseRanking) return;
        try
        {
            var me = AccountAPI.GetDisplayableUserId();
            var least = ScoreThreshold();
            _winners =
            [
                .. from user in await GameApi.Instance.FetchRankingUserList(RankingId, 1, prize.MaxWinningNum, cancellation)
                   where user.Score >= least
                   select new ScratchWinnerDto(user.UserSubId, user.UserSubId == me, user.Score),
            ];
        }
        catch (Exception failure) when (!cancellation.IsCancellationRequested)
        {
            throw new ScratchGotoTitleException($"80006_{RankingId}_1_{prize.MaxWinningNum}", failure);
        }
    }

    // Winning

    /// <summary>Gives the player a prize that they have won without finding out.</summary>
    public async Task Restore()
    {
        if (prize.IsUseRanking && !HasWon && IsInWinners()) await Award(() => { }, isRestore: true);
    }

    /// <param name="pay">Takes the card, in the same transaction in which the prize is given.</param>
    public async Task<ScratchResultDto> Award(Action pay, bool isRestore)
    {
        var result = new ScratchResultDto(scratch.ScratchEventId, Grade, TimeUtility.NowSeconds, 0);
        try
        {
            await PurchaseTransaction.DeliverAsync(() =>
            {
                pay();
                ScratchAPI.RecordWin(scratch.ScratchEventId, Grade);
                ScratchAPI.AddHistory(result);
            }, IsRealItem ? [] : [Reward(isRestore)]);
        }
        catch (GiftBoxFallbackException waiting)
        {
            // The player has won all the same. A popup says that the prize is in the gift box.
            EventBus.ExceptionHandler?.Handle(waiting);
        }
        ScratchAPI.PurgeOldHistory();
        ActionLog.Send(ActionLogType.Scratch, $"EventId:{scratch.ScratchEventId} PrizeGrade:{Grade} IsRestore:{isRestore}");
        return result;
    }

    RewardEntry Reward(bool isRestore)
    {
        var item = new ItemAmount((ItemType)prize.ItemType, prize.ItemAmount, prize.ItemId.ToString(CultureInfo.InvariantCulture));
        return RewardEntryFactory.Create(item, new(isRestore ? RewardRoute.RestoreScratch : RewardRoute.DoScratch, RankingId),
            prize.ValidateId, amount => RewardKeyFactory.ForScratch(scratch.ScratchEventId, prize.PrizeGrade, amount));
    }

    public ScratchPrizeDto View()
    {
        var type = (ItemType)prize.ItemType;
        var name = IsRealItem ? prize.RealItemName : LocalizedText.Format("scratch-prize-item-name-text-format",
            RewardLookup.GetName(type, prize.ItemId), prize.ItemAmount, RewardLookup.GetUnitWord(type, 0));
        return new(scratch.ScratchEventId, Grade, IsRealItem, prize.RealItemImageName, prize.IsUseRanking,
            new(type, prize.ItemAmount, prize.ItemId.ToString(CultureInfo.InvariantCulture)),
            TextFormat.ToNonBreakingSpaces(name), RewardLookup.GetDescription(type, prize.ItemId), prize.Description, prize.MaxWinningNum,
            _winners?.Count ?? 0);
    }
}
