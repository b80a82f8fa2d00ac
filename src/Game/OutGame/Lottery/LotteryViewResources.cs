using Shared.Audio;
using SharedOutGame.Lottery;

namespace Ostra.OutGame.Lottery;

/// <summary>The pictures and sounds of the raffle.</summary>
static class LotteryViewResources
{
    public const string TitleSound = "se_lottery_title", SpinSound = "se_lottery_slot", ReelStopSound = "se_lottery_confirm";

    public static Sprite? GradeIcon(WinningGrade grade) => ResourceLoader.LoadLotteryGradeIcon((int)grade);
    public static string GradeSound(WinningGrade grade) => grade <= WinningGrade.Third ? "se_lottery_class1" : "se_lottery_class2";

    /// <param name="set">The first part of a ticket, which stands for a courier.</param>
    public static Sprite? SetImage(LotteryEventInfo lotteryEvent, int set) =>
        lotteryEvent.LotteryOptionSet.Options.TryGetValue(set, out var courier)
            ? ResourceLoader.LoadItemThumbSprite(ItemType.Character, courier.ToInt()) : null;

    public static IReadOnlyList<Sprite?> SetImages(LotteryEventInfo lotteryEvent) =>
        [.. lotteryEvent.LotteryOptionSet.Options.Keys.Order().Select(set => SetImage(lotteryEvent, set))];

    public static void Play(string sound) => AudioMixerOperator.PlaySe(SoundCatalogue.Se.Root + sound);
}

/// <summary>Tells which parts of a ticket count for a prize.</summary>
static class WinningConditionParts
{
    const int Digits = 4;

    public static bool CountsSet(this WinningConditionInfo condition) =>
        condition.LogicType is WinningConditionLogicType.SetAndNumberFullMatch or WinningConditionLogicType.SetFullMatch;

    /// <param name="place">0 for the thousands, 3 for the ones.</param>
    public static bool CountsDigit(this WinningConditionInfo condition, int place) => condition.LogicType switch
    {
        WinningConditionLogicType.SetAndNumberFullMatch or WinningConditionLogicType.NumberFullMatch => true,
        WinningConditionLogicType.NumberPartialMatch when condition.PartialMatch is { } partial =>
            partial.Direction == LotteryPartialMatchDirectionType.First ? place < partial.Digit : place >= Digits - partial.Digit,
        _ => false,
    };

    /// <summary>Formats the number, with "-" for digits that don't count and "?" for those that are still secret.</summary>
    public static string Write(this WinningConditionInfo condition, int number, bool isSecret)
    {
        return string.Concat($"{number:D4}".Select(TextOf));

        string TextOf(char digit, int place)
        {
            if (!condition.CountsDigit(place)) return LotteryDigitText.NotCountedDigit;
            return isSecret ? LotteryDigitText.UnrevealedDigit : $"{digit}";
        }
    }
}
