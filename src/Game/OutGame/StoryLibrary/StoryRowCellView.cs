namespace Ostra.OutGame.UI.Popup;

/// <summary>One story in a list: its title and a character. A locked one only says how to unlock it.</summary>
public abstract class StoryRowCellView<TStory, TCell> : SelectableScrollListView.AnimationCellView<TStory, TCell>
    where TCell : StoryRowCellView<TStory, TCell>
{
    Image _cellBg = null!, _characterThumb = null!;
    Node _characterThumbObj = null!, _lockObj = null!;
    Text _unLockText = null!, _lockText = null!;
    bool _isLocked;

    protected void Show(string title, bool isLocked, int characterId)
    {
        _isLocked = isLocked;
        _characterThumbObj.Active = !isLocked && characterId > 0;
        if (_characterThumbObj.Active && ResourceLoader.LoadCharacterThumbSprite(characterId, "default") is { } face)
            _characterThumb.Sprite = face;
        _lockObj.Active = isLocked;
        _lockText.Node.Active = isLocked;
        _unLockText.Node.Active = !isLocked;
        (isLocked ? _lockText : _unLockText).Value = title;
        _cellBg.Color = _cellBg.Color.WithAlpha(isLocked ? .5f : 1);
        _input.Interactable = !isLocked;
    }

    public override void SetEnabled(bool enabled) => base.SetEnabled(enabled && !_isLocked);
}
