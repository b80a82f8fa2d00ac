using System.Numerics;
using Ostra.Stores;
using Ostra.UI;
using Shared.UI;
using static Ostra.Desktop.HeadlessGame;

namespace Ostra.Tests.OutGame;

// With a line that holds.
partial class BrokenLineTests
{
    const int MostWays = 3;

    readonly Random _random = new(1);

    /// <summary>A quick second and third tap fall on whatever the first has brought there.</summary>
    [Theory]
    [InlineData(0, Traits = ["Takes", "long"])]
    [InlineData(1, Traits = ["Takes", "long"])]
    [InlineData(2, Traits = ["Takes", "long"])]
    public void Who_taps_on_in_one_place_pays_no_more_than_for_one_tap(int third)
    {
        BecomeRich();
        foreach (var screen in ScreensOf(third, SceneNames.OutGameHeader, SceneNames.OutGameFooter, SceneNames.OutGameTitle)) TapOn(screen, []);
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    /// <param name="way">The keys that lead there from the screen.</param>
    void TapOn(string screen, string[] way)
    {
        if (!Follow(screen, way)) return;
        foreach (var key in Reached().Select(NameOf).Distinct().Where(_tapped.Add).ToArray())
        {
            var once = Pay(screen, [.. way, key], 0, 0);
            var leadsOn = way.Length < MostWays - 1 && All<BasePopup>().Any() && Scenes.IsLoaded(screen);
            foreach (var gap in new[] { .1f, .3f })
            {
                var taps = _random.Next(1, 5);
                var paid = Pay(screen, [.. way, key], taps, gap);
                _faults.AddRange(paid.Where(price => price.Value > once.GetValueOrDefault(price.Key))
                    .Select(price => $"{screen}, {string.Join(", ", way.Append(key))}: {taps} more taps, one each {gap} s, take {price.Value} {price.Key}"));
            }
            if (leadsOn) TapOn(screen, [.. way, key]);
        }
    }

    /// <returns>What is gone when the last key of the way has been tapped, and then its place.</returns>
    Dictionary<string, int> Pay(string screen, string[] way, int more, float gap)
    {
        if (!Follow(screen, way[..^1]) || Find(way[^1]) is not { } key) return [];
        var (place, before) = (key.Box.MiddleOnScreen, Purse());
        TapAt(place);
        for (var tap = 0; tap < more; tap++)
        {
            Loop.RunFor(gap);
            TapAt(place);
        }
        Loop.RunFor(1);
        Settle();
        var after = Purse();
        return before.Where(thing => after.GetValueOrDefault(thing.Key) < thing.Value).ToDictionary(thing => thing.Key, thing => thing.Value - after.GetValueOrDefault(thing.Key));
    }

    bool Follow(string screen, string[] way)
    {
        Go(screen);
        foreach (var name in way)
        {
            if (Find(name) is not { } key) return false;
            TapAt(key.Box.MiddleOnScreen);
            Loop.RunFor(1);
            Settle();
        }
        return true;
    }

    static Button? Find(string name) => Reached().FirstOrDefault(key => NameOf(key) == name);

    static Dictionary<string, int> Purse() => new(ItemInventoryAPI.GetAll().GroupBy(item => $"{(ItemType)item.ItemType}").ToDictionary(kind => kind.Key, kind => kind.Sum(item => item.Amount)))
    {
        ["gems"] = CurrencyWalletStore.Instance.TotalCoin.CurrentValue, ["money"] = -DataContainers.Instance.PlayerData.PlayerReceiptList.Count,
        ["coins"] = StatusAPI.GetOstraCoin(), ["stamina"] = StatusAPI.GetStaminaCount(),
    };
}
