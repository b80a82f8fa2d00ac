/*
 * Rebuilds the draw buttons each time the store publishes new offers. A tap publishes an action
 * for the offer's gacha and detail, and in the tutorial step the first button built is also
 * pointed out to the player.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>The buttons for draws from the chosen gacha. In the tutorial there is only one, which is explained.</summary>
public sealed class GachaPlayButtonAreaView : SimpleViewBase
{
    const int GuideMessage = 2;

    Place _root = null!;
    TutorialShowView _tutorialShowView = null!;
    /// <summary>
    /// Once set it stays set, so neither further offers nor a rebuild start the guide again.
    /// </summary>
    bool _isGuiding;

    public override void Setup() => GachaTopStore.Instance.PlayButtonsChanged.Subscribe(Show).AddTo(this);

    void Show(IReadOnlyList<GachaPlayButtonDto> offers)
    {
        // Iterates over a copy, because destroying a child can change the list of children.
        foreach (var child in _root.Node.Children.ToArray()) child.Destroy();
        foreach (var offer in offers)
        {
            if (ResourceLoader.LoadGachaPlayButtonTemplate(offer.Detail)?.Create(_root.Node).Get<GachaPlayButton>() is not { } button)
                continue;
            button.Setup(offer);
            var gachaId = offer.Detail.GachaId;
            var detailId = offer.Detail.GachaDetailId;
            // Draws that cost something or are limited ask for confirmation. One with cost 0 and
            // no limit is played at once, so its button takes a single click.
            if (offer.Detail.CostItemVal > 0 || GachaAPI.ParseLimitPlayType(offer.Detail.LimitPlayType) != GachaLimitPlayType.None)
                button.WhenTapped(() => EventBus.Instance.Publish(new OpenGachaPlayConfirmAction(gachaId, detailId)));
            else button.OnClickOnce.Subscribe(_ => EventBus.Instance.Publish(new PlayGachaAction(gachaId, detailId))).AddTo(button);
            if (GachaTopStore.IsTutorialGachaStep()) Guide(button, new(gachaId, detailId));
        }
    }

    void Guide(GachaPlayButton button, PlayGachaAction play)
    {
        if (_isGuiding) return;
        _isGuiding = true;
        // The arrow comes after the message is closed, and its callback plays without the
        // confirmation.
        _tutorialShowView.ShowTutorialMessagePopup(GuideMessage, onCloseAfter: () =>
            _tutorialShowView.ShowTutorialArrowPopupDelay(button.Node, () => EventBus.Instance.Publish(play)));
    }
}
