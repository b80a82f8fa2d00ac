namespace Ostra.OutGame.Character;

/// <summary>The greatest moment that a courier has; in the news, somebody who can have it from now on.</summary>
public sealed class CharacterAwakeningEffectPopup : BasePopup
{
    CharacterAwakeningEffectView _characterAwakeningEffectView = null!;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => ButtonInputs.Empty;

    /// <summary>Until the player has seen it.</summary>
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
