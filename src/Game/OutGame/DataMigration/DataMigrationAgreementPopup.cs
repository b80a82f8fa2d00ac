namespace Ostra.OutGame.DataMigration;

/// <summary>Shows the terms. The player can only agree after scrolling to their end.</summary>
public sealed class DataMigrationAgreementPopup : BasePopup
{
    CommonButton _closeButton = null!;
    CommonTextButton _agreeButton = null!;
    ScrollArea _scrollView = null!;
    Text _agreementWordText = null!;

    public override IButtonInput YesButtonInput => _agreeButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    public void Setup(string text)
    {
        _agreeButton.SetInteractable(false);
        _agreementWordText.Value = text;
        _scrollView.Moved.Subscribe(_ => OnChangedScrollPosition()).AddTo(this);
        // Terms that need no scrolling are read at once.
        OnShowAnimeEnd.Subscribe(_ => OnChangedScrollPosition()).AddTo(this);
        Show();
    }

    void OnChangedScrollPosition()
    {
        if (_scrollView.Range.Y - _scrollView.Offset.Y < 1) _agreeButton.SetInteractable(true);
    }
}
