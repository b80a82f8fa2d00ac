/*
 * Holds the confirm button back until the visible warnings are ticked. Setup hands one line to
 * each row, and a change of any toggle makes Refresh check all rows again.
 */
using Shared.Audio;

namespace Ostra.OutGame.DataMigration;

/// <summary>Shows warnings. The player can only go on once all of them are ticked.</summary>
public sealed class DataMigrationConfirmWithCheckBoxPopup : BasePopup
{
    CheckBoxComponent[] _components = null!;
    CommonButton _closeButton = null!;
    CommonTextButton _confirmButton = null!;

    public override IButtonInput YesButtonInput => _confirmButton;
    public override IButtonInput CloseButtonInput => _closeButton;
    public Observable<Unit> OnConfirm => _confirmButton.OnClickOnce;

    public void Setup(IReadOnlyList<string> lines, string buttonTitle)
    {
        _confirmButton.Setup(buttonTitle, SoundCatalogue.Se.Collect);
        for (var i = 0; i < _components.Length; i++)
        {
            // Three rows with two lines leave null for the third, which hides it. Lines beyond the
            // number of rows are not shown.
            _components[i].Setup(lines.ElementAtOrDefault(i));
            _components[i].CheckToggle.Changed.WithSe(SoundCatalogue.Se.Select).Subscribe(_ => Refresh()).AddTo(this);
        }
        Refresh();
        base.Setup(useDefaultButtonSE: true);
    }

    /// <summary>
    /// Hidden rows count as ticked, since nobody could tick them. Without any visible row the
    /// button is enabled at once.
    /// </summary>
    void Refresh() => _confirmButton.SetInteractable(_components.All(box => !box.Node.IsActive || box.CheckToggle.On));
}

public sealed class CheckBoxComponent : Component
{
    Text _checkText = null!;
    Toggle _checkToggle = null!;

    public Toggle CheckToggle => _checkToggle;

    /// <param name="line">The text of the warning; null hides the row.</param>
    public void Setup(string? line)
    {
        Node.Active = line is not null;
        _checkText.Value = line ?? "";
    }
}
