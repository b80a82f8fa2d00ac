namespace Ostra.OutGame.Hideout;

/// <summary>A move in the picture book. Its picture is hidden until the player knows the move.</summary>
public sealed class ActionSelectRowCellView : Component
{
    CommonButton _input = null!;
    Text _number = null!;
    Node _lock = null!;
    Image _thumbnail = null!;

    public Observable<Unit> OnSelect => _input.OnClickDefendChattering;

    public void SetData(HideoutAction action)
    {
        _number.Value = $"No.{action.ActionId:D4}";
        _lock.Active = !action.IsKnownAction;
        _thumbnail.Node.Active = action.IsKnownAction;
        if (action.IsKnownAction) _thumbnail.Sprite = ResourceLoader.LoadActionThumbnail(action.ActionId);
    }
}
