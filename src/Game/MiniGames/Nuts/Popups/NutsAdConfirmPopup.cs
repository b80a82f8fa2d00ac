/*
 * Builds the popup that stands between the player and a play, a revert, the extra bolt or a reset.
 * `Open` gets an instance and calls `Setup`, which fills the texts through `Refresh` and connects
 * the ad button to `WatchAsync`. `Refresh` runs again when a pass is bought and asks `getStatus`
 * for new numbers. `WatchAsync` shows an ad unless there is a pass, and then calls `onComplete`,
 * which carries out what was asked for. No play or revert is counted here.
 */
using Ostra.OutGame.Map;
using Ostra.OutGame.Stage;
using Ostra.Stores;

namespace Ostra.Nuts.InGame;

public enum NutsAdConfirmKind { None = 0, Play = 1, Revert = 2, AddContainer = 3, Reset = 4 }

/// <summary>Asks the player to watch an ad, or to buy a pass that skips ads, for something that isn't free, or no longer today.</summary>
public sealed class NutsAdConfirmPopup : ClosePopup
{
    const string Texts = "mini-nuts-ad-confirm-";

    MapGoldPassView _vipPageButton = null!;
    CommonButton _adButton = null!;
    Node _adButtonAdIcon = null!, _vipArea = null!, _adArea = null!;
    Text _titleText = null!, _vipButtonText = null!, _adButtonText = null!, _closeButtonText = null!, _descriptionText = null!;
    Text _vipBalloonText = null!, _adBalloonText = null!;
    float _vipPurchaseSuccessButtonWidth = 460;

    /// <param name="getStatus">Called again when the player has bought a pass meanwhile.</param>
    /// <param name="onComplete">Called when the player has watched the ad or doesn't need to.</param>
    public static void Open(int miniGameId, NutsAdConfirmKind kind, Func<NutsAidStatus> getStatus, Action onComplete) =>
        AppServices.PopupProvider.Provide<NutsAdConfirmPopup>().Setup(miniGameId, kind, getStatus, onComplete);

    void Setup(int miniGameId, NutsAdConfirmKind kind, Func<NutsAidStatus> getStatus, Action onComplete)
    {
        _titleText.Value = LocalizedText.Get(Texts + (kind is NutsAdConfirmKind.Revert or NutsAdConfirmKind.AddContainer
            ? "help-title-text" : "title-text"));
        _closeButtonText.Value = LocalizedText.Get("mini-nuts-close-popup-text");
        Refresh(kind, getStatus());
        _vipPageButton.Setup();
        GoldPass.Bought.Subscribe(_ => Refresh(kind, getStatus())).AddTo(this);
        _adButton.OnClickGroupDefendChattering.Subscribe(_ => Node.Run(() => WatchAsync(miniGameId, kind, onComplete))).AddTo(this);
        EventBus.Instance.Publish(new RequestVipPassSetAction());
        Setup(useDefaultButtonSE: true);
    }

    void Refresh(NutsAdConfirmKind kind, NutsAidStatus status)
    {
        var hasPass = GoldPass.IsActive;
        _adButton.SetInteractable(status.CanUse);
        _vipArea.Active = !hasPass;
        _adButtonAdIcon.Active = !hasPass;
        // The width is set but not put back, as `Refresh` runs a second time only after a
        // purchase.
        if (hasPass) _adArea.Box!.Width = _vipPurchaseSuccessButtonWidth;
        var (aid, next) = kind switch
        {
            NutsAdConfirmKind.Revert => ("revert", "revert-next-stage"),
            NutsAdConfirmKind.AddContainer => ("add-container", "add-container-next-stage"),
            NutsAdConfirmKind.Reset => ("reset", "reset-next-stage"),
            _ => ("play", "play-next-stage"),
        };
        // With a pass, Revert and AddContainer use the short key and the other kinds the one for
        // the next stage: Revert gives "ad-skip-revert-button-text", Play gives
        // "ad-skip-play-next-stage-button-text". `Get` puts the common prefix in front.
        var skip = kind is NutsAdConfirmKind.Revert or NutsAdConfirmKind.AddContainer ? aid : next;
        _vipButtonText.Value = Get($"{aid}-vip-button-text");
        _adButtonText.Value = Get(hasPass ? $"ad-skip-{skip}-button-text" : $"{next}-button-text");
        // The first arm that fits wins, so their order counts. Reset has one text with or without
        // a pass, and AddContainer has none for a used-up limit. The other kinds reach the last
        // arm if there is no pass, and name the limit once `CanUse` is false.
        _descriptionText.Value = kind switch
        {
            NutsAdConfirmKind.Reset => Get("reset-description-text"),
            _ when hasPass => Get($"vip-{aid}-description-text"),
            NutsAdConfirmKind.AddContainer => Get("add-container-description-text"),
            _ => status.CanUse ? Get($"{aid}-description-text") : Get($"{aid}-limit-description-text", status.Limit),
        };
        _vipBalloonText.Value = Get(kind == NutsAdConfirmKind.Reset ? "play-vip-balloon-text" : $"{aid}-vip-balloon-text", status.Limit);
        _adBalloonText.Value = status.CanUse ? Get($"{next}-balloon-text", status.Remaining) : kind switch
        {
            NutsAdConfirmKind.Revert => LocalizedText.Get("mini-nuts-daily-revert-count-limit-text"),
            NutsAdConfirmKind.AddContainer => LocalizedText.Get("mini-nuts-daily-add-container-count-limit-text"),
            _ => Get("play-limit-next-stage-balloon-text"),
        };
    }

    static string Get(string key, int number = 0) => LocalizedText.Format(Texts + key, number);

    async Task WatchAsync(int miniGameId, NutsAdConfirmKind kind, Action onComplete)
    {
        // Otherwise the player could watch the ad in vain.
        if (kind == NutsAdConfirmKind.Play && !await StageGate.IsGameOpenAsync()) return;
        // Read at the click, so a pass bought while the popup is open already spares the player
        // the ad.
        if (!GoldPass.IsActive)
        {
            ActionLog.Send(ActionLogType.MiniGameAdPlay, string.Join(',', miniGameId, MiniGameType.Nuts, Scenes.Active.Name, kind));
            if (!await RewardedVideoAd.TryShowAsync(Node.Life)) return;
        }
        // Reached only with a pass or after `TryShowAsync` returned true. In the other cases the
        // popup stays open, and the player can tap again.
        onComplete();
        Hide();
    }
}
