using System.Numerics;
using System.Text.RegularExpressions;
using Ostra.Stores;
using Ostra.Tests.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>What taps cost: as much as the screen has said, even if they follow each other faster than anybody can read.</summary>
[Trait("Kind", "sweep")]
public sealed partial class RepeatedTapTests : RichPlayerTest
{
    const int MostWays = 3;

    readonly Random _random = new(1);

    /// <summary>Further quick taps hit whatever the first one has opened at the same place.</summary>
    [Theory]
    [InlineData(0, Traits = ["Takes", "long"])]
    [InlineData(1, Traits = ["Takes", "long"])]
    [InlineData(2, Traits = ["Takes", "long"])]
    public void Taps_cost_what_was_said_before_and_repeated_ones_no_more_than_a_single_one(int third)
    {
        BecomeRich();
        foreach (var screen in ScreensOf(third, SceneNames.OutGameHeader, SceneNames.OutGameFooter, SceneNames.OutGameTitle)) TapOn(screen, []);
        Assert.True(Faults.Count == 0, string.Join('\n', Faults));
    }

    /// <param name="way">The buttons that lead there from the screen.</param>
    /// <param name="words">What the last of them says.</param>
    void TapOn(string screen, string[] way, string words = "")
    {
        if (!Follow(screen, way)) return;
        var question = ShownWords();
        if (Money().Match(words) is { Success: true } offered && Money().IsMatch(question) && !question.Contains(offered.Value, StringComparison.Ordinal))
            Faults.Add($"{screen}, {string.Join(", ", way)}: offers it for {offered}, but the question after it doesn't say so");
        foreach (var button in Reached().Select(NameOf).Distinct().Where(Tapped.Add).ToArray())
        {
            if (PlaceOf(screen, way, button) is not { } place) continue;
            var said = ShownWords();
            var own = WordsOf(Find(button)!.Node.All<Text>());
            var once = Pay(() => TapAt(place));
            foreach (var (thing, amount) in once)
            {
                // The price has to be there before the tap. If the button that led here named one, it has to be the same.
                var price = thing == "purchases" ? ReceiptAPI.GetAll()[^1].Price : amount;
                if (!Names(said, price) || words.Any(char.IsAsciiDigit) && !Names(words, price))
                    Faults.Add($"{screen}, {string.Join(", ", way.Append(button))}: takes {price} ({thing}), which wasn't said before");
            }
            var leadsOn = way.Length < MostWays - 1 && SceneSearch.All<BasePopup>().Any() && Scenes.IsLoaded(screen);
            foreach (var gap in new[] { .1f, .3f })
            {
                if (PlaceOf(screen, way, button) is not { } again) continue;
                var taps = _random.Next(1, 5);
                Judge(once, $"{taps} more taps, one each {gap} s", () =>
                {
                    TapAt(again);
                    for (var tap = 0; tap < taps; tap++)
                    {
                        Loop.RunFor(gap);
                        TapAt(again);
                    }
                });
            }
            // A tap while the popup opens must cost nothing, as the player hasn't seen the price yet.
            if (once.Count > 0 && way.Length > 0 && PlaceOf(screen, way[..^1], way[^1]) is { } opener)
                Judge([], "a tap while it comes up", () =>
                {
                    TapAt(opener);
                    Loop.RunFor(.2f);
                    TapAt(place);
                });
            if (leadsOn) TapOn(screen, [.. way, button], own);

            void Judge(Dictionary<string, int> due, string what, Action taps) => Faults.AddRange(Pay(taps)
                .Where(price => price.Value > due.GetValueOrDefault(price.Key))
                .Select(price => $"{screen}, {string.Join(", ", way.Append(button))}: {what}, takes {price.Value} {price.Key}"));
        }
    }

    Vector2? PlaceOf(string screen, string[] way, string button) => Follow(screen, way) ? Find(button)?.Box.MiddleOnScreen : null;

    /// <returns>What the taps have cost in the end.</returns>
    Dictionary<string, int> Pay(Action taps)
    {
        var before = Purse();
        taps();
        Loop.RunFor(1);
        Settle();
        var after = Purse();
        return before.Where(thing => after.GetValueOrDefault(thing.Key) < thing.Value)
            .ToDictionary(thing => thing.Key, thing => thing.Value - after.GetValueOrDefault(thing.Key));
    }

    bool Follow(string screen, string[] way)
    {
        Go(screen);
        foreach (var name in way)
        {
            if (Find(name) is not { } button) return false;
            TapAt(button.Box.MiddleOnScreen);
            Loop.RunFor(1);
            Settle();
        }
        return true;
    }

    /// <summary>An amount of real money.</summary>
    [GeneratedRegex(@"¥[\d,]+")]
    private static partial Regex Money();

    /// <summary>All words on the top popup or, if there is none, on the screen.</summary>
    static string ShownWords() =>
        WordsOf((SceneSearch.All<BasePopup>().LastOrDefault()?.Node.All<Text>() ?? SceneSearch.All<Text>()).Where(OverlappingTexts.IsSeen));

    static string WordsOf(IEnumerable<Text> texts) => string.Join(' ', texts.Select(text => text.Value));

    static bool Names(string words, int price) => Regex.IsMatch(words, $@"(?<![\d,]){price:N0}(?![\d,])");

    static Button? Find(string name) => Reached().FirstOrDefault(button => NameOf(button) == name);

    static Dictionary<string, int> Purse() => new(ItemInventoryAPI.GetAll().GroupBy(item => $"{(ItemType)item.ItemType}")
        .ToDictionary(kind => kind.Key, kind => kind.Sum(item => item.Amount)))
    {
        ["gems"] = CurrencyWalletStore.Instance.TotalCoin.CurrentValue, ["purchases"] = -ReceiptAPI.GetAll().Count,
        ["coins"] = StatusAPI.GetOstraCoin(), ["stamina"] = StatusAPI.GetStaminaCount(),
    };
}
