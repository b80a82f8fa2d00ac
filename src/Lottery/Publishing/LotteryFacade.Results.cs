namespace SharedOutGame.Lottery;

/// <summary>
/// Finds the winning tickets, grants their prizes and shows the results. Each ticket
/// is judged once and each prize granted once, even if the game ends in between.
/// </summary>
partial class LotteryFacade
{
    /// <summary>Judges the tickets that haven't been judged yet, of all events whose presentation period has begun.</summary>
    public static void ValidateWinning(DateTime validateAt)
    {
        var unvalidated = PossessionLotteryRepository.GetUnvalidated()
            .Where(ticket => ticket.Lottery.LotteryEvent.PresentationPeriod.HasStarted(validateAt));
        foreach (var tickets in unvalidated.GroupBy(ticket => ticket.Lottery.LotteryEvent.LotteryEventId))
            LotteryPorts.DataSource.InTransaction(() => Validate(tickets.Key, [.. tickets]));
    }

    static void Validate(int eventId, List<PossessionLottery> tickets)
    {
        List<PossessionLottery> counted = [.. tickets.DistinctBy(ticket => ticket.Lottery.EncodedNumber)];
        if (counted.Count < tickets.Count)
            Log.Warning($"{tickets.Count - counted.Count} tickets of raffle {eventId} have the number of another and don't count");
        var id = WinningLotteryRepository.NextId();
        var winners = new List<WinningLottery>();
        foreach (var grade in LotteryGradeRepository.GetByEvent(eventId))
        {
            var prize = LotteryPrizeRepository.Get(eventId, grade.LotteryGradeId);
            foreach (var winner in grade.WinningCondition.Judge(grade.LotteryEvent, counted))
            {
                winners.Add(new(id, winner.Lottery, grade, prize));
                id++;
            }
        }
        WinningLotteryRepository.SaveAll(winners);
        tickets.ForEach(ticket => ticket.MarkValidated());
        PossessionLotteryRepository.SaveAll(tickets);
    }

    public static EventWinningResult GetWinningResult(int lotteryEventId)
    {
        var winners = WinningLotteryRepository.GetByEvent(lotteryEventId).ToLookup(winner => winner.LotteryGrade.WinningGrade);
        var lotteryEvent = LotteryEventRepository.Get(lotteryEventId);
        return new(new(lotteryEvent), LotteryGradeRepository.GetByEvent(lotteryEventId).ToDictionary(grade => grade.WinningGrade, ResultOf));

        GradeResult ResultOf(LotteryGrade grade)
        {
            var prize = LotteryPrizeRepository.Get(lotteryEventId, grade.LotteryGradeId);
            return new(new(grade), new(prize), [.. winners[grade.WinningGrade].Select(winner => new WinningLotteryInfo(winner))]);
        }
    }

    /// <summary>Hands over whatever was won and hasn't been given yet, also in events that have ended meanwhile.</summary>
    public static void GrantWinningPrizes(DateTime validateAt)
    {
        var ungranted = WinningLotteryRepository.GetUngranted()
            .Where(winner => winner.Lottery.LotteryEvent.PresentationPeriod.HasStarted(validateAt));
        foreach (var winners in ungranted.GroupBy(winner => (winner.Lottery.LotteryEvent.LotteryEventId, winner.LotteryGrade.WinningGrade)))
            LotteryPorts.DataSource.InTransaction(() => Grant(winners.Key.WinningGrade, [.. winners]));
    }

    static void Grant(WinningGrade grade, List<WinningLottery> winners)
    {
        LotteryPorts.Environment.GrantGradePrizes(new(winners[0].Lottery.LotteryEvent), grade,
            [.. winners.Select(winner => new WinningLotteryInfo(winner))]);
        winners.ForEach(winner => winner.MarkGranted());
        WinningLotteryRepository.SaveAll(winners);
    }

    /// <summary>Shows the results of an event once, also to players without a ticket.</summary>
    /// <exception cref="LotteryDataMismatchException">Several events show their results at the same time.</exception>
    public static async Task PresentWinningResult(DateTime validateAt, CancellationToken cancellation)
    {
        var waiting = ParticipatedLotteryEventRepository.GetUnannounced()
            .FindAll(taken => taken.LotteryEvent.PresentationPeriod.Contains(validateAt));
        if (waiting.Count == 0) return;
        if (waiting.Count > 1) throw new LotteryDataMismatchException(
            $"Multiple lottery events are on presentation. lotteryEventIds : {string.Join(',', waiting.Select(taken => taken.LotteryEvent.LotteryEventId))}");
        var eventId = waiting[0].LotteryEvent.LotteryEventId;
        await LotteryPorts.Environment.PresentWinningResultAsync(GetWinningResult(eventId), cancellation);
        waiting[0].IsAnnouncedWinning = true;
        ParticipatedLotteryEventRepository.SaveAll(waiting);
    }
}
