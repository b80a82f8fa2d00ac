using System.Globalization;
using Ostra.Data;
using Shared.Audio;
using Shared.Extension;
using Shared.UI;

namespace Ostra.UI.Ads;

/// <summary>A short film from the town. Who sees its end gets the reward that it was offered for.</summary>
public sealed class RewardFilmPopup : BasePopup
{
    const string Path = "Prefab/Popup/RewardFilmPopup", Film = "Film";
    static bool _isShowing;

    [States(Film)]
    ClipPlayer _film = null!;
    Text _remaining = null!;
    CommonButton _closeButton = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <returns>Whether it was seen to its end. One at a time: a second one would pay twice for one film.</returns>
    public static async Task<bool> ShowAsync(CancellationToken token)
    {
        if (_isShowing) return false;
        _isShowing = true;
        var popup = AppServices.PopupProvider.Provide<RewardFilmPopup>(Path);
        var isSeen = false;
        try
        {
            isSeen = await popup.PlayAsync(token);
        }
        finally
        {
            _isShowing = false;
            if (popup.IsAlive()) popup.HideImmediately();
        }
        if (!isSeen) await ExplainAsync(token);
        return isSeen;
    }

    async Task<bool> PlayAsync(CancellationToken token)
    {
        Show();
        AudioMixerOperator.Instance.ChangeVolume(SoundCatalogue.Group.Bgm.Root, .35f);
        using var closing = CancellationTokenSource.CreateLinkedTokenSource(token);
        using var closes = _closeButton.OnClickOnce.Subscribe(_ => closing.Cancel());
        using var seconds = Node.EveryUpdate().Subscribe(_ =>
        {
            if (_film[Film] is { } film) _remaining.Value = MathF.Ceiling((1 - film.Progress) * film.Length).ToString(CultureInfo.InvariantCulture);
        });
        try
        {
            await _film.PlayAsTask(Film, closing.Token);
            return true;
        }
        catch (OperationCanceledException) when (!token.IsCancellationRequested)
        {
            return false;
        }
        finally
        {
            AudioMixerOperator.Instance.ChangeVolume(SoundCatalogue.Group.Bgm.Root, 1);
        }
    }

    static async Task ExplainAsync(CancellationToken token)
    {
        var popup = AppServices.PopupProvider.Provide<CommonPopup>(PopupPaths.CommonPopup);
        popup.Setup(PopupTexts.Confirm, LocalizedText.Get("ad-client-exception-handler-error-popup-content"), close: LocalizedText.Get("const-button-back"));
        await popup.OnClose.FirstAsync(token);
    }
}
