namespace Ostra.OutGame.Character;

/// <summary>Celebrates a courier's awakening. In the news, it announces that a courier can now be awakened.</summary>
public sealed class CharacterAwakeningEffectPopup : BasePopup
{
    CharacterAwakeningEffectView _characterAwakeningEffectView = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => ButtonInputs.Empty;

    /// <summary>Shows the popup, and completes when the player has closed it.</summary>
    public static Task ShowAsync(AwakeningResultDto awakened, CancellationToken token)
    {
        var popup = AppServices.PopupProvider.Provide<CharacterAwakeningEffectPopup>();
        var closed = popup.OnClose.FirstAsync(token);
        popup.Setup(awakened);
        return closed;
    }

    public void Setup(AwakeningResultDto awakened)
    {
        _characterAwakeningEffectView.OnClose.Subscribe(_ => Hide()).AddTo(this);
        Show();
        _characterAwakeningEffectView.Play(awakened);
    }
}
