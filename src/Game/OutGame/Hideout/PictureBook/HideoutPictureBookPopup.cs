namespace Ostra.OutGame.Hideout;

/// <summary>The picture book: all moves in the hideout, known or not.</summary>
public sealed class HideoutPictureBookPopup : BasePopup
{
    CommonButton _backButton = null!;
    Node _content = null!;
    Template _cellTemplate = null!;
    readonly Subject<HideoutAction> _onSelect = new();

    public override IButtonInput YesButtonInput => _backButton;
    public override IButtonInput CloseButtonInput => _backButton;
    public Observable<HideoutAction> OnSelect => _onSelect;

    protected override void OnCreate() => TakesEnter = true;

    public void Setup(IEnumerable<HideoutAction> actions)
    {
        foreach (var action in actions)
        {
            var cell = _cellTemplate.Create<ActionSelectRowCellView>(_content);
            cell.SetData(action);
            cell.OnSelect.Subscribe(_ => _onSelect.OnNext(action)).AddTo(cell);
        }
        _content.ShowInTurn(rowsPerStep: 3);
        _backButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        Show();
    }
}
