/*
 * Turns a condition row into a WinningCondition with the judge that fits its logic type. Find
 * checks the type, loads the drawn numbers and picks a full match judge or, through MakePartial, a
 * partial match judge that is set up from two more tables. An unknown condition id gives null, but
 * an undefined enum value or a missing logic or digit row throws LotteryDataMismatchException.
 */
namespace SharedOutGame.Lottery;

public static class WinningConditionRepository
{
    public static WinningCondition? Find(int conditionId)
    {
        if (LotteryPorts.DataSource.WinningConditions.FirstOrDefault(row => row.LotteryWinningConditionId == conditionId) is not { } row)
            return null;
        var type = ToDefinedEnum<WinningConditionLogicType>(row.WinningConditionLogicType,
            $" WinningConditionLogicType is not defined. WinningConditionId:{conditionId}");
        // This type is defined in the enum, so the check above lets it through. Without this line
        // it would get one of the judges below.
        if (type == WinningConditionLogicType.SetPartialMatch)
            throw new LotteryDataMismatchException($"SetPartialMatch is not supported. WinningConditionId:{conditionId}");
        var numbers = WinningNumberSetRepository.Find(row.LotteryWinningNumberSetId);
        // Relies on the numeric order of the enum: values up to SetFullMatch are full matches,
        // higher ones partial matches. A new type gets its judge by its number alone.
        WinningJudge judge = type <= WinningConditionLogicType.SetFullMatch ? new FullMatchJudge(type, numbers)
            : MakePartial(row, type, numbers);
        return new(conditionId, type, row.WinningConditionLogicId, numbers, row.DisplayExplain, judge);
    }

    static PartialMatchJudge MakePartial(WinningConditionMaster row, WinningConditionLogicType type, WinningNumberSet? numbers)
    {
        var source = LotteryPorts.DataSource;
        var id = row.WinningConditionLogicId;
        var logic = source.PartialMatchLogics.FirstOrDefault(other => other.LotteryPartialMatchLogicId == id)
            ?? throw new LotteryDataMismatchException(" PartialMatch is not found. "
                + $"LotteryWinningConditionId:{row.LotteryWinningConditionId}, WinningConditionLogicId:{id}");
        var target = ToDefinedEnum<LotteryPartialMatchTargetType>(logic.PartialMatchTargetType,
            $" LotteryPartialMatchTargetType is not defined. PartialMatchLogicId:{id}, value:{logic.PartialMatchTargetType}");
        var direction = ToDefinedEnum<LotteryPartialMatchDirectionType>(logic.PartialMatchDirectionType,
            $" LotteryPartialMatchDirectionType is not defined. PartialMatchLogicId:{id}, value:{logic.PartialMatchDirectionType}");
        var digit = source.PartialMatchDigits.FirstOrDefault(other => other.LotteryPartialMatchDigitId == logic.LotteryPartialMatchDigitId)
            ?? throw new LotteryDataMismatchException($" PartialMatchDigit is not found. PartialMatchLogicId:{id}");
        return new(type, id, numbers, target, direction, digit.PartialMatchDigitCount);
    }

    /// <summary>
    /// A cast alone would accept any number, so the value is checked first. T must be based on int,
    /// since Enum.IsDefined throws an ArgumentException if the types differ.
    /// </summary>
    static T ToDefinedEnum<T>(int value, string otherwise) where T : struct, Enum =>
        Enum.IsDefined(typeof(T), value) ? (T)Enum.ToObject(typeof(T), value) : throw new LotteryDataMismatchException(otherwise);
}

public static class WinningNumberSetRepository
{
    public static WinningNumberSet? Find(int setId)
    {
        // No rows means that nothing has been drawn, which callers see as null and not as an empty
        // set.
        var rows = LotteryPorts.DataSource.WinningNumberSets.Where(row => row.LotteryWinningNumberSetId == setId).ToArray();
        return rows.Length == 0 ? null
            : new(setId, [.. rows.Select(row => ((LotterySet)row.LotterySet, (LotteryNumber)row.LotteryNumber))]);
    }
}
