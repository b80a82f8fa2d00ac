namespace Ostra.Merge.InGame;

/// <summary>A short text, such as "Start", that appears and disappears automatically.</summary>
public abstract class MergeCallPopup : BasePopup
{
    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => ButtonInputs.Empty;

    /// <summary>Ends when the text has disappeared.</summary>
    public async Task ShowAsync()
    {
        await _transition.PlayAsTask("Show", Node.Life);
        HideImmediately();
    }
}

public sealed class MergeGameStartPopup : MergeCallPopup;

public sealed class MergeGameFinishPopup : MergeCallPopup;
