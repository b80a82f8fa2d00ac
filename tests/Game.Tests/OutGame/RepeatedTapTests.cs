using System.Numerics;
using Ostra.Stores;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

/// <summary>Taps that follow each other faster than anybody reads what has come up.</summary>
[Trait("Kind", "sweep")]
public sealed class RepeatedTapTests : RichPlayerTest
{
    const int MostWays = 3;

    readonly Random _random = new(1);

    /// <summary>Further quick taps hit whatever the first one has opened at the same place.</summary>
    [Theory]
    [InlineData(0, Traits = ["Takes", "long"])]
    [InlineData(1, Traits = ["Takes", "long"])]
    [InlineData(2, Traits = ["Takes", "long"])]
    public void Repeated_taps_cost_no_more_than_a_single_one(int third)
    {
        BecomeRich();
        foreach (var screen in ScreensOf(third, SceneNames.OutGameHeader, SceneNames.OutGameFooter, SceneNames.OutGameTitle)) TapOn(screen, []);
        Assert.True(Faults.Count == 0, string.Join('\n', Faults));
    }

    /// <param name="way">The buttons that lead there from the screen.</param>
    void TapOn(string screen, string[] way)
    {
        if (!Follow(screen, way)) return;
        foreach (var button in Reached().Select(NameOf).Distinct().Where(Tapped.Add).ToArray())
        {
            if (PlaceOf(screen, way, button) is not { } place) continue;
            var once = Pay(() => TapAt(place));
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
            if (leadsOn) TapOn(screen, [.. way, button]);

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

    static Button? Find(string name) => Reached().FirstOrDefault(button => NameOf(button) == name);

    static Dictionary<string, int> Purse() => new(ItemInventoryAPI.GetAll().GroupBy(item => $"{(ItemType)item.ItemType}")
        .ToDictionary(kind => kind.Key, kind => kind.Sum(item => item.Amount)))
    {
        ["gems"] = CurrencyWalletStore.Instance.TotalCoin.CurrentValue, ["money"] = -DataContainers.Instance.PlayerData.PlayerReceiptList.Count,
        ["coins"] = StatusAPI.GetOstraCoin(), ["stamina"] = StatusAPI.GetStaminaCount(),
    };
}
