/*
 * Sweeps through couriers and keepsakes, upgrades each at several limit breaks, and compares what
 * the stores announced with what the player then has. Raise reserves items, notes the announced
 * level, power and price, applies the upgrade and reads the result back. InTeam and PartyLoader
 * then give the power in a team and in battle, which has to equal that of the detail page.
 * Differences are gathered by Same, and each test asserts only at its end that there are none. The
 * stores and records are shared, so the order of selecting, reserving and applying matters.
 */
using Ostra.InGame;
using Ostra.Stores;

namespace Ostra.Tests.OutGame;

/// <summary>The preview of an upgrade has to match its result. Pages, teams and battles have to agree on the power.</summary>
[Trait("Kind", "sweep")]
public sealed class UpgradePreviewTests : GameTest
{
    const int Plenty = 9999;

    /// <summary>
    /// Mismatches are collected instead of thrown, so one run reports them all.
    /// </summary>
    readonly List<string> _faults = [];

    static EventBus Bus => EventBus.Instance;

    public UpgradePreviewTests()
    {
        EnterMap();
    }

    /// <summary>
    /// Callers pass tuples, which Equals compares value by value, so one call can check several
    /// figures.
    /// </summary>
    void Same<T>(string what, T said, T came)
    {
        if (!Equals(said, came)) _faults.Add($"{what}: expected {said}, got {came}");
    }

    /// <summary>Upgrades with a few items, with more, and with as many as can be used.</summary>
    void Raise<T>(string name, LevelUpgradeStore<T> store, ItemType[] food, Action select, Func<(int Level, int Power)> now) where T : class, new()
    {
        // The store announces the power through an observable, so the subscription keeps the
        // latest one here. A missing Power counts as 0.
        var power = 0;
        using var preview = store.OnShowPreviewPower.Subscribe(shown => power = shown.Power?.TotalPower ?? 0);
        // The rounds build on each other: an applied upgrade stays, and the next round starts from
        // the level it reached.
        foreach (var (item, count) in new[] { (food[0], 3), (food[1], 7), (food[2], 1), (food[2], Plenty) })
        {
            InventoryStore.Instance.Add([new(new(item, Plenty), new(RewardRoute.Debug))], sendLog: false);
            // Tops the purse up to 100,000,000 again: with 99,750,000 left it adds 250,000. Lack
            // of coins then doesn't decide how far a round gets.
            StatusAPI.AddOstraCoin(100_000_000 - StatusAPI.GetOstraCoin());
            select();
            Bus.Publish(new ReserveItemAction(item, count));
            // With nothing reserved there is no upgrade to compare.
            if (store.GetReserveAllExpItemAmount() == 0) continue;
            // The preview, price and purse have to be read before the upgrade is applied.
            // Afterwards now() reads the real level and power, and the drop in coins is the price
            // really paid.
            var said = (store.NextLevel.CurrentValue, power);
            var price = store.NeedOstraCoin.CurrentValue;
            var coins = StatusAPI.GetOstraCoin();
            Bus.Publish(new ApplyExpAction());
            Same($"{name}, {count} {item}", (said, price), (now(), coins - StatusAPI.GetOstraCoin()));
        }
    }

    /// <summary>Puts a courier and a keepsake into the first slot of the first team, and returns its power.</summary>
    static int InTeam(int courier, int card = 0)
    {
        var place = DeckAPI.GetAll().First(slot => slot is { DeckId: 1, DeckSlotNumber: 1 });
        RecordStore.Instance.Change(place, slot => (slot.ChracterSlot, slot.CardSlot1) = (courier, card));
        // The record was changed behind the store's back, so the store is initialized again before
        // its power is read.
        DeckStore.Instance.Initialize(new DeckSceneContext(1, null, null, ""));
        return DeckStore.Instance.Decks.CurrentValue[0].Power;
    }

    [Fact]
    public void An_upgraded_courier_matches_the_preview()
    {
        using var turn = CharacterStore.Instance.Activate();
        foreach (var id in CharacterMasterAPI.GetAvailableCharacterEntities().Select(courier => courier.UniqId))
        {
            if (!CharacterAPI.IsOwned(id)) CharacterAPI.AddNew(id);
            foreach (var limit in new[] { 0, 1, 4 })
            {
                CharacterAPI.SetLimitBreakCount(id, limit);
                Check($"{id} +{limit}", id);
            }
            // Couriers without a master entry for awakening to Star4 are done here.
            if (CharacterMasterAPI.GetAwakeningCharacterEntity(id, (int)Rarity.Star4) is null) continue;
            CharacterAPI.SetSkillLevel(id, 3);
            InventoryStore.Instance.Add([new(new(ItemType.CharacterAwakeningStar, 60), new(RewardRoute.Debug))], sendLog: false);
            // The item is built before the action runs, so its status is still the forecast.
            // GetDetail below gives the outcome.
            var awakening = CharacterAwakeningStore.BuildAwakeningItem(id)!;
            Bus.Publish(new ExecuteAwakeningAction(awakening));
            Same($"{id} awakens", Told(awakening.AwakeningCharacterStatus), Told(CharacterAPI.GetDetail(id)!));
            Check($"{id} awakened", id);
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));

        static object Told(AwakeningCharacterStatus status) =>
            (status.Level, status.MaxLevel, status.Power!.TotalPower, status.Skill.ChargeCount, status.Skill.Description);

        void Check(string name, int id)
        {
            Raise(name, CharacterStore.Instance, [ItemType.CharacterExpUpS, ItemType.CharacterExpUpM, ItemType.CharacterExpUpXL],
                () => Bus.Publish(new ChangeSelectCharacterAction(id)), () => (CharacterAPI.Find(id)!.Level, CharacterAPI.GetDetail(id)!.Power!.TotalPower));
            var page = CharacterAPI.GetDetail(id)!;
            var battle = PartyLoader.Load(id, [], 0)!;
            // The power of the page stands twice on the expected side, as both the team and the
            // battle have to match it.
            Same($"{name} in a team and in battle", (page.Power!.TotalPower, page.Power.TotalPower), (InTeam(id), battle.OwnPower));
            Same($"skill of {name}", (page.Skill.ChargeCount, page.Skill.Description), (battle.MainSkill.TriggerCount, battle.FullDescription));
        }
    }

    [Fact]
    public void An_upgraded_keepsake_matches_the_preview()
    {
        using var turn = SupportCardUpgradeStore.Instance.Activate();
        foreach (var id in SupportCardMasterAPI.GetSupportCardEntities().Select(card => card.UniqId))
        {
            if (!SupportCardAPI.IsOwned(id)) SupportCardAPI.Unlock(id);
            foreach (var limit in new[] { 0, 2, 4 })
            {
                SupportCardAPI.SetLimitBreak(id, limit);
                // A function rather than a value, because the power has to be read anew after each
                // upgrade.
                int Power() => SupportCardAPI.BuildDetail(id)!.Power!.TotalPower;
                Raise($"{id} +{limit}", SupportCardUpgradeStore.Instance, [ItemType.SupportCardExpUpS, ItemType.SupportCardExpUpM, ItemType.SupportCardExpUpXL],
                    () => Bus.Publish(new ChangeSelectSupportCardAction(SupportCardUpgradeStore.GetThumbnailDTO(id))),
                    () => (SupportCardAPI.BuildDetail(id)!.Level, Power()));
                var battle = new PartyCharacterModel(1, PartyLoader.Load(1, [id, 0, 0], 0)!).DeckPower;
                // The team holds courier 1 with this keepsake, so its power has to be the sum of
                // both: 500 and 120 would make 620.
                var together = CharacterAPI.GetDetail(1)!.Power!.TotalPower + Power();
                Same($"{id} +{limit} in a team and in battle", (together, together), (InTeam(1, id), battle));
            }
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }
}
