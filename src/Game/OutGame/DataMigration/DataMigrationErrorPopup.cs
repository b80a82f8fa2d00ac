/*
 * Puts the parts of a migration error into the popup's texts, then hands over to the base Setup.
 */
using System.Globalization;

namespace Ostra.OutGame.DataMigration;

public sealed class DataMigrationErrorPopup : ChoicePopup
{
    Text _titleText = null!, _subTitleText = null!, _descriptionText = null!, _errorCode = null!;

    protected override void OnCreate() => TakesEnter = true;

    public void Setup(MigrationErrorContent error)
    {
        _titleText.Value = error.Title;
        _subTitleText.Value = error.SubTitle;
        _descriptionText.Value = error.Description;
        _subTitleText.Node.Active = error.SubTitle is not "";
        // The invariant culture keeps the code the same in every language, so that it can be
        // compared.
        _errorCode.Value = error.ErrorCode.ToString(CultureInfo.InvariantCulture);
        base.Setup(useDefaultButtonSE: true);
    }
}
