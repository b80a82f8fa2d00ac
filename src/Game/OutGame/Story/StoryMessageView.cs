namespace Ostra.OutGame.Story;

/// <summary>A text box with the name of the speaker.</summary>
public sealed class StoryMessageView : Component
{
    const string CurrentSpeaker = "0";
    const float OffsetWithoutName = 20;

    Box _rectTransform = null!;
    Text _nameText = null!, _messageText = null!;
    Image _nameBg = null!;
    string _currentName = "";
    Vector2 _textPlace;

    public void Setup()
    {
        _textPlace = _messageText.Box.Anchored;
        _messageText.Overflow = Overflow.Grow;
        ReceiveCommandText("", "", isEnemy: false);
    }

    public void ReceiveCommandText(string name, string text, bool isEnemy)
    {
        _nameText.Value = name == CurrentSpeaker ? _currentName : name;
        _nameBg.Sprite = ResourceLoader.LoadStoryNamePlateSprite(isEnemy) ?? _nameBg.Sprite;
        _nameBg.Node.Active = name is not "";
        _messageText.Box.Anchored = name is "" ? _textPlace + new Vector2(0, OffsetWithoutName) : _textPlace;
        _messageText.Value = text;
    }

    public void SetCurrentName(string name)
    {
        if (name != CurrentSpeaker) _currentName = name;
    }

    /// <param name="strength">0 for the default.</param>
    /// <param name="vibrato">0 for the default.</param>
    public void ReceiveCommandShake(float duration, float strength, int vibrato) =>
        _rectTransform.Node.Shake(duration, strength > 0 ? strength : 10, vibrato > 0 ? vibrato : 20);
}
