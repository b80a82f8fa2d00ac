namespace Ostra.Merge.InGame;

/// <summary>A word that comes and goes by itself.</summary>
public abstract class MergeCallPopup : BasePopup
{
    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => ButtonInputs.Empty;

    /// <summary>Ends when the word has gone.</summary>
    public async Task ShowAsync()
    {
        await _transition.PlayAsTask("Show", Node.Life);
        HideImmediately();
    }
}

public sealed class MergeGameStartPopup : MergeCallPopup;

public sealed class MergeGameFinishPopup : MergeCallPopup;
