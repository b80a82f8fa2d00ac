/*
 * Moves the tutorial past steps whose scene doesn't exist, and gathers what the skipped draws
 * yield. PassOverAsync rereads the current step on each round and returns at the first one it
 * can't pass. After a draw it doesn't advance the step itself, but relies on the result that
 * RecruitAsync publishes to do so.
 */
using Ostra.Stores;
using ZQ.Lumenfold;

namespace Ostra.OutGame.Map.Tutorial;

/// <summary>First steps whose place in town isn't open yet hold nobody up: whoever would have been recruited there joins by themselves.</summary>
static class ClosedSteps
{
    /// <returns>Who and what has joined the crew.</returns>
    public static async Task<IReadOnlyList<RewardItemDto>> PassOverAsync()
    {
        var joined = new List<RewardItemDto>();
        var tutorial = TutorialStore.Instance;
        while (true)
            switch (tutorial.Step.CurrentValue)
            {
                // Whoever has come this far has a name.
                case TutorialStep.None or TutorialStep.InputUserName:
                // The condition belongs to Deck alone; the name steps above are passed regardless.
                case TutorialStep.Deck when !Scenes.Exists(SceneNames.OutGameDeck):
                    tutorial.AdvanceStep();
                    break;
                case TutorialStep.GachaChara or TutorialStep.GachaCard when !Scenes.Exists(SceneNames.OutGameGachaTop):
                    joined.AddRange(await RecruitAsync(tutorial));
                    break;
                default:
                    return joined;
            }
    }

    static async Task<IEnumerable<RewardItemDto>> RecruitAsync(TutorialStore tutorial)
    {
        var step = tutorial.Step.CurrentValue;
        var id = CommonConstants.GetInt(step == TutorialStep.GachaChara ? "tutorial_chara_gacha_id" : "tutorial_card_gacha_id");
        var gacha = GachaAPI.FindGacha(id, onlyOpen: false);
        // Takes the first offer that isn't paid with an immediate ticket.
        var detail = gacha is null ? null : GachaAPI.GetDetailsOfGacha(id).Find(detail => !GachaAPI.IsImmediateTicket(detail.CostItemType));
        // Without a gacha or a fitting offer the draw is empty, and is still published.
        var drawn = detail is null ? [] : (await GachaAPI.PlayGachaAsync(id, detail.GachaDetailId, 0, gacha!.GachaType, 0)).Items ?? [];
        EventBus.Instance.Publish(new ApplyTutorialGachaResultAction(drawn));
        // Each draw becomes its own entry of 1, so duplicates aren't added up.
        return drawn.Select(result => new RewardItemDto(RewardLookup.BuildDisplayRecord((ItemType)result.ItemType, result.ItemId), 1, RewardLookup.GetName((ItemType)result.ItemType, result.ItemId)));
    }
}
