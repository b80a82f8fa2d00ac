using Ostra.OutGame.Gacha;
using Ostra.Stores;

namespace Ostra.OutGame.SkillDeck;

/// <summary>A button that draws a number of parts for bolts.</summary>
public sealed class SkillDeckPartsGachaPlayButton : CommonButton
{
    Text _countLabel = null!, _costText = null!;

    public void Setup(int count, int cost)
    {
        _countLabel.Value = $"{LocalizedText.Get("label-skill-deck-parts-gacha-play-button-count-label")}{count}";
        _costText.Value = $"{cost:#,0}";
    }
}

/// <summary>Asks before bolts are spent, or says that there are too few.</summary>
public sealed class SkillDeckPartsGachaPlayConfirmPopup : BasePopup
{
    const string Texts = "skill-deck-gacha-play-confirm-popup-";

    GachaCostConfirm _gachaCostConfirm = null!;
    Text _description = null!, _playButtonText = null!;
    CommonButton _playButton = null!, _closeButton = null!;

    public CommonButton PlayButton => _playButton;
    public override IButtonInput YesButtonInput => _playButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(SkillDeckPartsGachaPlayConfirmDto confirm)
    {
        var held = confirm.HasItems.GetValueOrDefault(confirm.CostItemType);
        var cost = confirm.SpendItemVal;
        _description.Value = confirm.CanPlay ? LocalizedText.Format(Texts + "playable-description", cost)
            : LocalizedText.Get(Texts + "displayable-description");
        _playButton.Node.Active = confirm.CanPlay;
        _playButtonText.Value = $"{cost:#,0}";
        _gachaCostConfirm.Setup(ResourceLoader.LoadGenericItemSprite(confirm.CostItemType, 0), held, Math.Max(held - cost, 0));
        Setup(useDefaultButtonSE: true);
    }
}

/// <summary>Asks for a confirmation and draws parts, both from the parts bin and from its result screen.</summary>
static class PartsDraw
{
    /// <param name="guide">Shows the player where to tap.</param>
    /// <returns>Whether something was drawn.</returns>
    public static async Task<bool> AskAndDrawAsync(SkillDeckPartsGachaButtonDto button, CancellationToken cancellation,
        TutorialShowView? guide = null)
    {
        var store = SkillDeckPartsGachaStore.Instance;
        EventBus.Instance.Publish(new SkillDeckCheckPartsGachaAction(button.GachaId, button.GachaDetailId, button.Count));
        var popup = AppServices.PopupProvider.Provide<SkillDeckPartsGachaPlayConfirmPopup>();
        var isWanted = false;
        popup.YesButtonInput.OnClickOnce.Subscribe(_ => isWanted = true).AddTo(popup);
        guide?.ShowTutorialArrowPopupDelay(popup.PlayButton.Node, () =>
        {
            isWanted = true;
            popup.Hide();
        });
        var closed = popup.OnClose.FirstOrDefaultAsync(cancellationToken: cancellation);
        popup.Setup(store.PlayConfirm.CurrentValue!);
        await closed;
        if (!isWanted || !store.PlayConfirm.CurrentValue!.CanPlay) return false;
        // If the bin was closed while the popup was open, there are no new results.
        var before = store.PlayResults.CurrentValue;
        await EventBus.Instance.PublishAsync(new SkillDeckPlayPartsGachaAction(button.GachaId, button.GachaDetailId, button.Count),
            cancellation);
        return store.PlayResults.CurrentValue != before;
    }
}
