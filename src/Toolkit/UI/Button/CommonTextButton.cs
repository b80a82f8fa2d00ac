namespace Shared.UI;

/// <summary>A button with words on it.</summary>
public class CommonTextButton : CommonButton
{
    protected Text _view = null!;

    /// <summary>An empty label keeps the one that stands there.</summary>
    public virtual void Setup(string? label, string? seName, int? interval = null)
    {
        Setup(seName, interval);
        if (!string.IsNullOrEmpty(label)) _view.Value = label;
    }
}
