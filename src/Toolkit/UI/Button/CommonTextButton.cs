namespace Shared.UI;

/// <summary>A button with a label.</summary>
public class CommonTextButton : CommonButton
{
    protected Text _view = null!;

    /// <summary>An empty label keeps the current one.</summary>
    public virtual void Setup(string? label, string? seName, int? interval = null)
    {
        Setup(seName, interval);
        if (!string.IsNullOrEmpty(label)) _view.Value = label;
    }
}
