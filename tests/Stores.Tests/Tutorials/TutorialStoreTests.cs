namespace Ostra.Tests.Tutorials;

public sealed class TutorialStoreTests : StoresTest
{
    static TutorialStore Store => TutorialStore.Instance;

    public TutorialStoreTests()
    {
        Store.Initialize();
    }

    static GachaResultItemDto Drawn(ItemType type, int id) => new() { ItemType = (int)type, ItemId = id, GachaId = 1, GachaDetailId = 1 };

    [Fact]
    public void The_tutorial_leads_from_the_courier_draw_to_the_keepsake_draw_and_ends()
    {
        var cards = Hear(Store.CardGachaRequested);
        var finished = Hear(Store.TutorialGachaFinished);
        Bus.Publish(new AdvanceTutorialStepAction());
        Bus.Publish(new AdvanceTutorialStepAction());
        Assert.True(Store.IsGachaStep);

        var courier = CharacterMasterAPI.GetCharacterBattleEntities().First(row => !CharacterAPI.IsOwned(row.UniqId)).UniqId;
        Bus.Publish(new ApplyTutorialGachaResultAction([Drawn(ItemType.Character, courier)]));
        var requested = Assert.Single(cards);
        Assert.NotNull(GachaAPI.FindDetail(requested.GachaDetailId));
        Assert.Empty(finished);
        Assert.True(CharacterAPI.IsOwned(courier));

        var card = SupportCardMasterAPI.GetSupportCardEntities().First(row => !SupportCardAPI.IsOwned(row.UniqId)).UniqId;
        for (var tap = 0; tap < 2; tap++) Bus.Publish(new ApplyTutorialGachaResultAction([Drawn(ItemType.SupportCard, card)]));
        Assert.Single(finished);
        Assert.Equal(0, SupportCardAPI.Get(card)!.LimitBreakCount);
        Assert.Equal(TutorialStep.Deck, Store.Step.CurrentValue);

        for (var step = 0; step < 3; step++) Bus.Publish(new AdvanceTutorialStepAction());
        Assert.Equal(TutorialStep.Complete, Store.Step.CurrentValue);
        Reload();
        Assert.True(StatusAPI.IsTutorialFinished());
    }

    [Fact]
    public void A_feature_is_explained_once()
    {
        var pages = Hear(Store.HelpPagesRequested);
        var done = Hear(Store.TutorialCompleted);
        Bus.Publish(new ShowTutorialAction(TutorialType.Shop));
        Assert.Equal(TutorialMasterAPI.GetPages((int)TutorialType.Shop).Count, Assert.Single(pages).Count);
        Assert.Empty(done);
        Bus.Publish(new ShowTutorialAction(TutorialType.Shop));
        Bus.Publish(new ShowTutorialAction(TutorialType.None));   // kept nowhere, so there is nothing to wait for
        Assert.Single(pages);
        Assert.Equal([TutorialType.Shop, TutorialType.None], done);
    }
}
