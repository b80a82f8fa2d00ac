using LocalBackend;

namespace Ostra.Tests.Safety;

// Improving couriers, keepsakes and the bike for items and coins.
static partial class PlayerActions
{
    const int Courier = 1, Keepsake = 1, WorkshopRank = 3, PartOfLowestRank = 101;

    /// <summary>An upgrade with its price.</summary>
    sealed record Growth(IReadOnlyList<UseItemDto> Price, Func<Task> Pay);

    /// <summary>Gives exactly the items and coins that an upgrade costs.</summary>
    static Func<Backend, Task> Materials(Func<Growth> growth) => _ =>
    {
        foreach (var (item, count) in growth().Price.Select(use => (use.ItemDto, use.UseCount)))
        {
            if (item.Type == ItemType.OstraCoin) StatusAPI.AddOstraCoin(count);
            else Have(item.Type, count, item.OptionId);
        }
        return Task.CompletedTask;
    };

    static TAnswer Ask<TQuestion, TAnswer>(TQuestion question, Observable<TAnswer> answers)
    {
        TAnswer? answer = default;
        using (answers.Subscribe(heard => answer = heard)) Bus.Publish(question);
        return answer!;
    }

    static Task Done<T>(T message)
    {
        Bus.Publish(message);
        return Task.CompletedTask;
    }

    static Growth CharacterLimit()
    {
        var store = CharacterLimitBreakStore.Instance;
        store.Activate();
        return LimitBreak(Ask(new StartCharacterLimitBreakAction(Courier), store.OnStartLimitBreak), store.OnConfirm);
    }

    static Growth KeepsakeLimit()
    {
        var store = SupportCardLimitBreakStore.Instance;
        store.Activate();
        return LimitBreak(Ask(new StartSupportCardLimitBreakAction(Keepsake), store.OnStartLimitBreak), store.OnConfirm);
    }

    static Growth LimitBreak(SupportCardLimitBreakDto target, Observable<IReadOnlyList<UseItemDto>> confirmed)
    {
        Bus.Publish(new SelectLimitBreakCountAction(target.Rarity, 1, 1));
        var price = Ask(new ConfirmLimitBreakAction(), confirmed);
        return new(price, () => Done(new ExecuteLimitBreakAction(price, target)));
    }

    static Growth SkillOfCourier()
    {
        var store = SkillUpgradeStore.Instance;
        var upgrade = Ask(new ShowSkillUpgradeAction(Courier), store.OnShowUpgrade);
        Bus.Publish(new ChangeSkillUpgradeTargetAction((int)upgrade.PieceColorType, upgrade.Rarity, upgrade.TargetLevel));
        var price = Ask(new RequestSkillUpgradeConfirmAction(), store.OnConfirm);
        return new(price, () => Done(new ApplySkillUpgradeAction(price, upgrade)));
    }

    static Task Cake(Backend backend)
    {
        StatusAPI.AddOstraCoin(100_000);
        return Have(ItemType.SupportCardExpUpM, 5);
    }

    static Task RaiseKeepsake()
    {
        var store = SupportCardUpgradeStore.Instance;
        store.Activate();
        Bus.Publish(new ChangeSelectSupportCardAction(SupportCardUpgradeStore.GetThumbnailDTO(Keepsake)));
        Bus.Publish(new ReserveItemAction(ItemType.SupportCardExpUpM, 3));
        return Done(new ApplyExpAction());
    }

    static Task Coins(Backend backend)
    {
        StatusAPI.AddOstraCoin(100_000);
        return Task.CompletedTask;
    }

    /// <summary>Unlocks the workshop, and gives one part and everything that parts cost.</summary>
    static Task Workshop(Backend backend)
    {
        DeckRankAPI.MarkReceived(WorkshopRank);
        StatusAPI.AddOstraCoin(100_000);
        Have(ItemType.Bolt, 100);
        Have(ItemType.PartsExpUp, 50);
        SameDice();
        return Have(ItemType.Parts, 1, $"{PartOfLowestRank}");
    }

    static Task DrawParts()
    {
        var store = SkillDeckPartsGachaStore.Instance;
        store.Initialize();
        SameDice();
        var way = store.PartsGacha.CurrentValue!.Buttons[0];
        return Bus.PublishAsync(new SkillDeckPlayPartsGachaAction(way.GachaId, way.GachaDetailId, 3));
    }

    static Task PartsBox(Backend backend)
    {
        GiftBoxStore.Put([new(new(ItemType.ImmediatePartsGacha, 2, "2"), new(RewardRoute.Debug), "")]);
        return Task.CompletedTask;
    }

    static async Task OpenPartsBox()
    {
        SameDice();
        foreach (var box in GiftBoxStore.ReceivableEntries().Where(gift => gift.ItemType == (int)ItemType.ImmediatePartsGacha))
            await Bus.PublishAsync(new GiftBoxReceiveAction(box.Id));
    }

    static Task VisitWorkshop()
    {
        SkillDeckStore.StartTutorialIfNew();
        return Task.CompletedTask;
    }

    static async Task RecruitAtFestival()
    {
        var store = FesGachaStore.Instance;
        store.Initialize();
        using var seen = store.GaugeProgress.Subscribe(shown => shown.Confirm());
        SameDice();
        await Bus.PublishAsync(new FesGachaPlayAction(41, 4102));
    }

    static IReadOnlyList<SkillDeckPart> OpenWorkshop()
    {
        SkillDeckStore.Instance.Initialize();
        return SkillDeckStore.Instance.OwnedParts.CurrentValue;
    }

    static Task RaisePart() => OpenWorkshop() is [var part] ? Done(new SkillDeckUpgradePartAction(part.PrimaryIndex, part.PartsType)) : Task.CompletedTask;
    static Task ScrapPart() => OpenWorkshop() is [var part] ? Done(new SkillDeckBreakPartAction(part.PrimaryIndex, part.PartsType)) : Task.CompletedTask;

    static Task StrongTeam(Backend backend)
    {
        CharacterAPI.SetLimitBreakCount(Courier, 4);
        CharacterAPI.SetLevelAndExp(Courier, 60, 0);
        return Task.CompletedTask;
    }

    static Task RiseInRank()
    {
        DeckStore.Instance.Initialize(new(1, null, null, ""));
        DeckStore.Instance.Activate();
        return Bus.PublishAsync(new ProcessDeckRankUpAction());
    }
}
