/*
 * Keeps the panel about the chosen gacha in step with GachaTopStore. Setup subscribes to the store
 * and ties each button to an action on the event bus, so the panel itself opens nothing. A change
 * of gacha refreshes everything through Show, while ticket counts and a newly chosen stamp reward
 * arrive separately and update just their own part.
 */
using Ostra.Stores;

namespace Ostra.OutGame.Gacha;

/// <summary>Describes the chosen gacha, shows the player's tickets for it, and leads to everything else about it.</summary>
public sealed class GachaDetaileInfoArea : SimpleViewBase
{
    const string ShowAnimationKey = "Show";
    CanvasGroup _canvasGroup = null!;
    [States(ShowAnimationKey)]
    ClipPlayer _animation = null!;
    CommonButton _detailButton = null!, _stampButton = null!, _shopButton = null!, _characterSelectButton = null!;
    Image _characterSelectIcon = null!, _ticketIcon = null!;
    Text _appealText = null!, _ticketCountText = null!;
    Node _ticketArea = null!;

    public override void Setup()
    {
        // Starts transparent, and the Show clip starts one frame after the first load.
        _canvasGroup.Alpha = 0;
        var store = GachaTopStore.Instance;
        store.Loaded.Take(1).DelayFrame(1).Subscribe(_ => _animation.Play(ShowAnimationKey)).AddTo(this);
        store.GachaDetailChanged.Subscribe(Show).AddTo(this);
        store.TicketCountChanged.Subscribe(count => _ticketCountText.Value = $"{count:N0}").AddTo(this);
        store.StampSelectedReward.Subscribe(chosen => ShowChosen(chosen.ItemId)).AddTo(this);
        Bind<ShowGachaRatesAction>(_detailButton);
        Bind<ShowGachaStampCardAction>(_stampButton);
        Bind<ShowGachaStampSelectAction>(_characterSelectButton);
        Bind<ShowGachaAppealPackAction>(_shopButton);
    }

    void Bind<TAction>(CommonButton button) where TAction : new() =>
        button.WhenTapped(() => EventBus.Instance.Publish(new TAction()));

    void Show(GachaDetailViewDto shown)
    {
        _appealText.Value = shown.Gacha.Desc;
        // Players who can draw for free need no ticket.
        _ticketArea.Active = shown.HasTicketMaster && shown.VipStatus != GachaPlayState.CanPlay;
        // Without a ticket the former sprite stays.
        if (shown.Ticket is { } ticket) _ticketIcon.Sprite = ResourceLoader.LoadTicketSprite(ticket.ResourceName);
        // One detail with a stamp is enough to offer the stamp card.
        _stampButton.Node.Active = shown.Details.Any(detail => detail.GachaStampId > 0);
        _shopButton.Node.Active = GachaTopStore.Instance.AppealPairs.Any(pair => pair.GachaId == shown.Gacha.GachaId);
        _characterSelectButton.Node.Active = shown.CanSelectStampCharacter;
        ShowChosen(shown.SelectedRewardItemId);
    }

    /// <summary>
    /// Reached from Show and from a new choice on the stamp card. An id of 0 means that nothing is
    /// chosen, which hides the icon.
    /// </summary>
    void ShowChosen(int characterId)
    {
        _characterSelectIcon.Node.Active = characterId != 0;
        if (characterId != 0) _characterSelectIcon.Sprite = ResourceLoader.LoadCharacterThumb128(characterId);
    }
}
