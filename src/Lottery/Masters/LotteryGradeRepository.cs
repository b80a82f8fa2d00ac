/*
 * Joins the rows of an event's grades with the event itself and the condition for winning. Both
 * lookups end in Make, which checks the row.
 */
namespace SharedOutGame.Lottery;

public static class LotteryGradeRepository
{
    /// <summary>
    /// Returns null if the grade belongs to another event, but a row that is found can still throw
    /// in Make.
    /// </summary>
    public static LotteryGrade? Find(int eventId, int gradeId)
    {
        var grade = LotteryPorts.DataSource.LotteryGrades.FirstOrDefault(row => row.LotteryGradeId == gradeId && row.LotteryEventId == eventId);
        return grade is null ? null : Make(grade, LotteryEventRepository.Get(eventId));
    }

    public static List<LotteryGrade> GetByEvent(int eventId)
    {
        // Grades without an event's rows count as broken data, so an empty list is never returned.
        var rows = LotteryPorts.DataSource.LotteryGrades.Where(row => row.LotteryEventId == eventId).ToArray();
        if (rows.Length == 0) throw new LotteryDataMismatchException($"Grades is not found. lotteryEventId: {eventId}");
        var lotteryEvent = LotteryEventRepository.Get(eventId);
        return [.. rows.Select(row => Make(row, lotteryEvent))];
    }

    static LotteryGrade Make(LotteryGradeMaster row, LotteryEvent lotteryEvent)
    {
        var grade = (WinningGrade)row.WinningGrade;
        // Casting a number to an enum accepts undefined values, hence the check.
        if (!Enum.IsDefined(grade)) throw new LotteryDataMismatchException($"WinningGrade is not defined. gradeId: {row.LotteryGradeId}");
        var condition = ArgumentCheck.NotNull(WinningConditionRepository.Find(row.LotteryWinningConditionId),
            "LotteryGrade.WinningCondition");
        return new(row.LotteryGradeId, lotteryEvent, condition, grade, row.GradeDisplayName);
    }
}
